#pragma once
#include "client/game/audio/presets/AudioPreset.h"
#include "engine/canvas/events/EventTrigger.h"

namespace Zanter {

/// What a button or a slider sounds like. Keys and pads sound like the pointer: selecting is hovering.
struct SelectableAudioPreset : Asset {
  SoundEvent m_OnClickSound, m_OnHoverEnterSound, m_OnHoverExitSound, m_OnDragSound;

  static void Describe(Schema<SelectableAudioPreset>& schema);
};

/// A widget with sounds. It is asked at each event, so it may change its preset at any time.
class IZanterSelectable {
public:
  virtual ~IZanterSelectable() = default;
  virtual Ref<SelectableAudioPreset> GetAudioPreset() const = 0;
};

/// Plays the sounds of the widget that owns it, which calls Initialize when it wakes.
class SelectableAudioHandler {
public:
  SelectableAudioHandler() = default;
  SelectableAudioHandler(const SelectableAudioHandler&) = delete;
  ~SelectableAudioHandler() { Teardown(); }

  /// The selectable is a component.
  void Initialize(IZanterSelectable* selectable);
  void Teardown();
  void TryPlaySelectableSound(EventTrigger::Kind kind) const;

private:
  Ref<EventTrigger> m_eventTrigger;
  Ref<IZanterSelectable> m_zanterSelectable;
};

}  // namespace Zanter
