#pragma once
#include <cstdint>

namespace Engine {

/// Quality levels that players can choose.
enum class Quality : uint8_t { Low, Medium, High, Ultra };

/// Settings that affect the rendering time. A quality level sets all of them. Each can be changed afterwards, between
/// two frames.
struct RenderSettings {
  int m_shadowSize = 2048;      // size of a shadow map in pixels; 0: no shadows
  int m_shadowCascades = 3;     // number of cascaded maps for the sun's shadow, 1 to 4
  float m_shadowDistance = 60;  // maximum distance of the sun's shadows from the camera, in metres
  bool m_bloom = true, m_motionBlur = true;
  bool m_antialiasing = true;
  bool m_volumetricLight = true, m_outlines = true;  // for effects that the game adds with command buffers
  float m_lodBias = 1;                               // factor of the distances up to which detailed models are shown
  /// Fraction of the screen's width and height; canvases always use the full resolution.
  float m_renderScale = 1;
  bool m_timing = false;  // enables Renderer::Timings, which costs time itself

  static RenderSettings Of(Quality quality);
};

}  // namespace Engine
