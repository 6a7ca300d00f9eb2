#include "client/game/audio/presets/SelectableAudio.h"

#include "base/logging/Logs.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void SelectableAudioPreset::Describe(Schema<SelectableAudioPreset>& schema) {
  using T = SelectableAudioPreset;
  schema.Fields<&T::m_OnClickSound, &T::m_OnHoverEnterSound, &T::m_OnHoverExitSound, &T::m_OnDragSound>();
}

void SelectableAudioHandler::Initialize(IZanterSelectable* selectable) {
  Teardown();
  m_zanterSelectable = selectable;
  const auto* component = dynamic_cast<Component*>(m_zanterSelectable.Get());
  if (!component) {
    return Logs::LogInfo(Logs::Cat::BOLT, "SelectableAudioHandle.Initialize -> invalid IZanterSelectable");
  }
  m_eventTrigger = &EventTrigger::On(component->GetNode());
  m_eventTrigger->m_triggered.Add(Bind<&SelectableAudioHandler::TryPlaySelectableSound>(this));
}

void SelectableAudioHandler::Teardown() {
  if (m_eventTrigger) m_eventTrigger->m_triggered.RemoveAllOf(this);
  m_eventTrigger = {};
  m_zanterSelectable = {};
}

void SelectableAudioHandler::TryPlaySelectableSound(EventTrigger::Kind kind) const {
  const Ref<SelectableAudioPreset> preset = m_zanterSelectable ? m_zanterSelectable->GetAudioPreset() : nullptr;
  if (!preset) return;
  switch (kind) {
    using enum EventTrigger::Kind;
    case PointerEnter:
    case Select: preset->m_OnHoverEnterSound.Play(); break;
    case PointerExit:
    case Deselect: preset->m_OnHoverExitSound.Play(); break;
    case PointerClick:
    case Submit: preset->m_OnClickSound.Play(); break;
    case Drag: preset->m_OnDragSound.Play(); break;
  }
}

}  // namespace Zanter
