#include "client/game/vfx/volumetrics/VolumetricRenderer.h"

#include "client/game/vfx/rendering/GameCamera.h"
#include "client/game/vfx/rendering/ShadowUtils.h"
#include "engine/object/Node.h"
#include "engine/render/Camera.h"
#include "engine/render/GpuBuffer.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"

#include <list>

namespace Zanter {
namespace {

constexpr auto Cells = VolumetricRenderer::VolumeSize;
constexpr Vec3 VolumeSizeInv{1.0f / Cells[0], 1.0f / Cells[1], 1.0f / Cells[2]};
constexpr std::array GenerateThreadGroupCount{Cells[0] / 4, Cells[1] / 4, Cells[2] / 4};
constexpr std::array IntegrateThreadGroupCount{Cells[0] / 8, Cells[1] / 8, 1};
constexpr Vec2 FrustumUVs[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};

Vec4 Packed(Vec3 v, float w) { return {v.x, v.y, v.z, w}; }

// Data that is sent to the shaders. The layout must match their storage blocks.

struct LightData {
  explicit LightData(const VolumetricLight& source) {
    const Light& light = *source.EngineLight();
    const float outer = Cos(light.m_angle * RadiansPerDegree);  // both are full angles of the cone
    const float scale = 1 / Max(0.001f, Cos(source.m_spotInnerAngle * RadiansPerDegree) - outer);
    m_lightPos = light.GetNode().Position();
    m_lightAngleScale = light.m_kind == Light::Kind::Spot ? scale : -1;
    m_lightColor = source.ColorIntensity();
    m_lightForward = light.GetNode().Forward();
    m_lightAngleOffset = -outer * scale;
    m_lightRangeInv = 1 / Max(light.m_range, 0.01f);
    m_lightInvSqrAttRadius = m_lightRangeInv * m_lightRangeInv;
    m_spotNearFadeStart = source.m_spotNearFadeStart * m_lightRangeInv;
    m_spotNearFadeEnd = (source.m_spotNearFadeStart + source.m_spotNearFadeSpan) * m_lightRangeInv;
  }

  Vec3 m_lightPos;
  float m_lightAngleScale;
  Vec3 m_lightColor;
  float m_lightInvSqrAttRadius;
  Vec3 m_lightForward;
  float m_lightAngleOffset;
  float m_spotNearFadeStart, m_spotNearFadeEnd, m_lightRangeInv, m_padding = 0;
};

struct ShapeData {
  explicit ShapeData(const VolumetricShape& shape)
      : m_pos(shape.GetNode().Position()),
        m_radius(shape.m_radius),
        m_scatteringCoef(shape.m_scatteringCoefficient),
        m_absorptionCoef(shape.m_absorptionCoefficient),
        m_worldToShape(shape.GetNode().WorldPose().Matrix().Inverse()) {}

  Vec3 m_pos;
  float m_radius;
  Vec3 m_scatteringCoef;
  float m_absorptionCoef;
  Mat4 m_worldToShape;
};

struct AreaLightData {
  explicit AreaLightData(const VolumetricAreaLight& light)
      : m_color(ToLinear(light.m_color).Xyz()),
        m_roughness(light.m_roughness),
        m_corner0(light.Corners()[0]),
        m_luminance(light.m_luminance),
        m_corner1(light.Corners()[1]),
        m_nearFadeStart(light.m_nearFadeStart),
        m_corner2(light.Corners()[2]),
        m_nearFadeEnd(light.m_nearFadeStart + light.m_nearFadeSpan),
        m_corner3(light.Corners()[3]) {}

  Vec3 m_color;
  float m_roughness;
  Vec3 m_corner0;
  float m_luminance;
  Vec3 m_corner1;
  float m_nearFadeStart;
  Vec3 m_corner2;
  float m_nearFadeEnd;
  Vec3 m_corner3;
  float m_padding0 = 0;
};

static_assert(sizeof(LightData) == 64 && sizeof(ShapeData) == 96 && sizeof(AreaLightData) == 80);

/// A list that is filled again in each frame, and its buffer on the GPU.
template <class Record> struct RecordList {
  explicit RecordList(size_t capacity) : m_buffer(capacity * sizeof(Record)) { m_records.reserve(capacity); }

  template <class Source, class Filter>
  void Upload(CommandBuffer& commands, NameId buffer, NameId count, const std::vector<Source*>& sources, Filter takes) {
    m_records.clear();
    for (const Source* source : sources) {
      if (takes(*source)) m_records.emplace_back(*source);
    }
    if (!m_records.empty()) m_buffer.Set(std::span<const Record>(m_records));
    commands.SetGlobal(buffer, Ref<GpuBuffer>(&m_buffer));
    commands.SetGlobal(count, int32_t(m_records.size()));
  }

  std::vector<Record> m_records;
  GpuBuffer m_buffer;
};

struct Volume : Texture {
  Volume() : Texture(Cells[0], Cells[1], Cells[2], Format::Rgba16F) {}
};

/// Two volumes that take turns: each frame writes to one of them and reads the one that the previous frame wrote.
class SwapRenderVolume {
public:
  Ref<Texture> Previous() { return &m_volumes[m_previousIndex]; }
  Ref<Texture> Current() { return &m_volumes[SwapIndex(m_previousIndex)]; }
  void Swap() { m_previousIndex = SwapIndex(m_previousIndex); }

private:
  static size_t SwapIndex(size_t index) { return (index + 1) % 2; }

  Volume m_volumes[2];
  size_t m_previousIndex = 0;
};

void Dispatch(CommandBuffer& commands, const Shader& shader, VolumetricRenderer::ComputeKernel kernel,
              std::array<int, 3> groups) {
  commands.Dispatch(shader, int(kernel), groups[0], groups[1], groups[2]);
}

}  // namespace

/// Destroying the entry also detaches its commands from the light.
struct VolumetricRenderer::LightEntry {
  explicit LightEntry(VolumetricLight& light) : m_volumetricLight(&light) {
    if (light.Type() == Light::Kind::Spot) light.EngineLight()->m_afterShadow.Attach(m_commandBuffer);
  }

  Ref<VolumetricLight> m_volumetricLight;
  CommandBuffer m_commandBuffer;  // run when the shadow map of the spotlight is finished
};

struct VolumetricRenderer::Resources {
  Resources(const std::string& composite, std::span<const Vec2> samples)
      : m_renderVolumetricsMaterial(composite), m_blueNoiseSamplesBuffer(samples), m_sampleCount(int(samples.size())) {}

  Volume m_scatteredLightVolume, m_scatteringExtinctionVolume;
  SwapRenderVolume m_lightScatteringTransmittanceVolumes;
  CommandBuffer m_computeCommandBuffer, m_renderCommandBuffer;
  Material m_renderVolumetricsMaterial;
  std::list<LightEntry> m_lightDatabase;
  RecordList<LightData> m_lightsWithoutShadowData{VolumetricManager::LightMaxCount};
  RecordList<ShapeData> m_shapesData{VolumetricManager::ShapeMaxCount};
  RecordList<AreaLightData> m_areaLightsData{VolumetricManager::AreaLightMaxCount};
  /// Number of spotlights that have written to each group of cells in this frame.
  GpuBuffer m_lightsWithShadowCountBuffer{sizeof(int32_t) * GenerateThreadGroupCount[0] * GenerateThreadGroupCount[1] *
                                          GenerateThreadGroupCount[2]};
  GpuBuffer m_blueNoiseSamplesBuffer;
  int m_sampleCount;
  Mat4 m_frustumRays;  // stored as the columns of a matrix, because a list would allocate memory for each command
};

VolumetricRenderer::VolumetricRenderer() = default;
VolumetricRenderer::~VolumetricRenderer() = default;

void VolumetricRenderer::Describe(Schema<VolumetricRenderer>& schema) {
  using T = VolumetricRenderer;
  schema
      .Fields<&T::m_computeVolumetrics, &T::m_renderVolumetrics, &T::m_volumeNearClip, &T::m_volumeFarClip,
              &T::m_nearDensityFactor, &T::m_airAbsorptionCoefficient, &T::m_airScatteringCoefficient,
              &T::m_globalAmbientColor, &T::m_globalAmbientIntensity, &T::m_temporalSmoothingFactor,
              &T::m_temporalSmoothingMotionDecreasingFactor, &T::m_blueNoiseSamplesSpanXY, &T::m_blueNoiseSamplesSpanZ,
              &T::m_blueNoiseSamplingRate, &T::m_blueNoiseSamplingRateJittering, &T::m_blueNoiseTillingScale,
              &T::m_blueNoiseAnimationSpeed, &T::m_blueNoiseAnimationSpeedJittering, &T::m_blueNoiseStrength>();
  schema.Optional<&T::m_blueNoiseSamples, &T::m_blueNoise2DArray, &T::m_linearlyTransformedCosinesTable1,
                  &T::m_linearlyTransformedCosinesTable2>();
}

void VolumetricRenderer::WhenLoaded() {
  m_volumeNearClip = Max(m_volumeNearClip, 0.1f);
  m_volumeFarClip = Max(m_volumeFarClip, 1);
  m_airAbsorptionCoefficient = Max(m_airAbsorptionCoefficient, 0);
  m_airScatteringCoefficient = Max(m_airScatteringCoefficient, Vec3());
}

void VolumetricRenderer::OnLateUpdate(float deltatime) {
  m_time += deltatime;
  Init();
  if (!m_cam) return;
  UpdateCamera();
  UpdateLights();
  if (const Ref<Shader> compute = Renderer::Of(GetWorld()).FindShader(m_computeVolumetrics)) {
    GenerateScatteringExtinction(*compute, GenerateScatteredLight(*compute));
    IntegrateLightScatteringTransmittance(*compute);
    RenderVolumetrics();
  }
  UpdatePreviousData();
}

void VolumetricRenderer::WhenDisabled() {
  ZanterBehaviour::WhenDisabled();
  Release();
}

void VolumetricRenderer::Init() {
  InitCamera();
  if (!m_cam) return;
  m_gpu->m_computeCommandBuffer.Begin();
  m_gpu->m_renderCommandBuffer.Begin();
  InitBlueNoiseSamples();
}

void VolumetricRenderer::InitCamera() {
  const Ref<Camera> camera = Renderer::Of(GetWorld()).m_settings.m_volumetricLight ? GameCameraIn(GetWorld()) : nullptr;
  if (!camera) return Release();
  if (camera == m_cam) return;
  if (m_cam) {
    m_cam->At(PicturePoint::AfterLighting).Detach(m_gpu->m_computeCommandBuffer);
    m_cam->At(PicturePoint::AfterTransparent).Detach(m_gpu->m_renderCommandBuffer);
  }
  if (!m_gpu) {
    static constexpr Vec2 middle[] = {{0.5f, 0.5f}};
    const bool hasSamples = m_blueNoiseSamples && !m_blueNoiseSamples->m_samples.empty();
    m_gpu = std::make_unique<Resources>(m_renderVolumetrics,
                                        hasSamples ? m_blueNoiseSamples->m_samples : std::span<const Vec2>(middle));
  }
  m_cam = camera;
  m_cam->At(PicturePoint::AfterLighting).Attach(m_gpu->m_computeCommandBuffer);
  m_cam->At(PicturePoint::AfterTransparent).Attach(m_gpu->m_renderCommandBuffer);
  UpdatePreviousData();
}

void VolumetricRenderer::InitBlueNoiseSamples() {
  const int32_t seedFrame = FloorToInt(m_time * m_blueNoiseSamplingRate * Jitter(m_blueNoiseSamplingRateJittering));
  if (std::exchange(m_blueNoiseSamplesSeedFrame, seedFrame) != seedFrame)
    m_blueNoiseSamplesSeed = int32_t(m_random.Bits() >> 1);
}

void VolumetricRenderer::Release() {
  m_gpu.reset();
  m_cam = {};
}

void VolumetricRenderer::UpdateCamera() {
  const View view = m_cam->GetView();
  for (size_t i = 0; i < m_frustumRays.size(); ++i) {
    m_frustumRays[i] =
        view.FromViewport({FrustumUVs[i].x, FrustumUVs[i].y, m_volumeFarClip}) - m_cam->GetNode().Position();
    m_gpu->m_frustumRays.m_columns[i] = Packed(m_frustumRays[i], 0);
  }
}

void VolumetricRenderer::UpdateLights() {
  std::list<LightEntry>& entries = m_gpu->m_lightDatabase;
  std::erase_if(entries, [](const LightEntry& entry) {
    const Ref<VolumetricLight>& light = entry.m_volumetricLight;
    return !light || !light->EngineLight() || !VolumetricManager::Contains(*light);
  });
  for (VolumetricLight* light : VolumetricManager::Lights()) {
    const auto isIt = [&](const LightEntry& entry) { return entry.m_volumetricLight == light; };
    if (light->EngineLight() && std::ranges::none_of(entries, isIt)) entries.emplace_back(*light);
  }
}

void VolumetricRenderer::UpdatePreviousData() {
  const View view = m_cam->GetView();
  m_prevCameraPos = m_cam->GetNode().Position();
  const auto rayThrough = [&](float u, float v) {
    return view.FromViewport({u, v, m_volumeFarClip}) - m_prevCameraPos;
  };
  m_prevVolumeRayZ = rayThrough(0.5f, 0.5f);
  m_prevVolumeRayX = rayThrough(1, 0.5f) - m_prevVolumeRayZ;
  m_prevVolumeRayY = rayThrough(0.5f, 1) - m_prevVolumeRayZ;
  m_gpu->m_lightScatteringTransmittanceVolumes.Swap();
}

Vec3 VolumetricRenderer::CalculateVoxelWorldPos(Vec3 cell, float nearOverFarClip, Vec3 cameraPos) const {
  const auto& [r0, r1, r2, r3] = m_frustumRays;
  const Vec3 ray = Lerp(Lerp(r0, r1, cell.x), Lerp(r3, r2, cell.x), cell.y);
  return cameraPos + ray * Lerp(nearOverFarClip, 1, std::pow(cell.z, m_nearDensityFactor));
}

// Passes

void VolumetricRenderer::SetVolumeShaderData(CommandBuffer& commands) const {
  const auto& [x, y, z] = GenerateThreadGroupCount;
  commands.SetGlobal("VolumeConfig0", Packed(VolumeSizeInv, m_volumeNearClip / m_volumeFarClip));
  commands.SetGlobal("VolumeConfig1", Vec4{Cells[0], Cells[1], Cells[2], m_nearDensityFactor});
  commands.SetGlobal("CameraPos", Packed(m_cam->GetNode().Position(), 0));
  commands.SetGlobal("FrustumRays", m_gpu->m_frustumRays);
  commands.SetGlobal("DispatchGroupCount", Vec4{float(x), float(y), float(z), 0});
  commands.SetGlobal("LightsWithShadowCountBuffer", Ref<GpuBuffer>(&m_gpu->m_lightsWithShadowCountBuffer));
}

void VolumetricRenderer::SetBlueNoiseSamplesShaderData(CommandBuffer& commands) const {
  const int32_t side = FloorToInt(std::sqrt(float(m_gpu->m_sampleCount)));
  commands.SetGlobal("BlueNoiseSamplesBuffer", Ref<GpuBuffer>(&m_gpu->m_blueNoiseSamplesBuffer));
  commands.SetGlobal("BlueNoiseSampleSpaceWidth", side);
  commands.SetGlobal("BlueNoiseSampleSpaceHeight", side);
  commands.SetGlobal("BlueNoiseSampleCount", m_gpu->m_sampleCount);
  commands.SetGlobal("BlueNoiseSamplesSeed", m_blueNoiseSamplesSeed);
  commands.SetGlobal("BlueNoiseSamplesSpan", m_blueNoiseSamplesSpanXY);
  commands.SetGlobal("BlueNoiseSamplesSpanZ", m_blueNoiseSamplesSpanZ);
}

int VolumetricRenderer::GenerateScatteredLight(const Shader& compute) {
  int spotWithShadow = 0;
  for (auto& [source, commands] : m_gpu->m_lightDatabase) {
    commands.Begin();
    if (source->Type() != Light::Kind::Spot || !source->Shadow()) continue;
    ++spotWithShadow;
    const Light& light = *source->EngineLight();
    const LightData data(*source);
    commands.SetGlobal("SpotlightPosAngleScale", Packed(data.m_lightPos, data.m_lightAngleScale));
    commands.SetGlobal("SpotlightForwardAngleOffset", Packed(data.m_lightForward, data.m_lightAngleOffset));
    commands.SetGlobal("SpotlightColorInvSqrAttRadius", Packed(data.m_lightColor, data.m_lightInvSqrAttRadius));
    commands.SetGlobal("SpotlightNearFade",
                       Vec4{data.m_spotNearFadeStart, data.m_spotNearFadeEnd, data.m_lightRangeInv, 0});
    commands.SetGlobal("ShadowMinimumValue", 1 - light.m_shadowStrength);
    commands.SetGlobal("WorldToShadow", ShadowUtils::ExtractSpotLightData(light).m_worldToShadow);
    commands.SetGlobal("ScatteredLightVolume", Ref<Texture>(&m_gpu->m_scatteredLightVolume));
    SetVolumeShaderData(commands);
    SetBlueNoiseSamplesShaderData(commands);
    Dispatch(commands, compute, ComputeKernel::ScatteredLight, GenerateThreadGroupCount);
  }
  return spotWithShadow;
}

void VolumetricRenderer::GenerateScatteringExtinction(const Shader& compute, int spotWithShadow) {
  using enum ComputeKernel;
  const int lights = int(m_gpu->m_lightDatabase.size());
  ComputeKernel kernel = lights > 0 ? Generate : GenerateNoLights;
  if (lights > spotWithShadow)
    kernel = spotWithShadow > 0 ? GenerateLightsWithoutShadow : GenerateLightsWithoutShadowNoLights;

  CommandBuffer& commands = m_gpu->m_computeCommandBuffer;
  const auto all = [](const auto&) { return true; };
  const auto hasNoShadow = [](const VolumetricLight& light) { return light.EngineLight() && !light.Shadow(); };
  m_gpu->m_lightsWithoutShadowData.Upload(commands, "LightsBuffer", "LightsCount", VolumetricManager::Lights(),
                                          hasNoShadow);
  m_gpu->m_shapesData.Upload(commands, "ShapesBuffer", "ShapesCount", VolumetricManager::Shapes(), all);
  m_gpu->m_areaLightsData.Upload(commands, "AreaLightsBuffer", "AreaLightsCount", VolumetricManager::AreaLights(), all);
  if (kernel != GenerateNoLights)
    commands.SetGlobal("ScatteredLightVolumeRead", Ref<Texture>(&m_gpu->m_scatteredLightVolume));
  commands.SetGlobal("ScatteringExtinctionVolume", Ref<Texture>(&m_gpu->m_scatteringExtinctionVolume));
  commands.SetGlobal("LinearlyTransformedCosinesTable1", m_linearlyTransformedCosinesTable1);
  commands.SetGlobal("LinearlyTransformedCosinesTable2", m_linearlyTransformedCosinesTable2);
  commands.SetGlobal("AtmosphereConfig", Packed(m_airScatteringCoefficient, m_airAbsorptionCoefficient));
  commands.SetGlobal("GlobalAmbientLighting", m_globalAmbientColor * m_globalAmbientIntensity);
  SetVolumeShaderData(commands);
  SetBlueNoiseSamplesShaderData(commands);
  Dispatch(commands, compute, kernel, GenerateThreadGroupCount);
}

/// The parameters of the volume are still set from the previous pass.
void VolumetricRenderer::IntegrateLightScatteringTransmittance(const Shader& compute) {
  CommandBuffer& commands = m_gpu->m_computeCommandBuffer;
  commands.SetGlobal("ScatteringExtinctionVolumeRead", Ref<Texture>(&m_gpu->m_scatteringExtinctionVolume));
  commands.SetGlobal("LightScatteringTransmittanceVolume", m_gpu->m_lightScatteringTransmittanceVolumes.Current());
  commands.SetGlobal("PrevLightScatteringTransmittanceVolume", m_gpu->m_lightScatteringTransmittanceVolumes.Previous());
  commands.SetGlobal("NearDensityFactorInv", 1 / m_nearDensityFactor);
  commands.SetGlobal("PrevCameraPos", Packed(m_prevCameraPos, 0));
  commands.SetGlobal("PrevVolumeRayX", Packed(m_prevVolumeRayX, 0));
  commands.SetGlobal("PrevVolumeRayY", Packed(m_prevVolumeRayY, 0));
  commands.SetGlobal("PrevVolumeRayZ", Packed(m_prevVolumeRayZ, 0));
  commands.SetGlobal("TemporalSmoothingFactor", m_temporalSmoothingFactor);
  commands.SetGlobal("TemporalSmoothingMotionDecreasingFactor", m_temporalSmoothingMotionDecreasingFactor);
  Dispatch(commands, compute, ComputeKernel::Integrate, IntegrateThreadGroupCount);
}

void VolumetricRenderer::RenderVolumetrics() {
  const Renderer& renderer = Renderer::Of(GetWorld());
  const Vec2 pixels = m_cam->PictureSize();
  Material& material = m_gpu->m_renderVolumetricsMaterial;
  material.Set("LightScatteringTransmittanceVolume", m_gpu->m_lightScatteringTransmittanceVolumes.Current());
  material.Set("depths", renderer.GetBuffer(PictureBuffer::Depth));
  material.Set("Screen_TexelSize", Vec4{1 / pixels.x, 1 / pixels.y, pixels.x, pixels.y});
  material.Set("VolumeScatter_TexelSize", Packed(VolumeSizeInv, 0));
  material.Set("CameraFarOverMaxFar", m_cam->m_far / m_volumeFarClip);
  material.Set("NearOverFarClip", m_volumeNearClip / m_volumeFarClip);
  material.Set("NearDensityFactorInv", 1 / m_nearDensityFactor);
  SetDithering(material, pixels);

  CommandBuffer& commands = m_gpu->m_renderCommandBuffer;
  const Ref<Texture> copy = commands.Temporary(int(pixels.x), int(pixels.y), Texture::Format::Rgba16F);
  commands.Copy(renderer.GetBuffer(PictureBuffer::Light), copy);
  commands.Blit(copy, nullptr, material, 0);
}

void VolumetricRenderer::SetDithering(Material& material, Vec2 pixels) {
  const Texture* noise = m_blueNoise2DArray && m_blueNoise2DArray->Width() > 0 ? m_blueNoise2DArray.Get() : nullptr;
  const bool isGrey = noise && IsSingleRedChannelTextureFormat(noise->GetFormat());
  material.SetKeyword("BLUE_NOISE_ARRAY", isGrey);
  material.SetKeyword("BLUE_NOISE_RGB_ARRAY", noise && !isGrey);
  if (!noise) return;
  const Vec2 tiles = pixels * (m_blueNoiseTillingScale / float(noise->Width()));
  const float layers = float(std::max(noise->Height() / noise->Width(), 1));
  material.Set("_BlueNoiseTexArray", m_blueNoise2DArray);
  material.Set("_BlueNoiseParams0",
               Vec4{tiles.x, tiles.y, layers, m_blueNoiseAnimationSpeed * Jitter(m_blueNoiseAnimationSpeedJittering)});
  material.Set("_BlueNoiseParams1", Vec4{m_blueNoiseStrength, 0, 0, 0});
}

// Sample positions

float VolumetricRenderer::GenerateHaltonSample(int index, int base) {
  float sample = 0;
  for (float digit = 1 / float(base); index > 0 && base > 1; index /= base, digit /= float(base))
    sample += digit * float(index % base);
  return sample;
}

std::vector<float> VolumetricRenderer::GenerateHaltonSamples(int count, int base) {
  std::vector<float> samples;
  for (int index = 1; index <= count; ++index) samples.push_back(GenerateHaltonSample(index, base));
  return samples;
}

std::vector<Vec2> VolumetricRenderer::GenerateHaltonSamples2D(int size, int baseX, int baseY) {
  std::vector<Vec2> samples;
  for (int row = 0; row < size; ++row) {
    for (int column = 0; column < size; ++column)
      samples.push_back({GenerateHaltonSample(column, baseX), GenerateHaltonSample(row, baseY)});
  }
  return samples;
}

bool VolumetricRenderer::IsSingleRedChannelTextureFormat(Texture::Format format) {
  return format == Texture::Format::R8 || format == Texture::Format::R32F;
}

}  // namespace Zanter
