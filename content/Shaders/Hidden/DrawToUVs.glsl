// Projects a decal on a mesh and draws the result into the mesh's texture, at its texture coordinates.

uniform mat4 _ProjectionMatrix;      // from mesh space to texture coordinates of the decal
uniform mat4 _ProjectionClipMatrix;  // x: depth, from 0 at the projector's near plane to 1 at its far plane
uniform sampler2D _ProjectedTexture;
uniform vec4 _Color1, _Color2, _Color3;

#pass Project
#vertex
void main() {
  localPosition = vertexPosition;
  localNormal = vertexNormal;
  gl_Position = vec4(vertexUv * 2 - 1, 0.5, 1);
}
#fragment
layout(location = 0) out vec4 colour;
void main() {
  vec4 projected = _ProjectionMatrix * vec4(localPosition, 1);
  vec3 within = vec3(projected.xy / projected.w, (_ProjectionClipMatrix * vec4(localPosition, 1)).x);
  vec4 decal = texture(_ProjectedTexture, within.xy);
  bool facesAway = (_ProjectionClipMatrix * vec4(localNormal, 0)).x > 0;
  if (facesAway || decal.a == 0 || any(greaterThan(abs(within - 0.5), vec3(0.5)))) discard;
  colour = vec4(decal.r * _Color1.rgb + decal.g * _Color2.rgb + decal.b * _Color3.rgb, decal.a);
}
