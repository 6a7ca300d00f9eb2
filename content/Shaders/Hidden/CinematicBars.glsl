// Draws black bars around the largest centred rectangle that has the target aspect ratio.

uniform vec4 _ClearColor;
uniform float _TargetRatioWidth, _TargetRatioHeight;

#pass Bars noDepthTest
#vertex
void main() {
  localPosition = vertexPosition;
  gl_Position = vec4(vertexPosition.xy, 0.5, 1);
}
#fragment
layout(location = 0) out vec4 colour;
void main() {
  float ratio = (_TargetRatioWidth * pictureSize.y) / (_TargetRatioHeight * pictureSize.x);
  if (all(lessThanEqual(abs(localPosition.xy), vec2(ratio, 1 / ratio)))) discard;
  colour = _ClearColor;
}
