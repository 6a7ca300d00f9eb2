#include "engine/canvas/widgets/DropDown.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

void DropDown::WhenWoken() {
  if (m_list) m_list->SetActive(false);
  if (m_item) m_item->SetActive(false);
  ShowChoice();
}

void DropDown::SetOptions(std::vector<std::string> options, std::vector<Ref<Sprite>> pictures) {
  Close();
  m_options = std::move(options);
  m_pictures = std::move(pictures);
  ShowChoice();
}

void DropDown::Choose(int choice) {
  choice = std::clamp(choice, -1, int(m_options.size()) - 1);
  if (choice == m_choice) return;
  m_choice = choice;
  ShowChoice();
  m_changed.Raise(choice);
}

void DropDown::ShowPicture(Node* picture, int option) const {
  const Ref<Image> image = picture ? picture->Find<Image>() : nullptr;
  if (!image) return;
  image->m_sprite = size_t(option) < m_pictures.size() ? m_pictures[size_t(option)] : nullptr;
  picture->SetActive(bool(image->m_sprite));
}

void DropDown::ShowChoice() {
  if (m_optionPicture) ShowPicture(&m_optionPicture->GetNode(), m_choice);
  if (!m_caption) return;
  m_caption->m_tags = false;
  m_caption->SetText(size_t(m_choice) < m_options.size() ? m_options[size_t(m_choice)] : "");
}

void DropDown::Open() {
  if (m_isOpen || !m_list || !m_item || !IsUsable()) return;
  m_isOpen = true;
  m_list->SetActive(true);
  for (int i = 0; i < int(m_options.size()); ++i) {
    const Ref<Node> item = GetWorld().Instantiate(m_item, {.m_parent = m_item->Parent()});
    if (!item) break;
    m_items.push_back(item);
    item->SetActive(true);
    if (const Ref<Label> label = item->Find<Label>(In::Children)) {
      label->m_tags = false;
      label->SetText(m_options[size_t(i)]);
    }
    if (m_optionPicture) ShowPicture(item->Child(m_optionPicture->GetNode().Name()), i);
    const auto choose = [this, i] {
      Close();
      Choose(i);
    };
    if (const Ref<Button> button = item->Find<Button>()) button->m_clicked.Add(Bind(this, choose));
  }
  LinkItems();
  Canvases& canvases = Canvases::Of(GetWorld());
  canvases.Layout();
  if (size_t(m_choice) < m_items.size()) canvases.m_selection.Select(m_items[size_t(m_choice)].Get());
}

void DropDown::LinkItems() {
  std::vector<Ref<Node>> shown;
  std::ranges::copy_if(m_items, std::back_inserter(shown), [](const Ref<Node>& item) { return item->IsActive(); });
  for (size_t i = 0; i < shown.size(); ++i) {
    const Ref<Widget> widget = shown[i]->Find<Widget>();
    if (!widget) continue;
    widget->m_up = shown[i > 0 ? i - 1 : 0];
    widget->m_down = shown[std::min(i + 1, shown.size() - 1)];
    widget->m_left = widget->m_right = shown[i];
  }
}

void DropDown::Close() {
  if (!m_isOpen) return;
  m_isOpen = false;
  Selection& selection = Canvases::Of(GetWorld()).m_selection;
  const bool wasInside = selection.Get() && selection.Get()->IsWithin(*m_list);
  for (const Ref<Node>& item : m_items) Destroy(item);
  m_items.clear();
  if (m_list) m_list->SetActive(false);
  if (wasInside && IsActive()) selection.Select(&GetNode());
}

void DropDown::EachLateFrame() {
  Widget::EachLateFrame();
  if (!m_isOpen) return;
  const Ref<Node> selected = Canvases::Of(GetWorld()).m_selection.Get();
  if (!selected || !selected->IsWithin(GetNode())) Close();
}

void DropDown::Describe(Schema<DropDown>& s) {
  s.Fields<&DropDown::m_options, &DropDown::m_choice, &DropDown::m_caption, &DropDown::m_list, &DropDown::m_item,
           &DropDown::m_changed>();
  s.Optional<&DropDown::m_optionPicture>();
  s.Calls<&DropDown::Choose>();
}

}  // namespace Engine
