#pragma once

namespace Zanter {

/// Keeps what the menus know of one topic, and lives as long as the UI manager, which owns one of each class.
class BaseUIController {
public:
  BaseUIController() = default;
  BaseUIController(const BaseUIController&) = delete;
  virtual ~BaseUIController() = default;

  /// The data managers and the flows exist by now.
  virtual void Initialize() { RegisterEvents(); }
  virtual void OnUpdate() {}
  virtual void OnDestroying() { UnregisterEvents(); }

protected:
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}
};

}  // namespace Zanter
