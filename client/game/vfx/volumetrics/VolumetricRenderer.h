#pragma once
#include "client/game/vfx/volumetrics/BlueNoiseSamples.h"
#include "client/game/vfx/volumetrics/VolumetricSources.h"

#include <memory>
#include <string>

namespace Engine {
class Camera;
}

namespace Zanter {

/// Light shafts and fog for the game's camera, in a froxel volume: a grid over the view frustum. In each frame
///
/// 1. every spot with a shadow adds its light to the cells, right after its shadow map was drawn;
/// 2. the other lights and the density of air and fog are added;
/// 3. each column is integrated from front to back, and blended with the reprojected frame before;
/// 4. every pixel of the picture looks up, at its depth, how much gets through and how much is added.
///
/// This class only records the commands; content/Shaders/Volumetrics.glsl has the formulas. At a quality level without
/// volumetric light it holds nothing on the GPU.
class VolumetricRenderer : public ZanterBehaviourEditor {
public:
  /// In the order of the shader's kernels.
  enum class ComputeKernel {
    Generate,  // all lights are spots with shadows
    GenerateNoLights,
    GenerateLightsWithoutShadow,
    GenerateLightsWithoutShadowNoLights,  // no spot has a shadow
    Integrate,
    ScatteredLight,
  };
  static constexpr std::array<int, 3> VolumeSize{160, 88, 128};

  VolumetricRenderer();
  ~VolumetricRenderer() override;

  /// `cell` goes from 0 to 1 in all three directions.
  Vec3 CalculateVoxelWorldPos(Vec3 cell, float nearOverFarClip, Vec3 cameraPos) const;

  static float GenerateHaltonSample(int index, int base);
  /// For the indices from 1 on.
  static std::vector<float> GenerateHaltonSamples(int count, int base);
  static std::vector<Vec2> GenerateHaltonSamples2D(int size, int baseX, int baseY);
  static bool IsSingleRedChannelTextureFormat(Texture::Format format);

  std::string m_computeVolumetrics = "Volumetrics", m_renderVolumetrics = "VolumetricsComposite";  // shaders
  float m_volumeNearClip = 0.1f, m_volumeFarClip = 120;                                            // metres
  float m_nearDensityFactor = 1;             // above 1, more slices lie near the camera
  float m_airAbsorptionCoefficient = 0.01f;  // for each metre
  Vec3 m_airScatteringCoefficient{0.005f, 0.005f, 0.005f};
  Colour m_globalAmbientColor = Colour::Black;
  float m_globalAmbientIntensity = 0;
  float m_temporalSmoothingFactor = 0.85f, m_temporalSmoothingMotionDecreasingFactor = 10;

  Ref<BlueNoiseSamples> m_blueNoiseSamples;                         // without any, cells are sampled in their middle
  float m_blueNoiseSamplesSpanXY = 0, m_blueNoiseSamplesSpanZ = 1;  // cells
  float m_blueNoiseSamplingRate = 60, m_blueNoiseSamplingRateJittering = 0;
  Ref<Texture> m_blueNoise2DArray;  // dithers the picture: square layers, one above the other
  float m_blueNoiseTillingScale = 1, m_blueNoiseAnimationSpeed = 8, m_blueNoiseAnimationSpeedJittering = 0;
  float m_blueNoiseStrength = 0.4f;
  Ref<Texture> m_linearlyTransformedCosinesTable1, m_linearlyTransformedCosinesTable2;

  static void Describe(Schema<VolumetricRenderer>& schema);

private:
  struct LightEntry;
  struct Resources;

  void WhenLoaded() override;
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, -1, -1, 5000); }  // after the cameras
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

  /// Returns the number of spots with a shadow.
  int GenerateScatteredLight(const Shader& compute);
  void GenerateScatteringExtinction(const Shader& compute, int spotWithShadow);
  void IntegrateLightScatteringTransmittance(const Shader& compute);
  void RenderVolumetrics();
  void SetVolumeShaderData(Commands& commands) const;
  void SetBlueNoiseSamplesShaderData(Commands& commands) const;
  void SetDithering(Material& material, Vec2 pixels);
  /// 1, give or take half of `share`.
  float Jitter(float share) { return 1 + share * (m_random.Float() - 0.5f); }

  Ref<Camera> m_cam;
  std::unique_ptr<Resources> m_gpu;  // while a camera is followed
  float m_time = 0;
  std::array<Vec3, 4> m_frustumRays;  // to the far corners: lower left, lower right, upper right, upper left
  Vec3 m_prevCameraPos, m_prevVolumeRayX, m_prevVolumeRayY, m_prevVolumeRayZ;
  int32_t m_blueNoiseSamplesSeed = 565423473, m_blueNoiseSamplesSeedFrame = 0;
  Random m_random{4324357};
};

}  // namespace Zanter
