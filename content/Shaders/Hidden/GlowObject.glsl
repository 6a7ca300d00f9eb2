// Draws the silhouettes of glowing models, for client/game/vfx/rendering/Glow.h.

uniform vec4 _GlowColor = vec4(1), _GlowMaskColor = vec4(1);
uniform float _VertexNormalScale, _VertexMinusNormalScale;  // metres
uniform vec3 _GlowCenterPos;
uniform vec4 _GlowRange;  // a sector in radians, and a ring in metres
uniform float _GlowMaskIntensity = 1, ForwardDiscard = 1, ReverseDiscard = 0;
uniform sampler2D depths;

#ifdef VERTEX
void TransformInflated(float metres) {
  TransformVertex();
  worldPosition += normalize(normal) * metres;
  gl_Position = worldToClip * vec4(worldPosition, 1);
}
#else
layout(location = 0) out vec4 colour;

// Returns whether a surface, such as a wall, is in front of the model.
bool IsHidden() {
  vec3 seen = WorldAt(gl_FragCoord.xy * pictureSize.zw, texelFetch(depths, ivec2(gl_FragCoord.xy), 0).r);
  return distance(eye.xyz, seen) + 0.1 < distance(eye.xyz, worldPosition);
}
#endif

#pass Shell
#vertex
void main() { TransformInflated(_VertexNormalScale); }
#fragment
void main() {
  if (IsHidden()) discard;
  colour = vec4(_GlowColor.rgb * _GlowColor.a, 1);
}

// Clears the inside of the shell, so that only an outline remains.
#pass Core
#vertex
void main() { TransformInflated(-_VertexMinusNormalScale); }
#fragment
void main() { colour = vec4(0); }

#pass Mask
#vertex
void main() { TransformInflated(_VertexNormalScale); }
#fragment
void main() {
  vec3 right = normalize(vec3(worldToClip[0].x, worldToClip[1].x, worldToClip[2].x));
  vec3 up = normalize(vec3(worldToClip[0].y, worldToClip[1].y, worldToClip[2].y));
  vec2 offset = vec2(dot(worldPosition - _GlowCenterPos, right), dot(worldPosition - _GlowCenterPos, up));
  float angle = mod(atan(offset.y, offset.x), 6.2831853), radius = length(offset);
  bool isInSector = angle >= _GlowRange.x && angle <= _GlowRange.y;
  if ((isInSector ? ReverseDiscard : ForwardDiscard) > 0 || radius < _GlowRange.z || radius > _GlowRange.w) discard;
  colour = vec4(_GlowMaskColor.rgb * _GlowMaskIntensity, 1);
}
