#pragma once
#include "client/game/vfx/volumetrics/BlueNoiseSamples.h"
#include "client/game/vfx/volumetrics/VolumetricSources.h"

#include <memory>
#include <string>

namespace Engine {
class Camera;
}

namespace Zanter {

/// Renders light shafts and fog for the game's camera. It uses a froxel volume, which is a 3D grid over the view
/// frustum. Each frame has these steps:
///
/// 1. Each spot light with a shadow adds its light to the cells, right after its shadow map was rendered.
/// 2. The other lights and the density of air and fog are added.
/// 3. Each column is integrated from front to back, and blended with the reprojected previous frame.
/// 4. For each pixel of the image, the transmittance and the scattered light are looked up at the depth of the pixel.
///
/// This class only records the commands. The formulas are in content/Shaders/Volumetrics.glsl. At quality levels
/// without volumetric light it uses no GPU memory.
class VolumetricRenderer : public ZanterBehaviourEditor {
public:
  /// These are in the order of the shader's kernels.
  enum class ComputeKernel {
    Generate,  // for scenes in which all lights are spot lights with shadows
    GenerateNoLights,
    GenerateLightsWithoutShadow,
    GenerateLightsWithoutShadowNoLights,  // for scenes without spot lights with shadows
    Integrate,
    ScatteredLight,
  };
  static constexpr std::array<int, 3> VolumeSize{160, 88, 128};

  VolumetricRenderer();
  ~VolumetricRenderer() override;

  /// `cell` is a position in the volume, with coordinates from 0 to 1.
  Vec3 CalculateVoxelWorldPos(Vec3 cell, float nearOverFarClip, Vec3 cameraPos) const;

  static float GenerateHaltonSample(int index, int base);
  /// Returns the samples with the indices 1 to `count`.
  static std::vector<float> GenerateHaltonSamples(int count, int base);
  static std::vector<Vec2> GenerateHaltonSamples2D(int size, int baseX, int baseY);
  static bool IsSingleRedChannelTextureFormat(Texture::Format format);

  std::string m_computeVolumetrics = "Volumetrics", m_renderVolumetrics = "VolumetricsComposite";  // shaders
  float m_volumeNearClip = 0.1f, m_volumeFarClip = 120;                                            // metres
  float m_nearDensityFactor = 1;             // values above 1 place more slices near the camera
  float m_airAbsorptionCoefficient = 0.01f;  // per metre
  Vec3 m_airScatteringCoefficient{0.005f, 0.005f, 0.005f};
  Colour m_globalAmbientColor = Colour::Black;
  float m_globalAmbientIntensity = 0;
  // Weight of the previous frame while the camera stands still, and how much movement reduces it
  float m_temporalSmoothingFactor = 0.85f, m_temporalSmoothingMotionDecreasingFactor = 10;

  Ref<BlueNoiseSamples> m_blueNoiseSamples;                         // if null, cells are sampled at their centre
  float m_blueNoiseSamplesSpanXY = 0, m_blueNoiseSamplesSpanZ = 1;  // cells
  float m_blueNoiseSamplingRate = 60, m_blueNoiseSamplingRateJittering = 0;  // changes of the samples per second
  Ref<Texture> m_blueNoise2DArray;  // dithers the image; contains square layers, one above the other
  float m_blueNoiseTillingScale = 1, m_blueNoiseAnimationSpeed = 8, m_blueNoiseAnimationSpeedJittering = 0;
  float m_blueNoiseStrength = 0.4f;
  Ref<Texture> m_linearlyTransformedCosinesTable1, m_linearlyTransformedCosinesTable2;  // not used by the shader

  static void Describe(Schema<VolumetricRenderer>& schema);

private:
  struct LightEntry;
  struct Resources;

  void WhenLoaded() override;
  // Registers for an update after the cameras.
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, -1, -1, 5000); }
  void OnStart() override { m_time = 0; }
  void OnLateUpdate(float deltatime) override;
  void OnDestroying() override { Release(); }
  void WhenDisabled() override;

  void Init();
  void InitCamera();
  void InitBlueNoiseSamples();
  void Release();
  void UpdateCamera();
  void UpdateLights();
  void UpdatePreviousData();

  /// Returns the number of spot lights with shadows.
  int GenerateScatteredLight(const Shader& compute);
  void GenerateScatteringExtinction(const Shader& compute, int spotWithShadow);
  void IntegrateLightScatteringTransmittance(const Shader& compute);
  void RenderVolumetrics();
  void SetVolumeShaderData(CommandBuffer& commands) const;
  void SetBlueNoiseSamplesShaderData(CommandBuffer& commands) const;
  void SetDithering(Material& material, Vec2 pixels);
  /// Returns a random number within `share / 2` of 1.
  float Jitter(float share) { return 1 + share * (m_random.Float() - 0.5f); }

  Ref<Camera> m_cam;
  std::unique_ptr<Resources> m_gpu;  // null while no camera is rendered
  float m_time = 0;
  std::array<Vec3, 4> m_frustumRays;  // directions to the far corners: lower left, lower right, upper right, upper left
  Vec3 m_prevCameraPos, m_prevVolumeRayX, m_prevVolumeRayY, m_prevVolumeRayZ;
  int32_t m_blueNoiseSamplesSeed = 565423473, m_blueNoiseSamplesSeedFrame = 0;
  Random m_random{4324357};
};

}  // namespace Zanter
