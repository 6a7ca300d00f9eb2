R"glsl(
// Surfaces that are lit by the sun, the sky and lamps.

uniform vec4 colour = vec4(1);
uniform sampler2D picture;     // multiplied by `colour`
uniform sampler2D relief;      // normal map in red and green; blue is multiplied by `roughness`
uniform float bumps = 0;       // strength of the normal map
uniform float metres = 0;      // size in metres after which textures repeat; 0: uses the texture coordinates of the mesh
uniform float roughness = 0.6;
uniform float metal = 0;
uniform float glow = 0;        // emitted light, from 0 to 1

#ifdef FRAGMENT
vec2 PictureAt() {
  if (metres <= 0) return place;
  vec3 side = abs(localNormal);
  if (side.y >= max(side.x, side.z)) return localAt.xz / metres;
  return (side.x > side.z ? localAt.zy : localAt.xy) / metres;
}

// Returns the normal and, in w, the roughness after applying the normal map.
vec4 Leaning(vec2 at2) {
  vec3 n = normalize(normal);
  if (bumps <= 0) return vec4(n, roughness);
  vec3 r = texture(relief, at2).rgb;
  return vec4(LeanNormal(n, at2, (r.xy * 2 - 1) * bumps), roughness * r.b);
}
#endif

#pass Solid
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  vec2 at2 = PictureAt();
  vec4 n = Leaning(at2);
  colours = vec4(texture(picture, at2).rgb * colour.rgb * tint.rgb, glow);
  normals = vec4(PackNormal(n.xyz), max(n.w, 0.05), metal);
}

#pass Paint
#fragment
layout(location = 0) out vec4 colours;
void main() { colours = texture(picture, PictureAt()) * colour * tint; }

#pass Clear
#fragment
layout(location = 0) out vec4 light;
void main() {
  vec2 at2 = PictureAt();
  vec4 n = Leaning(at2), c = texture(picture, at2) * colour * tint;
  Surface s = Surface(ToLight(c.rgb), n.xyz, max(n.w, 0.05), metal);
  light = vec4(Lit(s, at, SunShadow(at, s.normal)) + s.colour * glow * glow * 16, c.a);
}
)glsl"
