#pragma once

namespace Zanter {

/// Base of the UI controllers. Each keeps the menus' state for one topic. The UI manager owns one instance of each
/// class for as long as it lives.
class BaseUIController {
public:
  BaseUIController() = default;
  BaseUIController(const BaseUIController&) = delete;
  virtual ~BaseUIController() = default;

  /// Called once the data managers and the menu flows exist.
  virtual void Initialize() { RegisterEvents(); }
  virtual void OnUpdate() {}
  virtual void OnDestroying() { UnregisterEvents(); }

protected:
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}
};

}  // namespace Zanter
