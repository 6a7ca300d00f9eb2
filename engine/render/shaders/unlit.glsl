R"glsl(
// Surfaces that always have their own colour, independent of lighting.

uniform vec4 colour = vec4(1);
uniform sampler2D picture;
uniform float brightness = 1;  // of transparent surfaces; above 1, they bloom

#pass Solid
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  colours = vec4(texture(picture, place).rgb * colour.rgb * tint.rgb, 0.25);  // emits its own colour
  normals = vec4(0);                                                          // unlit
}

#pass Paint
#fragment
layout(location = 0) out vec4 colours;
void main() { colours = texture(picture, place) * colour * tint; }

#pass Clear
#fragment
layout(location = 0) out vec4 light;
void main() {
  vec4 c = texture(picture, place) * colour * tint;
  light = vec4(ToLight(c.rgb) * brightness, c.a);
}
)glsl"
