// The murk over the map. The picture is its mask, white where the land is revealed.
const vec3 kShade = vec3(0.22, 0.14, 0.47);
const vec3 kBillow = vec3(0.46, 0.33, 0.76);
const float kDensity = 0.52;

void main() {
    vec2 p = uv * vec2(150.0, 100.0);
    float swirl = sin(p.x + 1.6 * sin(p.y * 0.9)) * sin(p.y * 1.3 + 1.4 * sin(p.x * 0.7));
    float revealed = texture(picture, uv).r + 0.07 * swirl;
    // In two steps, like layers of cut paper.
    float cover = 1.0 - 0.5 * smoothstep(0.14, 0.17, revealed) - 0.5 * smoothstep(0.34, 0.37, revealed);
    float alpha = cover * kDensity;
    result = vec4(mix(kShade, kBillow, 0.35 + 0.15 * swirl) * alpha, alpha);
}
