// A bar of light that fades away near the camera, where it would fill the picture.

uniform vec4 colour = vec4(1);
uniform float brightness = 3;
uniform float near = 2.5, far = 6;  // metres: gone, and fully there

#pass Clear
#fragment
layout(location = 0) out vec4 light;
void main() {
  float shown = smoothstep(near, far, distance(at, eye.xyz));
  light = vec4(ToLight(colour.rgb) * brightness, shown * shown);
}
