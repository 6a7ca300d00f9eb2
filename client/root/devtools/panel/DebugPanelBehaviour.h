#pragma once
#include "engine/log/LogListener.h"
#include "engine/math/Colour.h"
#include "engine/object/Component.h"

namespace Engine {
class Font;
}

namespace Zanter {
using namespace Engine;

/// Component for the debug panel in the world. It stores the panel's settings, creates the overlay, and adds the frame
/// rate and the engine's errors and warnings to the panel. The values are owned by DebugPanel.
class DebugPanelBehaviour : public Component {
public:
  /// Returns the instance in the scene, or creates one.
  static Ref<DebugPanelBehaviour> main(World& world);

  Ref<Font> m_panelFont;  // if null, the default font is used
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
