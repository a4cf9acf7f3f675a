// Grades the picture through the global colour table.
uniform sampler3D mylut3d;

void main() {
    vec4 texel = texture(picture, uv);
    float side = float(textureSize(mylut3d, 0).x);
    vec3 cell = (texel.rgb / max(texel.a, 0.001) * (side - 1.0) + 0.5) / side;
    result = Painted(vec4(texture(mylut3d, cell).rgb * texel.a, texel.a));
}
