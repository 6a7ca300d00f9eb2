R"glsl(
// Computes the lighting of all opaque surfaces from their colours, normals and depth.

uniform sampler2D colours, normals, depths;

#ifdef FRAGMENT
layout(location = 0) out vec4 light;

// Surfaces with a roughness of 0 are unlit.
Surface FindSurface(ivec2 pixel) {
  vec4 n = texelFetch(normals, pixel, 0);
  return Surface(ToLinear(texelFetch(colours, pixel, 0).rgb), UnpackNormal(n.xy), n.z, n.w);
}

vec3 WorldAtPixel(ivec2 pixel) { return WorldAt(gl_FragCoord.xy * pictureSize.zw, texelFetch(depths, pixel, 0).r); }

vec4 UnderTheSky(bool hasShadows) {
  ivec2 pixel = ivec2(gl_FragCoord.xy);
  Surface s = FindSurface(pixel);
  vec3 position = WorldAtPixel(pixel);
  float glow = texelFetch(colours, pixel, 0).a;
  vec3 lit = Lit(s, position, hasShadows ? SunShadow(position, s.normal) : 1);
  return vec4(s.colour * (glow * glow * 16) + (s.roughness > 0 ? lit : vec3(0)), 1);
}
#endif

// Light of the sun and the sky, for the whole picture.
#pass Sun fullscreen depthGreater
#fragment
void main() { light = UnderTheSky(false); }

#pass SunAndShadow fullscreen depthGreater
#fragment
void main() { light = UnderTheSky(true); }

#pass Sky sky
#fragment
void main() { light = vec4(SkyLight(normalize(WorldAt(uv, 1) - eye.xyz), 0), 1); }

#pass Background sky
#fragment
uniform vec4 background;
void main() { light = vec4(ToLinear(background.rgb) * background.a, background.a); }

// A spot light or point light. Draws the back faces of a box around its range, so that only pixels inside are computed.
#pass Lamp cullFront depthGreater
uniform vec4 lampPosition;    // w: range in metres
uniform vec4 lampDirection;   // w: cosine of half the angle of its cone; -1: a point light
uniform vec4 lampLight;       // colour and brightness; w: cosine of the angle at which the cone begins to fade
#vertex
void main() {
  int bit = 1 << gl_VertexID;  // a box as a triangle strip of 14 corners
  vec3 corner = vec3((0x287A & bit) != 0, (0x02AF & bit) != 0, (0x31E3 & bit) != 0) * 2 - 1;
  gl_Position = worldToClip * vec4(lampPosition.xyz + corner * lampPosition.w, 1);
}
#fragment
uniform mat4 worldToLamp;
uniform float lampShadowStrength;
uniform float lampShadow;    // reciprocal of the size of its shadow map; 0: no shadow
void main() {
  ivec2 pixel = ivec2(gl_FragCoord.xy);
  Surface s = FindSurface(pixel);
  vec3 position = WorldAtPixel(pixel);
  vec3 offset = lampPosition.xyz - position;
  float squared = dot(offset, offset), range = squared / (lampPosition.w * lampPosition.w);
  if (s.roughness == 0 || range >= 1) discard;
  vec3 toLamp = offset * inversesqrt(squared);
  float strength = (1 - range * range) * (1 - range * range) / (squared + 0.25);
  if (lampDirection.w > -1) strength *= smoothstep(lampDirection.w, lampLight.w, -dot(toLamp, lampDirection.xyz));
  if (lampShadow > 0) {
    vec4 inMap = worldToLamp * vec4(position + s.normal * 0.03, 1);
    strength *= mix(1, ShadowIn(inMap.xyz / inMap.w, 0, lampShadow), lampShadowStrength);
  }
  light = vec4(Reflected(s, normalize(eye.xyz - position), toLamp) * lampLight.rgb * strength, 1);
}
)glsl"
