// A slice of the prize wheel: one colour at the hub, another at the rim, and nothing beyond it.
uniform vec4 _Color1;
uniform vec4 _Color2;

void main() {
    float radius = 2.0 * length(uv - 0.5);
    vec4 color = mix(_Color1, _Color2, smoothstep(0.0, 0.6, radius));
    result = Painted(vec4(color.rgb, 1.0) * color.a * (1.0 - smoothstep(0.99, 1.0, radius)));
}
