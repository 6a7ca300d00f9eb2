#include "client/ui/widgets/StringStepper.h"

#include "base/logging/Logs.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/type/Schema.h"

namespace Zanter {

void StringStepper::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_PreviousButton->m_clicked.Add(Bind(this, [this] { Step(-1); }));
  m_NextButton->m_clicked.Add(Bind(this, [this] { Step(1); }));
  Refresh(false);
}

void StringStepper::OnDestroying() {
  for (const Ref<Button>& button : {m_PreviousButton, m_NextButton}) {
    if (button) button->m_clicked.RemoveAllOf(this);
  }
}

bool StringStepper::WhenNavigated(Vec2 direction) {
  if (direction.x != 0) (direction.x < 0 ? m_PreviousButton : m_NextButton)->Click();
  return direction.x != 0;
}

void StringStepper::Step(int by) {
  m_SelectedIndex = std::max(std::min(m_SelectedIndex + by, Count() - 1), 0);
  Refresh(true);
}

void StringStepper::Refresh(bool notify) {
  m_NextButton->m_locked = m_SelectedIndex >= Count() - 1;
  m_PreviousButton->m_locked = m_SelectedIndex <= 0;
  if (m_SelectedIndex >= Count()) return;
  const StepperEntry entry = m_Entries[size_t(m_SelectedIndex)];
  m_LocalizedText->UpdateLocalization(entry.m_StringId);
  if (notify) m_OnValueChanged.Raise(entry.m_Value);
}

int32_t StringStepper::Value() const {
  if (m_SelectedIndex < Count()) return m_Entries[size_t(m_SelectedIndex)].m_Value;
  Logs::LogWarning(Logs::Cat::UI, "StringStepper has no values to cycle through for this index {0}", m_SelectedIndex);
  return 0;
}

void StringStepper::SetValue(int32_t value) {
  const auto entry = std::ranges::find(m_Entries, value, &StepperEntry::m_Value);
  if (entry == m_Entries.end()) {
    return Logs::LogWarning(Logs::Cat::UI, "Could not find value of {0} in the stepper, ignoring the set.", value);
  }
  m_SelectedIndex = int(entry - m_Entries.begin());
  Refresh(false);
}

void StringStepper::AddEntry(int32_t stringId, int32_t value) {
  m_Entries.push_back({value, stringId});
  Refresh(true);
}

void StringStepper::ClearEntries() {
  m_Entries.clear();
  m_SelectedIndex = 0;
  Refresh(true);
}

void StringStepper::StepperEntry::Describe(Schema<StepperEntry>& schema) {
  schema.Fields<&StepperEntry::m_Value, &StepperEntry::m_StringId>();
  schema.Annotate<&StepperEntry::m_StringId>(Tessaryn::Localization::TevraIDAttribute());
}

void StringStepper::Describe(Schema<StringStepper>& schema) {
  using T = StringStepper;
  schema.Fields<&T::m_PreviousButton, &T::m_NextButton, &T::m_LocalizedText, &T::m_OnValueChanged, &T::m_Entries>();
}

}  // namespace Zanter
