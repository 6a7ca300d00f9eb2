// Draws a tinted texture into one cell of an atlas.

uniform sampler2D source;
uniform vec2 _Scale = vec2(1);  // one divided by the cell's size
uniform vec2 _Offset;
uniform vec4 _Color = vec4(1);

#pass Cell screen
#vertex
void main() {
  CoverPicture();
  gl_Position.xy = (_Offset + place / _Scale) * 2 - 1;
}
#fragment
layout(location = 0) out vec4 colour;
void main() {
  colour = texture(source, place) * _Color;
  if (max(place.x, place.y) > 1) discard;
}
