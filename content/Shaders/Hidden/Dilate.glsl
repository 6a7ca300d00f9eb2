// Extends the charts of a baked texture into the empty texels around them, so that filtering at a seam adds no black.

uniform sampler2D source;
uniform int _MaxSteps = 8;  // texels

#pass Dilate fullscreen
#fragment
layout(location = 0) out vec4 colour;
void main() {
  ivec2 pixel = ivec2(gl_FragCoord.xy), last = textureSize(source, 0) - 1;
  colour = texelFetch(source, pixel, 0);
  for (int step = 1; step <= _MaxSteps && colour.a == 0; ++step) {
    for (int direction = 0; direction < 9; ++direction) {
      vec4 near = texelFetch(source, clamp(pixel + step * ivec2(direction % 3 - 1, direction / 3 - 1), ivec2(0), last), 0);
      if (colour.a == 0) colour = near;
    }
  }
}
