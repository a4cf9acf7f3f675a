void main() {
    result = Painted(texture(picture, uv));
}
