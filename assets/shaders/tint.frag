// What the standard shader comes to when no paint in the batch flashes, glows or is grey.
void main() {
    result = texture(picture, uv) * multiply;
}
