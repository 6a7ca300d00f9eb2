#include "client/ui/widgets/ZanterDropdownAutocomplete.h"

#include "base/settings/ParseValue.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/text/Label.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/world/World.h"

namespace Zanter {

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
  if (IsOpen()) GetWorld().Get<Device>()->ExpectText();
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
  LinkItems();
  Canvases::Of(GetWorld()).m_selection.Select(firstMatch ? firstMatch : &GetNode());
}

void ZanterDropdownAutocomplete::HideItem(Node& item) { item.SetActive(false); }

}  // namespace Zanter
