#include "client/ui/widgets/ZanterComboBox.h"

#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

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

bool ZanterComboBox::WhenNavigated(Vec2 direction) {
  if (direction.x == 0) return Widget::WhenNavigated(direction);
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

}  // namespace Zanter
