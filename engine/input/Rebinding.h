#pragma once
#include "engine/input/Input.h"

#include <optional>

namespace Engine {

class Preferences;

/// Lets the player change bindings. Changes take effect immediately. Those that differ from the input map can be saved
/// in the preferences.
class Rebinding {
public:
  struct Request {
    int m_action = 0;
    AxisRange m_side = AxisRange::Positive;  // side of the action; Full: both sides, which needs an axis
    ControllerKind m_kind = ControllerKind::Keyboard;
    int m_replaces = 0;  // id of the binding to replace; 0: adds a binding
  };

  explicit Rebinding(Input& input) : m_input(input) {}
  ~Rebinding() { Stop(); }
  Rebinding(const Rebinding&) = delete;
  Rebinding& operator=(const Rebinding&) = delete;

  /// Binds the next suitable key, button or axis that the player uses within this time. If another action of the same
  /// category uses it, that action gets the replaced one in exchange. Any other press cancels, such as a tap or a
  /// button of another device. So do Escape and a gamepad's Start, unless the input map itself uses them for this
  /// binding.
  void Listen(const Request& request, float seconds = 5);
  void Stop();
  bool IsListening() const { return m_isListening; }

  /// Raised when listening has ended, successfully or not.
  Event<> m_stopped;
  /// Raised with the new binding, after m_stopped. A listener can call Listen again for the next binding.
  Event<const InputBinding&> m_bound;

  /// Restores the default bindings of this kind of controller.
  void Reset(ControllerKind kind);
  /// Saves the bindings that the player has changed.
  void Save(Preferences& preferences) const;
  /// Loads the player's changes. If one refers to an action or element that no longer exists, the default binding
  /// stays.
  void Load(const Preferences& preferences);

private:
  struct Found {
    Element m_element;
    AxisRange m_range;
  };
  void HandleInput(const InputEvent& event);
  bool IsDefault(int binding, Element element) const;
  void Cancel();
  void ApplyFound();
  InputBinding Use(const Found& found);
  std::vector<InputBinding> Changes() const;
  void UseChanges(const std::vector<InputBinding>& changes);

  Input& m_input;
  Request m_request;
  bool m_isListening = false;
  double m_until = 0;
  std::optional<Found> m_found;  // applied by ApplyFound, after the event has taken effect
};

}  // namespace Engine
