R"glsl(
// Copies a texture to another one, which may have a different size. Used by CommandBuffer::Blit.

uniform sampler2D source;

#pass Copy fullscreen
#fragment
layout(location = 0) out vec4 colour;
void main() { colour = texture(source, uv); }
)glsl"
