// The kernels of client/game/vfx/volumetrics/VolumetricRenderer.h. Scattering is isotropic.

const float FullSphere = 12.5663706;

uniform vec4 VolumeConfig0;  // reciprocals of the numbers of cells; w: the near distance divided by the far distance
uniform vec4 VolumeConfig1;  // numbers of cells; w: exponent of the distances of the slices
uniform vec4 CameraPos, DispatchGroupCount;
uniform mat4 FrustumRays;

// For each group of 4 x 4 x 4 cells, the number of spots with a shadow that have written to it in this frame. If it is
// 0, the cells contain values of an earlier frame, which are ignored. So that volume never needs to be cleared.
layout(std430) buffer LightsWithShadowCountBuffer { int spotCounts[]; };
int GroupIndex(ivec3 group) { return group.x + int(DispatchGroupCount.x) * (group.y + int(DispatchGroupCount.y) * group.z); }

vec3 RayAt(vec2 uv) {
  return mix(mix(FrustumRays[0].xyz, FrustumRays[1].xyz, uv.x), mix(FrustumRays[3].xyz, FrustumRays[2].xyz, uv.x), uv.y);
}
// Converts a depth of the volume, from 0 to 1, to a fraction of the ray.
float RayFractionAt(float z) { return mix(VolumeConfig0.w, 1, pow(max(z, 1e-6), VolumeConfig1.w)); }
vec3 WorldOfCell(vec3 cell) {
  cell *= VolumeConfig0.xyz;
  return CameraPos.xyz + RayAt(cell.xy) * RayFractionAt(cell.z);
}

layout(std430) readonly buffer BlueNoiseSamplesBuffer { vec2 samples[]; };
uniform int BlueNoiseSampleSpaceWidth, BlueNoiseSampleSpaceHeight, BlueNoiseSampleCount, BlueNoiseSamplesSeed;
uniform float BlueNoiseSamplesSpan, BlueNoiseSamplesSpanZ;

// A group of threads fills a block of 4 x 4 x 4 cells. Each of its 16 threads fills a column of four, so that it needs
// to compute the ray and to read each light only once. The threads have different x, because software drivers vectorize
// only along x.
const int Stack = 4;
ivec3 FirstCell() { return ivec3(gl_WorkGroupID * 4u + uvec3(gl_LocalInvocationIndex & 3u, gl_LocalInvocationIndex >> 2, 0)); }

// Computes the sample positions of a column's cells. They change in each frame, and the temporal smoothing averages
// them.
void Jitter(ivec3 first, out vec3 positions[Stack]) {
  vec2 side = vec2(BlueNoiseSampleSpaceWidth, BlueNoiseSampleSpaceHeight);
  vec2 tile = mod(vec2(first.xy) + vec2(BlueNoiseSamplesSeed & 255, BlueNoiseSamplesSeed >> 8 & 255) + 0.5, side);
  vec2 noise = samples[min(int(tile.y) * BlueNoiseSampleSpaceWidth + int(tile.x), BlueNoiseSampleCount - 1)] - 0.5;
  vec3 cell = vec3(first) + 0.5 + vec3(noise * BlueNoiseSamplesSpan, noise.x * BlueNoiseSamplesSpanZ);
  for (int z = 0; z < Stack; ++z) positions[z] = WorldOfCell(cell + vec3(0, 0, z));
}

struct LightData {
  vec4 positionAngleScale, colourInvSqrRange, forwardAngleOffset;
  vec4 nearFade;  // start and end as fractions of the range; z: reciprocal of the range
};

vec3 LightAt(LightData light, vec3 at) {
  vec3 offset = at - light.positionAngleScale.xyz;
  float squared = max(dot(offset, offset), 1e-6), inverse = inversesqrt(squared), range = squared * light.colourInvSqrRange.w;
  float window = max(1 - range * range, 0);
  // The light's cosines are for the full angle of the cone, so the angle from the axis is doubled.
  float axis = max(dot(offset, light.forwardAngleOffset.xyz) * inverse, 0);
  float cone = clamp((2 * axis * axis - 1) * light.positionAngleScale.w + light.forwardAngleOffset.w, 0, 1);
  float fade = clamp((squared * inverse * light.nearFade.z - light.nearFade.x) / max(light.nearFade.y - light.nearFade.x, 1e-5), 0, 1);
  float shape = light.positionAngleScale.w < 0 ? 1 : cone * fade;
  return light.colourInvSqrRange.rgb * (shape * window * window / (FullSphere * (squared + 0.25)));
}

// Filling the cells ---------------------------------------------------------------------------------------------------

struct ShapeData {
  vec4 positionRadius, coefficients;
  mat4 worldToShape;
};
struct AreaLightData {
  vec4 colourRoughness, corner0Luminance, corner1FadeStart, corner2FadeEnd, corner3;
};
layout(std430) readonly buffer LightsBuffer { LightData lights[]; };
layout(std430) readonly buffer ShapesBuffer { ShapeData shapes[]; };
layout(std430) readonly buffer AreaLightsBuffer { AreaLightData areaLights[]; };
uniform int LightsCount, ShapesCount, AreaLightsCount;
uniform vec4 AtmosphereConfig;  // scattering; w: absorption; both per metre
uniform vec4 GlobalAmbientLighting;
uniform sampler3D ScatteredLightVolumeRead;
layout(rgba16f) uniform image3D ScatteringExtinctionVolume;

float SolidAngle(vec3 a, vec3 b, vec3 c) {
  return 2 * atan(abs(dot(a, cross(b, c))), 1 + dot(a, b) + dot(b, c) + dot(c, a));
}

// With isotropic scattering, the light of a rectangle is proportional to its solid angle, so no lookup table is needed.
vec3 AreaLightAt(AreaLightData light, vec3 at) {
  vec3 first = light.corner0Luminance.xyz;
  float ahead = dot(at - first, normalize(cross(light.corner1FadeStart.xyz - first, light.corner3.xyz - first)));
  vec3 a = normalize(first - at), b = normalize(light.corner1FadeStart.xyz - at);
  vec3 c = normalize(light.corner2FadeEnd.xyz - at), d = normalize(light.corner3.xyz - at);
  float fade = smoothstep(light.corner1FadeStart.w, light.corner2FadeEnd.w, ahead);
  return light.colourRoughness.rgb * (light.corner0Luminance.w * fade * (SolidAngle(a, b, c) + SolidAngle(a, c, d)) / FullSphere);
}

// Computes the light that each cell scatters towards the camera, and its extinction, both per metre.
void FillCells(bool hasSpots, bool hasOtherLights) {
  ivec3 first = FirstCell();
  vec3 at[Stack], light[Stack];
  vec4 air[Stack];
  Jitter(first, at);
  for (int z = 0; z < Stack; ++z) light[z] = vec3(0), air[z] = AtmosphereConfig;
  if (hasSpots && spotCounts[GroupIndex(ivec3(gl_WorkGroupID))] > 0) {
    for (int z = 0; z < Stack; ++z) light[z] = texelFetch(ScatteredLightVolumeRead, first + ivec3(0, 0, z), 0).rgb;
  }
  for (int i = 0; hasOtherLights && i < LightsCount; ++i) {
    LightData source = lights[i];
    for (int z = 0; z < Stack; ++z) light[z] += LightAt(source, at[z]);
  }
  for (int i = 0; i < AreaLightsCount; ++i) {
    AreaLightData source = areaLights[i];
    for (int z = 0; z < Stack; ++z) light[z] += AreaLightAt(source, at[z]);
  }
  for (int i = 0; i < ShapesCount; ++i) {
    ShapeData shape = shapes[i];
    for (int z = 0; z < Stack; ++z) {
      float within = length((shape.worldToShape * vec4(at[z], 1)).xyz) / shape.positionRadius.w;
      air[z] += shape.coefficients * (1 - smoothstep(0.5, 1, within));
    }
  }
  for (int z = 0; z < Stack; ++z) {
    vec3 scattered = air[z].rgb * (light[z] / FullSphere + GlobalAmbientLighting.rgb);
    imageStore(ScatteringExtinctionVolume, first + ivec3(0, 0, z), vec4(scattered, air[z].a + dot(air[z].rgb, vec3(1.0 / 3))));
  }
}

#kernel Generate
layout(local_size_x = 16) in;
void main() { FillCells(true, false); }

#kernel GenerateNoLights
layout(local_size_x = 16) in;
void main() { FillCells(false, false); }

#kernel GenerateLightsWithoutShadow
layout(local_size_x = 16) in;
void main() { FillCells(true, true); }

#kernel GenerateLightsWithoutShadowNoLights
layout(local_size_x = 16) in;
void main() { FillCells(false, true); }

// Accumulates scattered light and transmittance from the camera to the far side of each cell.
#kernel Integrate
layout(local_size_x = 8, local_size_y = 8) in;
uniform sampler3D ScatteringExtinctionVolumeRead, PrevLightScatteringTransmittanceVolume;
layout(rgba16f) uniform image3D LightScatteringTransmittanceVolume;
uniform vec4 PrevCameraPos, PrevVolumeRayX, PrevVolumeRayY, PrevVolumeRayZ;
uniform float NearDensityFactorInv, TemporalSmoothingFactor, TemporalSmoothingMotionDecreasingFactor;

vec3 InPreviousVolume(vec3 at) {
  vec3 offset = at - PrevCameraPos.xyz;
  float rayFraction = max(dot(offset, PrevVolumeRayZ.xyz) / dot(PrevVolumeRayZ, PrevVolumeRayZ), 1e-6);
  vec2 position = vec2(dot(offset, PrevVolumeRayX.xyz) / dot(PrevVolumeRayX, PrevVolumeRayX),
                     dot(offset, PrevVolumeRayY.xyz) / dot(PrevVolumeRayY, PrevVolumeRayY)) / rayFraction;
  float z = pow(max((rayFraction - VolumeConfig0.w) / (1 - VolumeConfig0.w), 1e-6), NearDensityFactorInv);
  return vec3(position * 0.5 + 0.5, z - 0.5 * VolumeConfig0.z);
}

void main() {
  ivec2 column = ivec2(gl_GlobalInvocationID.xy);
  vec3 ray = RayAt((vec2(column) + 0.5) * VolumeConfig0.xy);
  float smoothing = TemporalSmoothingFactor / (1 + TemporalSmoothingMotionDecreasingFactor * distance(CameraPos, PrevCameraPos));
  vec4 sum = vec4(0, 0, 0, 1);
  float previousFraction = 0;
  for (int slice = 0; slice < int(VolumeConfig1.z); ++slice) {
    float rayFraction = RayFractionAt((slice + 1) * VolumeConfig0.z);
    vec4 cell = texelFetch(ScatteringExtinctionVolumeRead, ivec3(column, slice), 0);
    float extinction = max(cell.a, 1e-4), transmittance = exp(-extinction * (rayFraction - previousFraction) * length(ray));
    sum = vec4(sum.rgb + cell.rgb * (sum.a * (1 - transmittance) / extinction), sum.a * transmittance);
    previousFraction = rayFraction;

    vec3 before = InPreviousVolume(CameraPos.xyz + ray * rayFraction);
    vec4 previous = texture(PrevLightScatteringTransmittanceVolume, before);
    bool isKnown = previous.a > 0 && all(lessThan(abs(before - 0.5), vec3(0.5)));
    imageStore(LightScatteringTransmittanceVolume, ivec3(column, slice), isKnown ? mix(sum, previous, smoothing) : sum);
  }
  // Resets the counts of spots for the next frame. Each of a group's 16 columns resets a part of them.
  for (int z = column.x % 4 + column.y % 4 * 4; z < int(DispatchGroupCount.z); z += 16) spotCounts[GroupIndex(ivec3(column / 4, z))] = 0;
}

#kernel ScatteredLight
layout(local_size_x = 16) in;
uniform vec4 SpotlightPosAngleScale, SpotlightForwardAngleOffset, SpotlightColorInvSqrAttRadius, SpotlightNearFade;
uniform mat4 WorldToShadow;
uniform float ShadowMinimumValue;
layout(rgba16f) uniform image3D ScatteredLightVolume;

// Returns whether the light's cone can intersect the bounding sphere of this group's cells. False if another camera
// draws the shadow map.
bool IntersectsGroup() {
  vec3 corner = vec3(gl_WorkGroupID * 4u), middle = WorldOfCell(corner + 2), offset = middle - SpotlightPosAngleScale.xyz;
  float radius = max(distance(middle, WorldOfCell(corner + 4.5)), distance(middle, WorldOfCell(corner + vec3(-0.5, -0.5, 4.5))));
  float along = dot(offset, SpotlightForwardAngleOffset.xyz), aside = sqrt(max(dot(offset, offset) - along * along, 0));
  float cosine = -SpotlightForwardAngleOffset.w / SpotlightPosAngleScale.w;
  float fromCone = sqrt((1 + cosine) / 2) * aside - sqrt(max(1 - cosine, 0) / 2) * along;
  return fromCone < radius && along > -radius && along < 1 / SpotlightNearFade.z + radius && distance(eye.xyz, CameraPos.xyz) < 0.5;
}

void main() {
  int group = GroupIndex(ivec3(gl_WorkGroupID)), before = spotCounts[group];
  barrier();
  if (IntersectsGroup()) {
    LightData spot = LightData(SpotlightPosAngleScale, SpotlightColorInvSqrAttRadius, SpotlightForwardAngleOffset, SpotlightNearFade);
    ivec3 first = FirstCell();
    vec3 at[Stack];
    Jitter(first, at);
    for (int z = 0; z < Stack; ++z) {
      ivec3 cell = first + ivec3(0, 0, z);
      vec4 inMap = WorldToShadow * vec4(at[z], 1);
      inMap /= max(inMap.w, 1e-4);
      vec3 light = max(texture(shadowMap, vec4(inMap.xy, 0, inMap.z)), ShadowMinimumValue) * LightAt(spot, at[z]);
      imageStore(ScatteredLightVolume, cell, vec4(before > 0 ? imageLoad(ScatteredLightVolume, cell).rgb + light : light, 0));
    }
    if (gl_LocalInvocationIndex == 0u) spotCounts[group] = before + 1;
  }
}
