#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/root/devtools/menu/DebugMenuData.h"
#include "engine/math/Vec3.h"

namespace Tessaryn::Utilities::Debugging {

namespace UI {
class UIDebugMenu;
}

/// Base of a menu of texts for developers, worked with six inputs. The derived class declares its fields in
/// PopulateMenu; its owner opens it and calls Update in each frame.
class DebugMenuBase {
public:
  static constexpr std::string_view ViewTemplate = "Debug/[- Debug Menu -]";

  explicit DebugMenuBase(Engine::World& world);
  DebugMenuBase(const DebugMenuBase&) = delete;
  virtual ~DebugMenuBase();

  /// Asks for the inputs and the fields anew. The first Open does so, as a constructor can't.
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

  /// What is added from now on goes there. Names count in capitals; at first it is DEFAULT.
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

/// Where a scene would open a debug menu. This build has none, so it takes no part in the update loop.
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

/// The same for that menu's console.
class DebugMenuConsole : public Zanter::ZanterBehaviour {
public:
  void OnAwake(Zanter::ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}
};

/// The switch and the timer of a ping to the host, for such a menu. The protocol has no request for it, so none is sent
/// and the round trip stays 0. A match measures its own ping.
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
  static inline float RTT = 0, m_RequestTimer = 0;  // seconds; the next request is due at 0 or less
};

}  // namespace DebugMenu
