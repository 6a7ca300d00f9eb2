// A strip that is lit from its start to a point along the u axis of its texture coordinates. Each lap makes it
// brighter.

uniform float _Progression = 0;  // laps
uniform float _Intensity1 = 1, _Intensity2 = 1, _Intensity3 = 1;
uniform vec4 _ColorOn = vec4(1), _ColorOff = vec4(0.1, 0.1, 0.1, 1);

#pass Opaque
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  vec3 laps = vec3(lessThan(uv.x + vec3(0, 1, 2), vec3(_Progression))) * vec3(_Intensity1, _Intensity2, _Intensity3);
  colours = vec4(mix(_ColorOff.rgb, _ColorOn.rgb, laps.x), 0.25 + 0.15 * (laps.x + laps.y + laps.z));
  normals = vec4(0);
}
