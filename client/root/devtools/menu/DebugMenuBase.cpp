#include "client/root/devtools/menu/DebugMenuBase.h"

#include "client/root/devtools/menu/UIDebugMenu.h"
#include "engine/content/Content.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

#include <algorithm>

namespace Tessaryn::Utilities::Debugging {

DebugMenuBase::DebugMenuBase(Engine::World& world)
    : _debugMenuRef(world.Instantiate(world.Get<Engine::Content>()->Load<UI::UIDebugMenu>(ViewTemplate))) {
  _debugMenuRef->SetQuitCallback([this] { Callback_OnQuitRequested(); });
  _debugMenuRef->Init();
}

DebugMenuBase::~DebugMenuBase() {
  if (_debugMenuRef) DestroyNow(_debugMenuRef->GetNode());
}

void DebugMenuBase::Reload() {
  InputFunctions inputs = GetInputs();
  _currentMenuData = {};
  SetCategory("DEFAULT");
  PopulateMenu();
  std::erase_if(_currentMenuData.Categories, [](const CategoryData& category) { return category.Fields.empty(); });
  if (_currentMenuData.Categories.empty()) SetCategory("");
  _debugMenuRef->LoadData(_currentMenuData, std::move(inputs));
  _isLoaded = true;
}

void DebugMenuBase::Open() {
  if (!_isLoaded) Reload();
  if (!std::exchange(_isOpen, true)) _debugMenuRef->Open();
}

void DebugMenuBase::Close() {
  if (std::exchange(_isOpen, false)) _debugMenuRef->Close();
}

void DebugMenuBase::Update() { _debugMenuRef->UpdateUI(); }
void DebugMenuBase::Attach(Engine::Node& parent, Engine::Vec3 offset) { _debugMenuRef->Attach(parent, offset); }

void DebugMenuBase::SetCategory(std::string_view name) {
  std::vector<CategoryData>& categories = _currentMenuData.Categories;
  std::string capitals(name);
  for (char& c : capitals) c = char(std::toupper(uint8_t(c)));
  _currentCategory = size_t(std::ranges::find(categories, capitals, &CategoryData::Name) - categories.begin());
  if (_currentCategory == categories.size()) categories.push_back({capitals});
}

void DebugMenuBase::AddExecuteCommand(std::string name, std::function<void()> callback, bool shouldQuitAfter,
                                      bool shouldRefreshMenuAfter) {
  Add({FieldType::Execute, std::move(name), std::move(callback), shouldQuitAfter, shouldRefreshMenuAfter});
}

void DebugMenuBase::AddToggleCommand(std::string name, std::function<bool()> currentState,
                                     std::function<void()> updateState) {
  Add({.Type = FieldType::Toggle,
       .Name = std::move(name),
       .Callback = std::move(updateState),
       .CurrentStateDelegate = std::move(currentState)});
}

void DebugMenuBase::AddFormatedTextLine(std::string format, std::vector<LineArgument> arguments) {
  Add({.Type = FieldType::FormattedTextLine, .Name = std::move(format), .Args = std::move(arguments)});
}

}  // namespace Tessaryn::Utilities::Debugging

namespace Zanter {

void DebugMenuLauncher::Describe(Schema<DebugMenuLauncher>& schema) {
  schema.Optional<&DebugMenuLauncher::m_DebugMenuPrefab, &DebugMenuLauncher::m_ActiveDebugMenu>();
}

}  // namespace Zanter
