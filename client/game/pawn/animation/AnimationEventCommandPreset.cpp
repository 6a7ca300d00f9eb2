#include "client/game/pawn/animation/AnimationEventCommandPreset.h"

#include "base/logging/Logs.h"
#include "engine/type/Schema.h"
#include "shared/pawn/core/PawnProto.h"

#include <algorithm>
#include <span>

namespace Zanter {

void SceneObjectCommand::Show(bool isShown) const {
  if (m_Object && m_Action == SceneObjectAction::Hide) m_Object->SetActive(isShown);
}

void EventCommandPreset::AddCommand(const SceneObjectCommand& command) {
  if (m_Count < m_Commands.size()) m_Commands[m_Count++] = command;
}

void EventCommandPreset::DoActions() {
  for (size_t i = 0; i < m_Count; ++i) m_Commands[i].DoAction();
}

void EventCommandPreset::UndoActions() {
  for (size_t i = m_Count; i-- > 0;) m_Commands[i].UndoAction();
  if (m_Owner) m_Owner->ReturnCommandPreset(*this);
}

EventCommandPreset* AnimationEventCommandPreset::GetCommandPreset(const PawnProto* pawn) {
  const auto set = std::ranges::find(m_CommandPresets, nullptr, &EventCommandPreset::m_Owner);
  if (set == m_CommandPresets.end()) {
    Logs::LogError(Logs::Cat::FEEDBACK, "Can not run command event preset, need to increase pool");
    return nullptr;
  }
  set->m_Owner = this;
  const size_t count = std::min(m_Commands.size(), EventCommandPreset::MaxCommandPresetCount);
  if (count < m_Commands.size()) {
    Logs::LogError(Logs::Cat::FEEDBACK, "Too many commands in  CommandEventPreset {0}", Path());
  }
  for (const auto& [target, action, parameter] : std::span(m_Commands).first(count)) {
    if (action != CommandPresetAction::HideItem || !pawn || !target.IsAMatch(*pawn)) continue;
    const bool isRight = parameter == CommandPresetParameter::RightItem;
    set->AddCommand({isRight ? pawn->ProtoBB().CurrentVisual().m_RightHandItem : nullptr,
                     SceneObjectCommand::SceneObjectAction::Hide});
  }
  return &*set;
}

void CommandPresetData::Describe(Schema<CommandPresetData>& schema) {
  using T = CommandPresetData;
  schema.Fields<&T::m_CommandPresetTarget, &T::m_CommandPresetAction, &T::m_CommandPresetParameter>();
}

void AnimationEventCommandPreset::Describe(Schema<AnimationEventCommandPreset>& schema) {
  schema.Fields<&AnimationEventCommandPreset::m_Commands>();
}

}  // namespace Zanter
