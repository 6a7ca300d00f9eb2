R"glsl(
// Included in every shader. VERTEX, FRAGMENT or KERNEL is defined, depending on the kind of shader that is compiled.

layout(std140, binding = 0) uniform Frame {
  mat4 worldToClip;          // depth from 0 (near) to w
  mat4 clipToWorld;
  mat4 previousWorldToClip;  // worldToClip of the previous picture
  vec4 eye;                  // position of the camera; w: the world's time in seconds
  vec4 pictureSize;          // width and height in pixels, and their reciprocals
  vec4 sunDirection;         // towards the sun
  vec4 sunLight;             // black if there is no sun
  vec4 skyAbove, skyHorizon, skyBelow;
  mat4 worldToShadow[4];     // to coordinates from 0 to 1 in the sun's shadow maps, nearest map first
  vec4 shadow;               // x: number of maps; y: reciprocal of their size; z: strength of the shadow
  vec4 shadowPixels;         // size of a pixel of each map, in metres
};

// Convert between sRGB colours, which textures and the screen use, and linear light, which can be added.
vec3 ToLinear(vec3 c) { return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 ToSrgb(vec3 l) {
  vec3 a = sqrt(max(l, vec3(0))), b = sqrt(a), c = sqrt(b);  // approximates the power function, which is much slower
  return max(0.662002687 * a + 0.68412206 * b - 0.323583601 * c - 0.022541147 * l, vec3(0));
}

// Packs a direction into two numbers from 0 to 1 (octahedral encoding).
vec2 PackNormal(vec3 n) {
  n.xy /= abs(n.x) + abs(n.y) + abs(n.z);
  vec2 folded = (1 - abs(n.yx)) * vec2(n.x < 0 ? -1 : 1, n.y < 0 ? -1 : 1);
  return (n.z < 0 ? folded : n.xy) * 0.5 + 0.5;
}
vec3 UnpackNormal(vec2 p) {
  p = p * 2 - 1;
  vec3 n = vec3(p, 1 - abs(p.x) - abs(p.y));
  float fold = max(-n.z, 0);
  n.xy += vec2(n.x < 0 ? fold : -fold, n.y < 0 ? fold : -fold);
  return normalize(n);
}

// Foremost objects, such as a player's own arms, use a range of depths of their own in front of everything else. With a
// perspective camera, nothing else is near enough to reach this range. Other cameras have no foremost objects.
const float ForemostDepth = 0.1;
bool IsForemost(float depth) { return depth < ForemostDepth && clipToWorld[2][3] != 0; }

// Returns the world position of a point of the picture. `uv` is from (0, 0) at the lower left to (1, 1).
vec3 WorldAt(vec2 uv, float depth) {
  if (IsForemost(depth)) depth /= ForemostDepth;
  vec4 position = clipToWorld * vec4(uv * 2 - 1, depth, 1);
  return position.xyz / position.w;
}

// Returns the sky's light from a direction. `blur` is the roughness of the surface that reflects it.
vec3 SkyLight(vec3 direction, float blur) {
  vec3 sky = mix(skyHorizon.rgb, skyAbove.rgb, sqrt(clamp(direction.y, 0, 1)));
  return mix(skyBelow.rgb, sky, smoothstep(-0.02 - blur, 0.02 + blur, direction.y));
}

// Returns the average light of the sky on a surface with this normal.
vec3 SkyAround(vec3 normal) {
  return mix(skyBelow.rgb, mix(skyHorizon.rgb, skyAbove.rgb, 0.4), normal.y * 0.5 + 0.5);
}

struct Surface {
  vec3 colour;  // linear
  vec3 normal;
  float roughness, metallic;
};

// Returns the share of the light from one direction that a surface reflects to the camera: its BRDF (an
// approximation of GGX) times the cosine of the angle of incidence.
vec3 Reflected(Surface s, vec3 toEye, vec3 toLight) {
  vec3 halfway = normalize(toEye + toLight);
  float nDotH = clamp(dot(s.normal, halfway), 0, 1), lDotH = clamp(dot(toLight, halfway), 0, 1);
  float alpha = s.roughness * s.roughness, alpha2 = alpha * alpha;
  float d = nDotH * nDotH * (alpha2 - 1) + 1;
  float specular = alpha2 / (4 * d * d * max(lDotH * lDotH, 0.1) * (alpha + 0.5));
  vec3 f0 = mix(vec3(0.04), s.colour, s.metallic);  // specular colour at normal incidence
  return (s.colour * (1 - s.metallic) + f0 * specular) * max(dot(s.normal, toLight), 0);
}

// Returns the light of the whole sky that a surface reflects to the camera.
vec3 ReflectedSky(Surface s, vec3 toEye) {
  vec3 f0 = mix(vec3(0.04), s.colour, s.metallic);
  float grazing = 1 - clamp(dot(s.normal, toEye), 0, 1), squared = grazing * grazing;
  vec3 fresnel = f0 + (max(vec3(1 - s.roughness), f0) - f0) * squared * squared * squared;
  return SkyAround(s.normal) * s.colour * (1 - s.metallic) +
         SkyLight(reflect(-toEye, s.normal), s.roughness) * fresnel * (1 - 0.6 * s.roughness);
}

#ifndef VERTEX
uniform sampler2DArrayShadow shadowMap;

// Returns the filtered shadow at a position in a shadow map, with coordinates from 0 to 1.
float ShadowIn(vec3 inMap, int layer, float texel) {
  vec4 uv = vec4(inMap.xy, layer, inMap.z);
  vec2 step = vec2(0.75, 0.25) * texel;
  return 0.25 * (texture(shadowMap, uv + vec4(step.x, step.y, 0, 0)) +
                 texture(shadowMap, uv + vec4(-step.y, step.x, 0, 0)) +
                 texture(shadowMap, uv + vec4(-step.x, -step.y, 0, 0)) +
                 texture(shadowMap, uv + vec4(step.y, -step.x, 0, 0)));
}

// Returns 1 in sunlight, and less in the sun's shadow. Uses the nearest map that contains the position.
float SunShadow(vec3 position, vec3 normal) {
  vec4 found = vec4(0, 0, 0, -1);
  for (int cascade = 3; cascade >= 0; --cascade) {
    // The position is moved away from the surface, so that the surface doesn't cast a shadow on itself.
    vec3 inMap = (worldToShadow[cascade] * vec4(position + normal * (1.5 * shadowPixels[cascade]), 1)).xyz;
    bool isKnown = cascade < int(shadow.x) && all(lessThan(abs(inMap - 0.5), vec3(0.49)));
    found = isKnown ? vec4(inMap, cascade) : found;
  }
  return found.w < 0 ? 1 : mix(1, ShadowIn(found.xyz, int(found.w), shadow.y), shadow.z);
}

// Returns the light of sky and sun that a surface reflects to the camera. `sun` is the share of sunlight on it.
vec3 Lit(Surface s, vec3 position, float sun) {
  vec3 toEye = normalize(eye.xyz - position);
  return ReflectedSky(s, toEye) + Reflected(s, toEye, sunDirection.xyz) * sunLight.rgb * sun;
}
#endif

#ifdef VERTEX
#define VARYING out
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec4 vertexColour;
layout(location = 4) in uvec4 vertexBones;
layout(location = 5) in vec4 vertexWeights;
layout(location = 6) in mat4 objectToWorld;
layout(location = 10) in vec2 vertexUv1;  // additional texture coordinates, if the mesh has them
layout(location = 11) in vec2 vertexUv2;
layout(location = 12) in vec2 vertexUv3;
layout(std430, binding = 0) readonly buffer Bones { mat4 bones[]; };
uniform int firstBone = -1;
uniform float foremost = 0;  // 1: drawn in front of everything else
#else
#define VARYING in
#endif

#ifndef KERNEL
VARYING vec3 worldPosition;
VARYING vec3 normal;
VARYING vec2 uv;             // texture coordinates; in a `fullscreen` pass, position in the picture from 0 to 1
VARYING vec4 tint;           // colour of the vertex
VARYING vec3 localPosition;  // position relative to the object's origin, in metres
VARYING vec3 localNormal;
#endif

#ifdef FRAGMENT
// Applies a normal map: tilts the normal `n` along the tangent and the bitangent by the map's x and y. These axes are
// computed from the screen-space derivatives of the position and of the map's texture coordinates.
vec3 ApplyNormalMap(vec3 n, vec2 mapUv, vec2 slope) {
  vec3 right = dFdx(worldPosition), up = dFdy(worldPosition);
  vec2 uvRight = dFdx(mapUv), uvUp = dFdy(mapUv);
  vec3 tangent = cross(up, n) * uvRight.x + cross(n, right) * uvUp.x;
  vec3 bitangent = cross(up, n) * uvRight.y + cross(n, right) * uvUp.y;
  float size = inversesqrt(max(max(dot(tangent, tangent), dot(bitangent, bitangent)), 1e-20));
  return normalize(n + (tangent * slope.x + bitangent * slope.y) * size);
}
#endif

#ifdef VERTEX
void TransformVertex() {
  mat4 toWorld = objectToWorld;
  if (firstBone >= 0) {
    toWorld = mat4(0);
    for (int i = 0; i < 4; ++i) toWorld += bones[firstBone + int(vertexBones[i])] * vertexWeights[i];
  }
  vec3 size = vec3(length(toWorld[0].xyz), length(toWorld[1].xyz), length(toWorld[2].xyz));
  worldPosition = (toWorld * vec4(vertexPosition, 1)).xyz;
  normal = mat3(toWorld) * (vertexNormal / max(size * size, vec3(1e-12)));
  uv = vertexUv;
  tint = vertexColour;
  localPosition = vertexPosition * size;
  localNormal = vertexNormal / max(size, vec3(1e-6));
  gl_Position = worldToClip * vec4(worldPosition, 1);
  if (foremost > 0) gl_Position.z *= ForemostDepth;
}

// Covers the whole picture with one large triangle at the maximum depth.
void CoverScreen() {
  uv = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
  gl_Position = vec4(uv * 2 - 1, 1, 1);
}
#endif
)glsl"
