#pragma once
#include "client/game/audio/presets/AudioPreset.h"
#include "engine/canvas/events/EventTrigger.h"

namespace Zanter {

/// The sounds of a button or a slider. Selecting it with keys or a gamepad has the same sound as hovering with the
/// pointer.
struct SelectableAudioPreset : Asset {
  SoundEvent m_OnClickSound, m_OnHoverEnterSound, m_OnHoverExitSound, m_OnDragSound;

  static void Describe(Schema<SelectableAudioPreset>& schema);
};

/// A widget with sounds. GetAudioPreset is called for each event, so the preset may change at any time.
class IZanterSelectable {
public:
  virtual ~IZanterSelectable() = default;
  virtual Ref<SelectableAudioPreset> GetAudioPreset() const = 0;
};

/// Plays the sounds of the widget that owns it. The widget calls Initialize when it wakes up.
class SelectableAudioHandler {
public:
  SelectableAudioHandler() = default;
  SelectableAudioHandler(const SelectableAudioHandler&) = delete;
  ~SelectableAudioHandler() { Teardown(); }

  /// `selectable` must also be a component.
  void Initialize(IZanterSelectable* selectable);
  void Teardown();
  void TryPlaySelectableSound(EventTrigger::Kind kind) const;

private:
  Ref<EventTrigger> m_eventTrigger;
  Ref<IZanterSelectable> m_zanterSelectable;
};

}  // namespace Zanter
