// Smears a picture round its centre. The samples lie _Offset degrees apart.
uniform float _Offset;

const float weights[6] = float[6](0.382925, 0.24173, 0.060598, 0.005977, 0.000229, 0.000003);

void main() {
    float c = cos(radians(_Offset)), s = sin(radians(_Offset));
    mat2 turn = mat2(c, s, -s, c);
    vec2 ahead = uv - 0.5, behind = ahead;
    result = texture(picture, uv) * weights[0];
    for (int i = 1; i < 6; ++i) {
        ahead = turn * ahead;
        behind = behind * turn;
        result += (texture(picture, ahead + 0.5) + texture(picture, behind + 0.5)) * weights[i];
    }
}
