// Draws a tinted texture into one cell of an atlas.

uniform sampler2D source;
uniform vec2 _Scale = vec2(1);  // one divided by the cell's size
uniform vec2 _Offset;
uniform vec4 _Color = vec4(1);

#pass Cell fullscreen
#vertex
void main() {
  CoverScreen();
  gl_Position.xy = (_Offset + uv / _Scale) * 2 - 1;
}
#fragment
layout(location = 0) out vec4 colour;
void main() {
  colour = texture(source, uv) * _Color;
  if (max(uv.x, uv.y) > 1) discard;
}
