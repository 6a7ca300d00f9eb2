R"glsl(
// Draws the pictures and letters of a canvas, without lighting.

#pass Quads noDepthTest
#vertex
uniform mat4 canvasToClip;
void main() {
  uv = vertexUv;
  tint = vertexColour;
  gl_Position = canvasToClip * vec4(vertexPosition, 1);
}
#fragment
uniform sampler2D colourMap;
uniform float isMask;  // 1: the texture contains only coverage, as for letters
layout(location = 0) out vec4 colour;
void main() {
  vec2 edge = 0.5 / textureSize(colourMap, 0);  // avoids blending with the opposite edge if the texture repeats
  vec4 c = texture(colourMap, clamp(uv, edge, 1 - edge));
  colour = (isMask > 0 ? vec4(1, 1, 1, c.r) : c) * tint;
}
)glsl"
