#include "client/ui/widgets/Selectors.h"

#include "base/logging/Logs.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

// ZanterComboBox

void ZanterComboBox::WhenStarted() {
  RefreshComboBoxIndicator();
  m_leftSelectorBtn->m_clicked.Add(Bind(this, [this] { Step(-1); }));
  m_rightSelectorBtn->m_clicked.Add(Bind(this, [this] { Step(1); }));
}

void ZanterComboBox::WhenDestroyed() {
  for (const Ref<ZanterButton>& arrow : {m_leftSelectorBtn, m_rightSelectorBtn}) {
    if (arrow) arrow->m_clicked.Clear();
  }
}

bool ZanterComboBox::WhenSteered(Vec2 direction) {
  if (direction.x == 0) return Widget::WhenSteered(direction);
  Step(int(direction.x));
  return true;
}

void ZanterComboBox::Step(int by) {
  if (IsUsable() && (by < 0 ? m_Index > 0 : m_Index < Count() - 1)) SetValue(m_Index + by);
}

void ZanterComboBox::SetValue(int index) {
  m_Index = index;
  onValueChanged.Raise(index);
  m_leftSelectorBtn->m_locked = m_Index <= 0;
  m_rightSelectorBtn->m_locked = m_Index >= Count() - 1;
  if (m_Index < 0 || m_Index >= Count()) return;
  m_selectedTxt->SetText(m_comboBoxOptions[size_t(m_Index)].m_Text);
  if (m_comboBoxOptions.size() == m_comboBoxIndicatorContainer->Children().size()) RefreshShownValue();
}

void ZanterComboBox::RefreshComboBoxIndicator() {
  Node& container = *m_comboBoxIndicatorContainer;
  while (!container.Children().empty()) DestroyNow(*container.Children().back());
  for (int i = 0; Count() <= MaxIndicators && i < Count(); ++i) {
    GetWorld().Instantiate(m_comboBoxIndicatorTemplate, {.m_parent = &container})->GetNode().SetActive(true);
  }
  RefreshShownValue();
}

void ZanterComboBox::RefreshShownValue() {
  int index = 0;
  for (const Ref<Image>& pip : m_comboBoxIndicatorContainer->FindAll<Image>()) {
    const Ref<Sprite> sprite = index++ == m_Index ? m_comboBoxIndicatorSelectedImg : m_comboBoxIndicatorUnselectedImg;
    if (sprite) pip->m_sprite = sprite;
  }
}

void ZanterComboBox::OptionData::Describe(Schema<OptionData>& schema) { schema.Fields<&OptionData::m_Text>(); }

void ZanterComboBox::Describe(Schema<ZanterComboBox>& schema) {
  using T = ZanterComboBox;
  schema.Fields<&T::m_selectedTxt, &T::m_leftSelectorBtn, &T::m_rightSelectorBtn, &T::m_comboBoxIndicatorTemplate,
                &T::m_comboBoxIndicatorContainer, &T::m_comboBoxIndicatorSelectedImg,
                &T::m_comboBoxIndicatorUnselectedImg, &T::m_comboBoxOptions, &T::onValueChanged>();
  schema.Calls<&T::SetValue>();
}

// StringStepper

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

bool StringStepper::WhenSteered(Vec2 direction) {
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
