#pragma once
#include "engine/input/Input.h"

#include <optional>

namespace Engine {

class Preferences;

/// Lets the player change bindings. The changes hold at once; what differs from the map can be kept in the preferences.
class Rebinding {
public:
  struct Wish {
    int m_action = 0;
    AxisRange m_side = AxisRange::Positive;  // of the action; Full wants an axis for both
    ControllerKind m_kind = ControllerKind::Keyboard;
    int m_replaces = 0;  // the binding that gives way, if there is one
  };

  explicit Rebinding(Input& input) : m_input(input) {}
  ~Rebinding() { Stop(); }
  Rebinding(const Rebinding&) = delete;
  Rebinding& operator=(const Rebinding&) = delete;

  /// Takes the next key, button or axis that fits. If another action of the category has it, that one gets the old one
  /// in exchange. Escape gives up, unless it is the key that the map has for the binding.
  void Listen(const Wish& wish, float seconds = 5);
  void Stop();
  bool IsListening() const { return m_isListening; }

  /// Listening has ended, with or without success.
  Event<> m_stopped;
  /// The new binding. Comes after m_stopped, so a listener may listen for the next one.
  Event<const InputBinding&> m_bound;

  /// Makes the bindings of such controllers what the map says.
  void Reset(ControllerKind kind);
  /// What the player has changed.
  void Save(Preferences& preferences) const;
  /// A saved change that names an action or element of another version is skipped, and the map's binding stays.
  void Load(const Preferences& preferences);

private:
  struct Found {
    Element m_element;
    AxisRange m_range;
  };
  void Hear(const InputEvent& event);
  void EachPass();
  InputBinding Use(const Found& found);
  std::vector<InputBinding> Changes() const;
  void UseChanges(const std::vector<InputBinding>& changes);

  Input& m_input;
  Wish m_wish;
  bool m_isListening = false;
  double m_until = 0;
  std::optional<Found> m_found;  // used once it has taken effect
};

}  // namespace Engine
