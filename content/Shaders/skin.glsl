// Skin with subsurface scattering: the edges of shadows look soft and warm.

uniform vec4 colour = vec4(1);
uniform float roughness = 0.6;
uniform float QOR_SUBSURFACE_SCATTERING_ON = 0;
uniform sampler2D SubsurfaceScatteringDiffuseLookup;  // u: from skin that faces away from the sun to skin that faces it
uniform sampler2D SubsurfaceScatteringShadowLookup;   // u: from shadow to sunlight

#pass Opaque
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  vec3 n = normalize(normal);
  float scattered = 0;
  if (QOR_SUBSURFACE_SCATTERING_ON > 0) {
    vec3 inside = worldPosition + sunDirection.xyz * 0.08;  // so that an arm doesn't cast a shadow on itself
    float sun = SunShadow(inside, n), facing = dot(n, sunDirection.xyz) * 0.5 + 0.5;
    scattered = texture(SubsurfaceScatteringDiffuseLookup, vec2(facing, 0.5)).r *
              texture(SubsurfaceScatteringShadowLookup, vec2(sun, 0.5)).r * sunLight.r;
  }
  colours = vec4(colour.rgb * tint.rgb, sqrt(scattered / 16));  // as emission
  normals = vec4(PackNormal(n), roughness, 0);
}
