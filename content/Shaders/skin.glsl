// Skin, through which some light comes: edges of shadows look soft and warm.

uniform vec4 colour = vec4(1);
uniform float roughness = 0.6;
uniform float QOR_SUBSURFACE_SCATTERING_ON = 0;
uniform sampler2D SubsurfaceScatteringDiffuseLookup;  // from skin that looks away from the sun to skin that faces it
uniform sampler2D SubsurfaceScatteringShadowLookup;   // from skin in the shadow to skin in the sun

#pass Opaque
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  vec3 n = normalize(normal);
  float through = 0;
  if (QOR_SUBSURFACE_SCATTERING_ON > 0) {
    vec3 inside = worldPosition + sunDirection.xyz * 0.08;  // an arm doesn't shade itself
    float sun = SunShadow(inside, n), facing = dot(n, sunDirection.xyz) * 0.5 + 0.5;
    through = texture(SubsurfaceScatteringDiffuseLookup, vec2(facing, 0.5)).r *
              texture(SubsurfaceScatteringShadowLookup, vec2(sun, 0.5)).r * sunLight.r;
  }
  colours = vec4(colour.rgb * tint.rgb, sqrt(through / 16));  // as light of its own
  normals = vec4(PackNormal(n), roughness, 0);
}
