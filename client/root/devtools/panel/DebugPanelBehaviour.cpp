#include "client/root/devtools/panel/DebugPanelBehaviour.h"

#include "base/debug/DebugPanel.h"
#include "client/root/devtools/panel/DebugPanelViewport.h"
#include "engine/canvas/text/Font.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <cmath>

namespace Zanter {

void DebugPanelBehaviour::Describe(Schema<DebugPanelBehaviour>& schema) {
  using T = DebugPanelBehaviour;
  schema.Optional<&T::m_panelFont>();
  schema.Fields<&T::m_visible, &T::m_showFPS, &T::m_ignoreDefLogByDefault, &T::m_lockAlphaMultiplier,
                &T::m_fpsUpdateDelay, &T::m_bgColor>();
}

Ref<DebugPanelBehaviour> DebugPanelBehaviour::main(World& world) {
  return mMain ? mMain : world.Create("DebugPanel")->Add<DebugPanelBehaviour>();
}

void DebugPanelBehaviour::WhenWoken() {
  if (mMain) return DestroyNow(*this);
  mMain = this;
  GetNode().KeepAcrossScenes();
  GetNode().SetSiblingIndex(0);
  GetWorld().At(FramePhase::Scenes).Add(Bind(this, [this] { DebugPanel::s_frame = GetWorld().GetTime().Frame(); }));
  DebugPanel::IgnoreDefLog(m_ignoreDefLogByDefault);
  if (m_visible) GetNode().Add<DebugPanelViewport>(*this);
}

/// Log messages go through the inbox, because any thread may log.
void DebugPanelBehaviour::WhenEnabled() {
  AddLogListener(Bind<&DebugPanelBehaviour::HandleLog>(this), GetWorld().GetInbox());
}
void DebugPanelBehaviour::WhenDisabled() { RemoveLogListener(Bind<&DebugPanelBehaviour::HandleLog>(this)); }

void DebugPanelBehaviour::WhenDestroyed() {
  if (mMain != this) return;
  if (DebugPanel::Enabled()) DebugPanel::ToggleLogging();
  DebugPanel::Clear();
}

void DebugPanelBehaviour::HandleLog(const LogEntry& entry) {
  const bool isError = entry.m_kind == LogKind::Error || entry.m_kind == LogKind::Exception;
  if (!DebugPanel::Enabled() || DebugPanel::IsIgnoringDefLog() || !(isError || entry.m_kind == LogKind::Warning))
    return;
  const auto hash = uint32_t(std::hash<std::string>()(entry.m_text) ^ entry.m_stack.Hash());
  DebugPanel::Log(std::to_string(hash), isError ? "Error" : "Warning", entry.m_stack.ToString(), entry.m_text);
}

void DebugPanelBehaviour::EachFrame() {
  if (!DebugPanel::Enabled() || !m_showFPS) return;
  const Time& time = GetWorld().GetTime();
  if (time.RealTotal() <= m_fpsTime + double(m_fpsUpdateDelay) || time.RealDelta() <= 0) return;
  m_fpsTime = time.RealTotal();
  DebugPanel::LogInt("FPS", "System", int32_t(std::lround(1 / time.RealDelta())));
}

}  // namespace Zanter
