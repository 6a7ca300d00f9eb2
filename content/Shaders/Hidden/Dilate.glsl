// Grows what was drawn on a texture into the empty texels around it, so that filtering pulls no black into a seam.

uniform sampler2D source;
uniform int _MaxSteps = 8;  // texels

#pass Dilate fullscreen
#fragment
layout(location = 0) out vec4 colour;
void main() {
  ivec2 pixel = ivec2(gl_FragCoord.xy), last = textureSize(source, 0) - 1;
  colour = texelFetch(source, pixel, 0);
  for (int step = 1; step <= _MaxSteps && colour.a == 0; ++step) {
    for (int way = 0; way < 9; ++way) {
      vec4 near = texelFetch(source, clamp(pixel + step * ivec2(way % 3 - 1, way / 3 - 1), ivec2(0), last), 0);
      if (colour.a == 0) colour = near;
    }
  }
}
