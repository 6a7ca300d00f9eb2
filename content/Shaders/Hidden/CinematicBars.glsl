// Covers what lies outside of the largest centred rectangle of an aspect ratio.

uniform vec4 _ClearColor;
uniform float _TargetRatioWidth, _TargetRatioHeight;

#pass Bars through
#vertex
void main() {
  place = vertexPoint.xy;
  gl_Position = vec4(vertexPoint.xy, 0.5, 1);
}
#fragment
layout(location = 0) out vec4 colour;
void main() {
  float wider = (_TargetRatioWidth * pictureSize.y) / (_TargetRatioHeight * pictureSize.x);
  if (all(lessThanEqual(abs(place), vec2(wider, 1 / wider)))) discard;
  colour = _ClearColor;
}
