// Clothes with a map for each property. The bakers of client/game/customization/baking use materials with this shader.
// Keywords select the maps. With _ATLAS, all maps are in one texture, each with its own texture coordinates.

uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTex;
uniform sampler2D _MetallicGlossMap;  // red: metal; alpha: smoothness
uniform sampler2D _BumpMap;           // normal map, in red and green
uniform sampler2D _EmissionMap;
uniform float _BumpScale = 1, _Metallic = 0, _Glossiness = 0.4;
uniform float _ATLAS = 0, _METALLICGLOSSMAP = 0, _NORMALMAP = 0, _EMISSION = 0;

VARYING vec2 bumpUv, metalUv, emissionUv;

#ifdef VERTEX
void SetMapUvs() {
  bumpUv = _ATLAS > 0 ? vertexUv1 : vertexUv;
  metalUv = _ATLAS > 0 ? vertexUv2 : vertexUv;
  emissionUv = _ATLAS > 0 ? vertexUv3 : vertexUv;
}
// For the passes that bake a map: draws the mesh at its texture coordinates.
void TransformToUv() {
  TransformVertex();
  SetMapUvs();
  gl_Position = vec4(vertexUv * 2 - 1, 0.5, 1);
}
#else
layout(location = 0) out vec4 colours;

vec3 Albedo() { return texture(_MainTex, uv).rgb * _Color.rgb * tint.rgb; }
vec2 MetalSmooth() { return mix(vec2(_Metallic, _Glossiness), texture(_MetallicGlossMap, metalUv).ra, _METALLICGLOSSMAP); }
vec2 Slope() { return (texture(_BumpMap, bumpUv).xy * 2 - 1) * _BumpScale * _NORMALMAP; }
vec3 Emission() { return texture(_EmissionMap, emissionUv).rgb * _EMISSION; }
#endif

#pass Opaque
#vertex
void main() {
  TransformVertex();
  SetMapUvs();
}
#fragment
layout(location = 1) out vec4 normals;
void main() {
  vec3 emission = Emission();
  vec2 surface = MetalSmooth();
  colours = vec4(max(Albedo(), emission), 0.5 * max(emission.r, max(emission.g, emission.b)));
  normals = vec4(PackNormal(ApplyNormalMap(normalize(normal), bumpUv, Slope())), max(1 - surface.y, 0.05), surface.x);
}

#pass BAKE_ALBEDO
#vertex
void main() { TransformToUv(); }
#fragment
void main() { colours = vec4(Albedo(), 1); }

#pass BAKE_METALSMOOTH
#vertex
void main() { TransformToUv(); }
#fragment
void main() { colours = vec4(MetalSmooth(), 0, 1); }

#pass BAKE_NORMAL
#vertex
void main() { TransformToUv(); }
#fragment
void main() { colours = vec4(Slope() * 0.5 + 0.5, 1, 1); }

#pass BAKE_ZONEID
#vertex
void main() { TransformToUv(); }
#fragment
void main() { colours = vec4(tint.rgb, 1); }

#pass BAKE_EMISSIVE
#vertex
void main() { TransformToUv(); }
#fragment
void main() { colours = vec4(Emission(), 1); }
