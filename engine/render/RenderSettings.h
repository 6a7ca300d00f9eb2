#pragma once
#include <cstdint>

namespace Engine {

/// The levels that players choose from.
enum class Quality : uint8_t { Low, Medium, High, Ultra };

/// What a picture may cost. A level sets all of it; each part can be changed afterwards, between two frames.
struct RenderSettings {
  int m_shadowSize = 2048;   // of a shadow map, in pixels; 0: no shadows
  int m_shadowSlices = 3;    // maps for the sun's shadow, from near to far: 1 to 4
  float m_shadowReach = 60;  // metres from the camera
  bool m_bloom = true, m_motionBlur = true;
  bool m_smoothEdges = true;
  bool m_volumetricLight = true, m_outlines = true;  // for the effects that a game adds by commands
  float m_detail = 1;                                // stretches the distances up to which detailed models are shown
  float m_scale = 1;      // what a scene's picture has of the screen's width and height; canvases are always sharp
  bool m_timing = false;  // see Renderer::Timings: costs time itself

  static RenderSettings Of(Quality quality);
};

}  // namespace Engine
