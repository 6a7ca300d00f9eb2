R"glsl(
// For Commands::Blit: one texture to another, of any size.

uniform sampler2D source;

#pass Copy screen
#fragment
layout(location = 0) out vec4 colour;
void main() { colour = texture(source, place); }
)glsl"
