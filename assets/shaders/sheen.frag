// Slanting bands of light across a button, like a projector's beam. The dark outline stays as it is.
const float kBandsPerPixel = 0.045;

void main() {
    vec4 painted = Painted(texture(picture, uv));
    float band = smoothstep(0.3, 0.5, sin((gl_FragCoord.x - gl_FragCoord.y) * kBandsPerPixel));
    result = vec4(min(painted.rgb * (1.0 + 0.14 * band), painted.a), painted.a);
}
