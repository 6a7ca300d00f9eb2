#pragma once
#include "engine/object/Component.h"

namespace Zanter {

/// Turns the player's graphics options into what the engine draws with.
class GraphicsOptionsManager : public Engine::Component {
public:
  /// A picture lasts so many refreshes of the screen.
  void SetVSync(int refreshes);
  void SetMotionBlur(bool on) { m_motionBlur = on; }
  /// From 0, the lowest.
  void SetQualityLevel(int level) { m_qualityLevel = level; }
  int QualityLevel() const { return m_qualityLevel; }

private:
  bool m_motionBlur = false;
  int m_qualityLevel = 2;
};

}  // namespace Zanter
