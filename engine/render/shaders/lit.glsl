R"glsl(
// Surfaces that are lit by the sun, the sky and lamps.

uniform vec4 colour = vec4(1);
uniform sampler2D colourMap;  // multiplied by `colour`
uniform sampler2D normalMap;  // in red and green; blue is multiplied by `roughness`
uniform float normalStrength = 0;
uniform float tileSize = 0;   // in metres, after which textures repeat; 0: uses the texture coordinates of the mesh
uniform float roughness = 0.6;
uniform float metallic = 0;
uniform float emission = 0;   // emitted light, from 0 to 1

#ifdef FRAGMENT
vec2 TextureUv() {
  if (tileSize <= 0) return uv;
  vec3 side = abs(localNormal);
  if (side.y >= max(side.x, side.z)) return localPosition.xz / tileSize;
  return (side.x > side.z ? localPosition.zy : localPosition.xy) / tileSize;
}

// Returns the normal and, in w, the roughness after applying the normal map.
vec4 NormalAndRoughness(vec2 mapUv) {
  vec3 n = normalize(normal);
  if (normalStrength <= 0) return vec4(n, roughness);
  vec3 map = texture(normalMap, mapUv).rgb;
  return vec4(ApplyNormalMap(n, mapUv, (map.xy * 2 - 1) * normalStrength), roughness * map.b);
}
#endif

#pass Opaque
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  vec2 mapUv = TextureUv();
  vec4 n = NormalAndRoughness(mapUv);
  colours = vec4(texture(colourMap, mapUv).rgb * colour.rgb * tint.rgb, emission);
  normals = vec4(PackNormal(n.xyz), max(n.w, 0.05), metallic);
}

#pass Decal
#fragment
layout(location = 0) out vec4 colours;
void main() { colours = texture(colourMap, TextureUv()) * colour * tint; }

#pass Transparent
#fragment
layout(location = 0) out vec4 light;
void main() {
  vec2 mapUv = TextureUv();
  vec4 n = NormalAndRoughness(mapUv), c = texture(colourMap, mapUv) * colour * tint;
  Surface s = Surface(ToLinear(c.rgb), n.xyz, max(n.w, 0.05), metallic);
  light = vec4(Lit(s, worldPosition, SunShadow(worldPosition, s.normal)) + s.colour * emission * emission * 16, c.a);
}
)glsl"
