R"glsl(
// Surfaces in the light.

uniform vec4 colour = vec4(1);
uniform sampler2D picture;     // its colours, times `colour`
uniform sampler2D relief;      // red and green: which way the surface leans; blue: times `roughness`
uniform float bumps = 0;       // how much of the relief is seen
uniform float metres = 0;      // how much of the surface a picture covers, on each of its sides; 0: as the mesh says
uniform float roughness = 0.6;
uniform float metal = 0;
uniform float glow = 0;        // light of its own, from 0 to 1

#ifdef FRAGMENT
vec2 PictureAt() {
  if (metres <= 0) return place;
  vec3 side = abs(localNormal);
  if (side.y >= max(side.x, side.z)) return localAt.xz / metres;
  return (side.x > side.z ? localAt.zy : localAt.xy) / metres;
}

// The normal and roughness that the relief gives.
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
