// The batcher has already projected the positions and folded each paint into two colours.
layout(location = 0) in vec4 vertexPosition;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexMultiply;
layout(location = 3) in vec4 vertexAdd;

out vec2 uv;
out vec4 multiply;
out vec4 add;

void main() {
    gl_Position = vertexPosition;
    uv = vertexUv;
    multiply = vertexMultiply;
    add = vertexAdd;
}
