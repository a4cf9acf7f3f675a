// Put before every fragment shader. All colours, read or written, are premultiplied by their alpha.
precision highp float;
precision highp sampler3D;

uniform sampler2D picture;

in vec2 uv;
in vec4 multiply;
in vec4 add;

out vec4 result;

// Applies the tint, flash, greyness and additive blending of the paint.
vec4 Painted(vec4 texel) {
    vec3 color = texel.rgb * multiply.rgb + texel.a * add.rgb;
    float brightness = dot(color, vec3(0.299, 0.587, 0.114));
    return vec4(mix(color, vec3(brightness), add.a), texel.a * multiply.a);
}
