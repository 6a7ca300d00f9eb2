// A neon tube. It blooms if a channel of its colour exceeds 1.

uniform vec4 _EmissionColor = vec4(1);

#pass Opaque
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  float peak = max(1, max(_EmissionColor.r, max(_EmissionColor.g, _EmissionColor.b)));
  colours = vec4(_EmissionColor.rgb / peak, 0.25 * peak);
  normals = vec4(0);
}
