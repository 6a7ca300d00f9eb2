#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/root/devtools/menu/DebugMenuData.h"
#include "engine/math/Vec3.h"

namespace Tessaryn::Utilities::Debugging {

namespace UI {
class UIDebugMenu;
}

/// Base class of text menus for developers, which are controlled with six inputs. The derived class declares the menu's
/// fields in PopulateMenu. The owner opens the menu and calls Update in each frame.
class DebugMenuBase {
public:
  static constexpr std::string_view ViewTemplate = "Debug/[- Debug Menu -]";

  explicit DebugMenuBase(Engine::World& world);
  DebugMenuBase(const DebugMenuBase&) = delete;
  virtual ~DebugMenuBase();

  /// Reads the inputs and the fields again. The first Open calls this, because a constructor can't call virtual
  /// functions.
  void Reload();
  void Open();
  void Close();
  void Update();
  void Attach(Engine::Node& parent, Engine::Vec3 offset);
  bool IsOpen() const { return _isOpen; }
  bool IsLoaded() const { return _isLoaded; }

  virtual std::string GetBuildVersion() const = 0;

protected:
  virtual InputFunctions GetInputs() = 0;
  virtual void PopulateMenu() = 0;

  /// Sets the category for all fields that are added from now on. Names are converted to upper case. The initial
  /// category is DEFAULT.
  void SetCategory(std::string_view name);
  void AddExecuteCommand(std::string name, std::function<void()> callback, bool shouldQuitAfter,
                         bool shouldRefreshMenuAfter);
  void AddToggleCommand(std::string name, std::function<bool()> currentState, std::function<void()> updateState);
  void AddTextLine(std::string text) { Add({.Type = FieldType::TextLine, .Name = std::move(text)}); }
  void AddFormatedTextLine(std::string format, std::vector<LineArgument> arguments);
  void AddSpacer() { Add({}); }

private:
  void Add(FieldData field) { _currentMenuData.Categories.at(_currentCategory).Fields.push_back(std::move(field)); }
  void Callback_OnQuitRequested() { Close(); }

  MenuData _currentMenuData;
  size_t _currentCategory = 0;
  Engine::Ref<UI::UIDebugMenu> _debugMenuRef;
  bool _isOpen = false, _isLoaded = false;
};

}  // namespace Tessaryn::Utilities::Debugging

namespace Zanter {

/// Component with which scenes open a debug menu. This build has no debug menu, so the component does nothing.
class DebugMenuLauncher : public ZanterBehaviour {
public:
  static constexpr int DebugMenuPointerCountTrigger = 4;

  void LaunchDebugMenu() {}
  void OnAwake(ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}
  static void Describe(Schema<DebugMenuLauncher>& schema);

private:
  Ref<Node> m_DebugMenuPrefab, m_ActiveDebugMenu;
};

}  // namespace Zanter

namespace DebugMenu {

/// Placeholder for the console of the debug menu. Does nothing in this build.
class DebugMenuConsole : public Zanter::ZanterBehaviour {
public:
  void OnAwake(Zanter::ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}
};

/// Switch and timer for pings to the host, for use in a debug menu. The protocol has no such request, so no ping is
/// sent and RTT stays 0. Matches measure their ping separately.
struct HostPing {
  static void Start() {
    if (!std::exchange(Enabled, true)) m_RequestTimer = -1;
  }
  static void Stop() {
    RTT = 0;
    Enabled = false;
  }
  static void Update(float deltaTime) {
    if (Enabled && m_RequestTimer > 0) m_RequestTimer -= deltaTime;
  }
  static void OnCantPing() { RTT = 0; }

  static inline bool Enabled = false;
  static inline float RTT = 0, m_RequestTimer = 0;  // seconds; the next request is due when the timer reaches 0
};

}  // namespace DebugMenu
