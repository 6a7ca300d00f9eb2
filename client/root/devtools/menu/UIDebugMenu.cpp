#include "client/root/devtools/menu/UIDebugMenu.h"

#include "engine/canvas/text/Label.h"
#include "engine/object/Node.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Utilities::Debugging::UI {

using Engine::Format;

namespace {

bool IsAsked(const std::function<bool()>& input) { return input && input(); }

std::string FormattedLine(const FieldData& field) {
  std::vector<LineArgument::result_type> results;
  for (const LineArgument& argument : field.Args) results.push_back(argument());
  std::vector<Engine::FormatArgument> arguments;
  for (const auto& result : results) std::visit([&](const auto& value) { arguments.emplace_back(value); }, result);
  return Engine::FormatAll(field.Name, arguments);
}

std::string TextOfRow(const FieldData& field) {
  switch (field.Type) {
    case FieldType::Execute:
    case FieldType::TextLine: return field.Name;
    case FieldType::Toggle:
      return Format(
          "{0} [{1}]", field.Name,
          IsAsked(field.CurrentStateDelegate) ? "<color=#36d838>True</color>" : "<color=#db2323>False</color>");
    case FieldType::FormattedTextLine: return FormattedLine(field);
    default: return "";
  }
}

}  // namespace

void UIDebugMenu::Describe(Engine::Schema<UIDebugMenu>& schema) {
  using T = UIDebugMenu;
  schema.Named<&T::_categoryText>("categoryText").Named<&T::_fieldTexts>("fieldTexts");
  schema.Named<&T::_upDownArrowActivator>("upDownArrowActivator");
}

void UIDebugMenu::LoadData(const MenuData& menu, InputFunctions inputs) {
  _inputs = std::move(inputs);
  _categoriesData = {};
  const std::vector<Debugging::CategoryData> blank(1);
  for (const Debugging::CategoryData& declared : menu.Categories.empty() ? blank : menu.Categories) {
    const auto category = std::make_shared<CategoryData>();
    category->Name = declared.Name;
    for (size_t first = 0; first == 0 || first < declared.Fields.size(); first += FieldCountPerPage()) {
      category->Pages.AddBeforeHead(MakePage(declared.Fields, first));
    }
    _categoriesData.AddBeforeHead(category);
  }
  _selectedFieldArrayIndex = 0;
  if (_isOpen) UpdateCurrentCategory();
}

std::shared_ptr<const UIDebugMenu::PageData> UIDebugMenu::MakePage(const std::vector<FieldData>& fields,
                                                                   size_t first) const {
  const auto page = std::make_shared<PageData>();
  for (size_t row = 0; row < FieldCountPerPage(); ++row) {
    page->Fields.push_back(first + row < fields.size() ? fields[first + row] : FieldData());
    if (IsFieldSelectable(page->Fields.back())) page->SelectableIds.push_back(row);
  }
  return page;
}

void UIDebugMenu::Attach(Engine::Node& parent, Engine::Vec3 offset) {
  GetNode().SetParent(parent);
  GetNode().SetLocalPosition(offset);
}

void UIDebugMenu::Open() {
  if (_categoriesData.Count() == 0) LoadData({}, {});
  _isOpen = true;
  _selectedFieldArrayIndex = 0;
  UpdateCurrentCategory();
  GetNode().SetActive(true);
}

void UIDebugMenu::Close() {
  _isOpen = false;
  GetNode().SetActive(false);
}

void UIDebugMenu::Quit() const {
  if (_quitCallback) _quitCallback();
}

// Input

void UIDebugMenu::UpdateUI() {
  if (_isOpen) HandleInputs();
}

void UIDebugMenu::HandleInputs() {
  if (IsAsked(_inputs.InputUp)) {
    GoToPreviousIndex();
  } else if (IsAsked(_inputs.InputDown)) {
    GoToNextIndex();
  }
  if (IsAsked(_inputs.InputCategoryPrev)) {
    GoToPreviousCategory();
  } else if (IsAsked(_inputs.InputCategoryNext)) {
    GoToNextCategory();
  }
  if (IsAsked(_inputs.InputSubmit)) {
    Submit();
  } else if (IsAsked(_inputs.InputCancel)) {
    Quit();
  }
}

void UIDebugMenu::Submit() {
  if (!GetSelectedField()) return;
  const FieldData field = *GetSelectedField();  // a copy, because the callback may reload the menu
  if (field.Callback) field.Callback();
  if (field.ShouldQuitAfter) Quit();
  if (field.ShouldRefreshAfter || field.Type == FieldType::Toggle) UpdateCurrentPage();
}

const FieldData* UIDebugMenu::GetSelectedField() const {
  return DoesPageHaveAnySelectableField() ? &Page().Fields[Page().SelectableIds[_selectedFieldArrayIndex]] : nullptr;
}

void UIDebugMenu::GoToNextIndex() {
  if (++_selectedFieldArrayIndex >= Page().SelectableIds.size()) return GoToNextPage();
  UpdateCurrentPage();
}

void UIDebugMenu::GoToPreviousIndex() {
  if (_selectedFieldArrayIndex == 0) return GoToPreviousPage();
  --_selectedFieldArrayIndex;
  UpdateCurrentPage();
}

void UIDebugMenu::GoToNextPage() {
  Category().Pages.MoveHeadToNext();
  _selectedFieldArrayIndex = 0;
  UpdateCurrentPage();
}

void UIDebugMenu::GoToPreviousPage() {
  Category().Pages.MoveHeadToPrevious();
  _selectedFieldArrayIndex = std::max<size_t>(Page().SelectableIds.size(), 1) - 1;
  UpdateCurrentPage();
}

void UIDebugMenu::GoToNextCategory() {
  _categoriesData.MoveHeadToNext();
  _selectedFieldArrayIndex = 0;
  UpdateCurrentCategory();
}

void UIDebugMenu::GoToPreviousCategory() {
  _categoriesData.MoveHeadToPrevious();
  _selectedFieldArrayIndex = 0;
  UpdateCurrentCategory();
}

// Display

void UIDebugMenu::UpdateCurrentCategory() {
  _categoryText->SetText(Format("<color=brown><b>{0}</b></color>", Category().Name));
  _upDownArrowActivator->SetActive(Category().Pages.Count() > 1);
  UpdateCurrentPage();
}

void UIDebugMenu::UpdateCurrentPage() {
  for (size_t row = 0; row < _fieldTexts.size(); ++row) {
    const FieldData& field = Page().Fields[row];
    const std::string text = TextOfRow(field);
    _fieldTexts[row]->SetText(&field == GetSelectedField() ? Format("<b><color=#5078ba>{0}</color></b>", text) : text);
  }
}

}  // namespace Tessaryn::Utilities::Debugging::UI
