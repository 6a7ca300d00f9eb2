#pragma once
#include "base/containers/CursorList.h"
#include "client/root/devtools/menu/DebugMenuData.h"
#include "engine/math/Vec3.h"
#include "engine/object/Component.h"

#include <memory>

namespace Engine {
class Label;
}

namespace Tessaryn::Utilities::Debugging::UI {

/// Displays a debug menu: one category at a time, divided into pages with as many fields as the view has rows.
class UIDebugMenu : public Engine::Component {
public:
  void Init() { Close(); }
  /// Opens the first page of the first category.
  void LoadData(const MenuData& menu, InputFunctions inputs);
  void RequestReload(const MenuData& menu, InputFunctions inputs) { LoadData(menu, std::move(inputs)); }
  void SetQuitCallback(std::function<void()> callback) { _quitCallback = std::move(callback); }
  void Attach(Engine::Node& parent, Engine::Vec3 offset);

  /// Opens the page that was open last, with its first field selected.
  void Open();
  void Close();
  void Quit() const;
  void UpdateUI();

  void GoToNextIndex();
  void GoToPreviousIndex();
  void GoToNextPage();
  void GoToPreviousPage();
  void GoToNextCategory();
  void GoToPreviousCategory();

  size_t FieldCountPerPage() const { return std::max<size_t>(_fieldTexts.size(), 1); }
  /// Returns null if the page has no selectable field.
  const FieldData* GetSelectedField() const;
  bool DoesPageHaveAnySelectableField() const { return !Page().SelectableIds.empty(); }
  static bool IsFieldSelectable(const FieldData& field) {
    return field.Type == FieldType::Execute || field.Type == FieldType::Toggle;
  }

  static void Describe(Engine::Schema<UIDebugMenu>& schema);

private:
  struct PageData {
    std::vector<size_t> SelectableIds;
    std::vector<FieldData> Fields;  // one for each row
  };
  struct CategoryData {
    std::string Name;
    Containers::CircularList<std::shared_ptr<const PageData>> Pages;  // at least one
  };

  std::shared_ptr<const PageData> MakePage(const std::vector<FieldData>& fields, size_t first) const;
  CategoryData& Category() const { return *_categoriesData.GetCurrent(); }
  const PageData& Page() const { return *Category().Pages.GetCurrent(); }
  void HandleInputs();
  void Submit();
  void UpdateCurrentCategory();
  void UpdateCurrentPage();

  Engine::Ref<Engine::Label> _categoryText;
  std::vector<Engine::Ref<Engine::Label>> _fieldTexts;
  Engine::Ref<Engine::Node> _upDownArrowActivator;

  Containers::CircularList<std::shared_ptr<CategoryData>> _categoriesData;
  InputFunctions _inputs;
  bool _isOpen = false;
  size_t _selectedFieldArrayIndex = 0;  // index among the page's selectable fields
  std::function<void()> _quitCallback;
};

}  // namespace Tessaryn::Utilities::Debugging::UI
