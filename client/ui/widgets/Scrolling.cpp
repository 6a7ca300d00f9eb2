#include "client/ui/widgets/Scrolling.h"

#include "base/settings/ParseValue.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"

namespace Zanter {

// ZanterDropdownAutocomplete

void ZanterDropdownAutocomplete::WhenStarted() {
  GetWorld().Get<Input>()->m_raw.Add(Bind<&ZanterDropdownAutocomplete::OnInput>(this));
}

void ZanterDropdownAutocomplete::WhenDestroyed() { GetWorld().Get<Input>()->m_raw.RemoveAllOf(this); }

void ZanterDropdownAutocomplete::OnInput(const InputEvent& event) {
  if (event.m_kind == InputKind::Change && event.m_element == Element::Backspace && event.m_value != 0) Close();
  if (!IsOpen() || event.m_kind != InputKind::Text || event.m_text.empty() || uint8_t(event.m_text[0]) <= ' ') return;
  m_searchingString += event.m_text;
  m_caption->SetText(m_searchingString + "...");
  FilterSubList();
}

void ZanterDropdownAutocomplete::EachFrame() {
  if (IsOpen() || m_searchingString.empty()) return;
  m_searchingString.clear();
  ShowChoice();
}

void ZanterDropdownAutocomplete::FilterSubList() {
  Node* firstMatch = nullptr;
  for (size_t i = 0; i < Items().size(); ++i) {
    const std::string_view beginning = std::string_view(Options()[i]).substr(0, m_searchingString.size());
    if (!EqualsIgnoringCase(beginning, m_searchingString)) {
      HideItem(*Items()[i]);
    } else if (!firstMatch) {
      firstMatch = Items()[i].Get();
    }
  }
  Canvases::Of(GetWorld()).m_selection.Select(firstMatch ? firstMatch : &GetNode());
}

void ZanterDropdownAutocomplete::HideItem(Node& item) { item.SetActive(false); }

// Scroll views

void ScrollRectAutoScroll::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  m_scrollRect = GetNode().Find<ScrollView>();
}

void ScrollRectAutoScroll::ScrollToSelected() {
  if (!m_scrollRect || !GetSelection().Get()) return;
  const auto selectables = m_scrollRect->m_content->GetNode().FindAll<Widget>(In::Children, With::ActiveOnly);
  const auto selected = std::ranges::find(selectables, GetSelection().Get()->Find<Widget>());
  if (selected == selectables.end() || selectables.size() < 2) return;
  m_scrollRect->SetPosition({0, 1 - float(selected - selectables.begin()) / float(selectables.size() - 1)});
}

void ScrollRectAutoScroll::OnUpdate(float) {
  const Ref<Node>& selected = GetSelection().Get();
  if (!selected || !m_contentPanel || !Main::Instance || !GetWorld().Get<ZanterInputManager>()->IsGamepadActive())
    return;
  Rect* item = Rect::Of(*selected);
  if (!item || m_lastSelectedOption == item) return;
  m_lastSelectedOption = item;
  if (m_scrollRect && selected->IsWithin(m_contentPanel->GetNode())) m_scrollRect->Show(*item);
}

void ScrollRectAutoScroll::Describe(Schema<ScrollRectAutoScroll>& schema) {
  schema.Optional<&ScrollRectAutoScroll::m_contentPanel>();
}

void UiScrollableObject::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  m_scrollRect = GetNode().Find<ScrollView>(In::Parents);
}

void UiScrollableObject::WhenScrolled(const PointerEvent& event) {
  if (m_scrollRect) m_scrollRect->WhenScrolled(event);
}

// DropdownOptionData

std::vector<DropdownOption> DropdownOptionData::GetOptions() const {
  std::vector<DropdownOption> options;
  for (const auto& option : EnumNamesOf<DropdownOption>()) {
    if (option.m_value & int64_t(m_dropdownOptions)) options.push_back(DropdownOption(option.m_value));
  }
  return options;
}

void DropdownOptionData::Describe(Schema<DropdownOptionData>& schema) {
  schema.Fields<&DropdownOptionData::m_dropdownOptions>();
}

}  // namespace Zanter
