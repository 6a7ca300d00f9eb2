// Unlit transparent surfaces that fade out near the camera, where they would cover the picture.

uniform vec4 colour = vec4(1);
uniform sampler2D colourMap;
uniform float brightness = 1;
uniform float near = 2.5, far = 6;  // distances in metres at which they are invisible and fully visible

#pass Transparent
#fragment
layout(location = 0) out vec4 light;
void main() {
  float shown = smoothstep(near, far, distance(worldPosition, eye.xyz));
  vec4 c = texture(colourMap, uv) * colour * tint;
  light = vec4(ToLinear(c.rgb) * brightness, c.a * shown * shown);
}
