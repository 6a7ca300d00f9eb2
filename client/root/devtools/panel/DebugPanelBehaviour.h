#pragma once
#include "engine/log/LogListener.h"
#include "engine/math/Colour.h"
#include "engine/object/Component.h"

namespace Engine {
class Font;
}

namespace Zanter {
using namespace Engine;

/// The debug panel's place in the world. It has the panel's settings, makes the overlay, and logs the frame rate and
/// the engine's errors and warnings. The values themselves are DebugPanel's, and end with it.
class DebugPanelBehaviour : public Component {
public:
  /// The one in the scene, or else a new one.
  static Ref<DebugPanelBehaviour> main(World& world);

  Ref<Font> m_panelFont;  // none: the usual one
  bool m_visible = true;
  bool m_showFPS = true;
  bool m_ignoreDefLogByDefault = false;
  float m_lockAlphaMultiplier = 0.5f;
  float m_fpsUpdateDelay = 0.2f;  // seconds
  Colour m_bgColor{0, 0.5f, 1, 0.5f};

  static void Describe(Schema<DebugPanelBehaviour>& schema);

private:
  void WhenWoken() override;
  void WhenEnabled() override;
  void EachFrame() override;
  void WhenDisabled() override;
  void WhenDestroyed() override;
  void HandleLog(const LogEntry& entry);

  static inline Ref<DebugPanelBehaviour> mMain;
  double m_fpsTime = 0;
};

}  // namespace Zanter
