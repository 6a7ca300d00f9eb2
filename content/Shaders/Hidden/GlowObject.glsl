// The silhouettes of what glows, for client/vfx/rendering/Glow.h.

uniform vec4 _GlowColor = vec4(1), _GlowMaskColor = vec4(1);
uniform float _VertexNormalScale, _VertexMinusNormalScale;  // metres
uniform vec3 _GlowCenterPos;
uniform vec4 _GlowRange;  // a sector in radians, and a ring in metres
uniform float _GlowMaskIntensity = 1, ForwardDiscard = 1, ReverseDiscard = 0;
uniform sampler2D depths;

#ifdef VERTEX
void PlaceGrown(float metres) {
  TransformVertex();
  worldPosition += normalize(normal) * metres;
  gl_Position = worldToClip * vec4(worldPosition, 1);
}
#else
layout(location = 0) out vec4 colour;

// A wall hides a glow as it hides the model.
bool IsHidden() {
  vec3 seen = WorldAt(gl_FragCoord.xy * pictureSize.zw, texelFetch(depths, ivec2(gl_FragCoord.xy), 0).r);
  return distance(eye.xyz, seen) + 0.1 < distance(eye.xyz, worldPosition);
}
#endif

#pass Shell
#vertex
void main() { PlaceGrown(_VertexNormalScale); }
#fragment
void main() {
  if (IsHidden()) discard;
  colour = vec4(_GlowColor.rgb * _GlowColor.a, 1);
}

// Cuts the inside out of the shell.
#pass Core
#vertex
void main() { PlaceGrown(-_VertexMinusNormalScale); }
#fragment
void main() { colour = vec4(0); }

#pass Mask
#vertex
void main() { PlaceGrown(_VertexNormalScale); }
#fragment
void main() {
  vec3 right = normalize(vec3(worldToClip[0].x, worldToClip[1].x, worldToClip[2].x));
  vec3 up = normalize(vec3(worldToClip[0].y, worldToClip[1].y, worldToClip[2].y));
  vec2 way = vec2(dot(worldPosition - _GlowCenterPos, right), dot(worldPosition - _GlowCenterPos, up));
  float angle = mod(atan(way.y, way.x), 6.2831853), radius = length(way);
  bool isInSector = angle >= _GlowRange.x && angle <= _GlowRange.y;
  if ((isInSector ? ReverseDiscard : ForwardDiscard) > 0 || radius < _GlowRange.z || radius > _GlowRange.w) discard;
  colour = vec4(_GlowMaskColor.rgb * _GlowMaskIntensity, 1);
}
