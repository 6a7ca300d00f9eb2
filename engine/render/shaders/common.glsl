R"glsl(
// What every shader can use. VERTEX, FRAGMENT or KERNEL is defined, to tell which kind is being compiled.

layout(std140, binding = 0) uniform Frame {
  mat4 worldToClip;          // depth from 0 (near) to w
  mat4 clipToWorld;
  mat4 previousWorldToClip;  // of the picture before
  vec4 eye;                  // where the camera is; w: seconds since the world began
  vec4 pictureSize;          // in pixels, and one divided by that
  vec4 sunDirection;         // towards it
  vec4 sunLight;             // black without a sun
  vec4 skyAbove, skyHorizon, skyBelow;
  mat4 worldToShadow[4];     // to the sun's shadow maps, from near to far: all parts from 0 to 1
  vec4 shadow;               // x: how many maps; y: one divided by their size; z: its strength
  vec4 shadowPixels;         // in each map, the metres that a pixel covers
};

// Colours of pictures are as the eye sees them; light adds up.
vec3 ToLight(vec3 c) { return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 FromLight(vec3 l) {
  vec3 a = sqrt(max(l, vec3(0))), b = sqrt(a), c = sqrt(b);  // much cheaper than the power that they stand for
  return max(0.662002687 * a + 0.68412206 * b - 0.323583601 * c - 0.022541147 * l, vec3(0));
}

// A direction in two numbers from 0 to 1.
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

// What is foremost has the nearest depths for itself. Nothing else comes so close to an eye; only in pictures without
// perspective it could, and those have nothing foremost.
const float ForemostDepth = 0.1;
bool IsForemost(float depth) { return depth < ForemostDepth && clipToWorld[2][3] != 0; }

// From a place in the picture, from (0, 0) at the lower left, and its depth.
vec3 WorldAt(vec2 place, float depth) {
  if (IsForemost(depth)) depth /= ForemostDepth;
  vec4 at = clipToWorld * vec4(place * 2 - 1, depth, 1);
  return at.xyz / at.w;
}

// Light that comes from there, blurred for rough surfaces.
vec3 SkyLight(vec3 direction, float blur) {
  vec3 sky = mix(skyHorizon.rgb, skyAbove.rgb, sqrt(clamp(direction.y, 0, 1)));
  return mix(skyBelow.rgb, sky, smoothstep(-0.02 - blur, 0.02 + blur, direction.y));
}

// The mean of all that a surface which faces that way sees.
vec3 SkyAround(vec3 normal) {
  return mix(skyBelow.rgb, mix(skyHorizon.rgb, skyAbove.rgb, 0.4), normal.y * 0.5 + 0.5);
}

struct Surface {
  vec3 colour;  // as light
  vec3 normal;
  float roughness, metal;
};

// The part of the light from a direction that a surface sends to the eye.
vec3 Reflected(Surface s, vec3 toEye, vec3 toLight) {
  vec3 middle = normalize(toEye + toLight);
  float tilt = clamp(dot(s.normal, middle), 0, 1), bend = clamp(dot(toLight, middle), 0, 1);
  float rough = s.roughness * s.roughness, spread = rough * rough;
  float peak = tilt * tilt * (spread - 1) + 1;
  float shine = spread / (4 * peak * peak * max(bend * bend, 0.1) * (rough + 0.5));
  vec3 mirror = mix(vec3(0.04), s.colour, s.metal);
  return (s.colour * (1 - s.metal) + mirror * shine) * max(dot(s.normal, toLight), 0);
}

// The same for the light that comes from all around.
vec3 ReflectedSky(Surface s, vec3 toEye) {
  vec3 mirror = mix(vec3(0.04), s.colour, s.metal);
  float grazing = 1 - clamp(dot(s.normal, toEye), 0, 1);
  grazing *= grazing;
  mirror += (max(vec3(1 - s.roughness), mirror) - mirror) * grazing * grazing * grazing;
  return SkyAround(s.normal) * s.colour * (1 - s.metal) +
         SkyLight(reflect(-toEye, s.normal), s.roughness) * mirror * (1 - 0.6 * s.roughness);
}

#ifndef VERTEX
uniform sampler2DArrayShadow shadowMap;

float ShadowIn(vec3 at, int slice, float texel) {
  vec4 place = vec4(at.xy, slice, at.z);
  vec2 step = vec2(0.75, 0.25) * texel;
  return 0.25 * (texture(shadowMap, place + vec4(step.x, step.y, 0, 0)) +
                 texture(shadowMap, place + vec4(-step.y, step.x, 0, 0)) +
                 texture(shadowMap, place + vec4(-step.x, -step.y, 0, 0)) +
                 texture(shadowMap, place + vec4(step.y, -step.x, 0, 0)));
}

// 0 in the sun's shadow, 1 outside. The first map that knows the place counts.
float SunShadow(vec3 at, vec3 normal) {
  vec4 found = vec4(0, 0, 0, -1);
  for (int slice = 3; slice >= 0; --slice) {
    // Moved out of the surface, so that it doesn't lie in its own shadow.
    vec3 place = (worldToShadow[slice] * vec4(at + normal * (1.5 * shadowPixels[slice]), 1)).xyz;
    bool isKnown = slice < int(shadow.x) && all(lessThan(abs(place - 0.5), vec3(0.49)));
    found = isKnown ? vec4(place, slice) : found;
  }
  return found.w < 0 ? 1 : mix(1, ShadowIn(found.xyz, int(found.w), shadow.y), shadow.z);
}

// What the eye sees of a surface under the sky, with a part of the sun.
vec3 Lit(Surface s, vec3 at, float sun) {
  vec3 toEye = normalize(eye.xyz - at);
  return ReflectedSky(s, toEye) + Reflected(s, toEye, sunDirection.xyz) * sunLight.rgb * sun;
}
#endif

#ifdef VERTEX
#define VARYING out
layout(location = 0) in vec3 vertexPoint;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexPlace;
layout(location = 3) in vec4 vertexColour;
layout(location = 4) in uvec4 vertexBones;
layout(location = 5) in vec4 vertexWeights;
layout(location = 6) in mat4 objectToWorld;
layout(location = 10) in vec2 vertexPlace1;  // further places on a texture, where the mesh has them
layout(location = 11) in vec2 vertexPlace2;
layout(location = 12) in vec2 vertexPlace3;
layout(std430, binding = 0) readonly buffer Bones { mat4 bones[]; };
uniform int firstBone = -1;
uniform float foremost = 0;  // 1: no wall hides it, as with a player's own arms
#else
#define VARYING in
#endif

#ifndef KERNEL
VARYING vec3 at;           // in the world
VARYING vec3 normal;
VARYING vec2 place;        // on the texture; in a `screen` pass, in the picture
VARYING vec4 tint;         // the vertex's own colour
VARYING vec3 localAt;      // in metres from the object's middle
VARYING vec3 localNormal;
#endif

#ifdef FRAGMENT
// A normal that leans along the axes of a texture. Which way those lie follows from how place and point change on the screen.
vec3 LeanNormal(vec3 n, vec2 at2, vec2 lean) {
  vec3 right = dFdx(at), up = dFdy(at);
  vec2 placeRight = dFdx(at2), placeUp = dFdy(at2);
  vec3 alongX = cross(up, n) * placeRight.x + cross(n, right) * placeUp.x;
  vec3 alongY = cross(up, n) * placeRight.y + cross(n, right) * placeUp.y;
  float size = inversesqrt(max(max(dot(alongX, alongX), dot(alongY, alongY)), 1e-20));
  return normalize(n + (alongX * lean.x + alongY * lean.y) * size);
}
#endif

#ifdef VERTEX
void PlaceVertex() {
  mat4 toWorld = objectToWorld;
  if (firstBone >= 0) {
    toWorld = mat4(0);
    for (int i = 0; i < 4; ++i) toWorld += bones[firstBone + int(vertexBones[i])] * vertexWeights[i];
  }
  vec3 size = vec3(length(toWorld[0].xyz), length(toWorld[1].xyz), length(toWorld[2].xyz));
  at = (toWorld * vec4(vertexPoint, 1)).xyz;
  normal = mat3(toWorld) * (vertexNormal / max(size * size, vec3(1e-12)));
  place = vertexPlace;
  tint = vertexColour;
  localAt = vertexPoint * size;
  localNormal = vertexNormal / max(size, vec3(1e-6));
  gl_Position = worldToClip * vec4(at, 1);
  if (foremost > 0) gl_Position.z *= ForemostDepth;
}

// One triangle that is larger than the picture, behind everything.
void CoverPicture() {
  place = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
  gl_Position = vec4(place * 2 - 1, 1, 1);
}
#endif
)glsl"
