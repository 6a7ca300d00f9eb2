R"glsl(
// Surfaces that always have their own colour, independent of lighting.

uniform vec4 colour = vec4(1);
uniform sampler2D colourMap;
uniform float brightness = 1;  // of transparent surfaces; above 1, they bloom

#pass Opaque
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  colours = vec4(texture(colourMap, uv).rgb * colour.rgb * tint.rgb, 0.25);  // emits its own colour
  normals = vec4(0);                                                          // unlit
}

#pass Decal
#fragment
layout(location = 0) out vec4 colours;
void main() { colours = texture(colourMap, uv) * colour * tint; }

#pass Transparent
#fragment
layout(location = 0) out vec4 light;
void main() {
  vec4 c = texture(colourMap, uv) * colour * tint;
  light = vec4(ToLinear(c.rgb) * brightness, c.a);
}
)glsl"
