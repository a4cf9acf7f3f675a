// Fades from one picture to another.
uniform sampler2D _MainTex1;
uniform sampler2D _MainTex2;
uniform float _Factor;

void main() {
    result = Painted(mix(texture(_MainTex1, uv), texture(_MainTex2, uv), _Factor));
}
