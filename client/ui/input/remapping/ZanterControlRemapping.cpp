#include "client/ui/input/remapping/ZanterControlRemapping.h"

#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"
#include "shared/ui_toolkit/localization/LocalizedText.h"

namespace Zanter {
namespace {

constexpr int32_t PressSomethingLine = 2560;

AxisRange SideOf(const InputBinding& binding) { return binding.m_negative ? AxisRange::Negative : AxisRange::Positive; }

bool IsWholeAxis(const InputBinding& binding) {
  return IsAxis(binding.m_element) && binding.m_range == AxisRange::Full;
}

/// Returns the first binding for that side of the action. If there is none, returns the last one that covers the whole
/// axis.
const InputBinding* BindingToShow(const Input& input, int action, AxisRange side, ControllerKind kind) {
  const InputBinding* wholeAxis = nullptr;
  for (const InputBinding& binding : input.Bindings()) {
    if (binding.m_action != action || KindOf(binding.m_element) != kind) continue;
    if (IsWholeAxis(binding)) {
      wholeAxis = &binding;
    } else if (SideOf(binding) == side) {
      return &binding;
    }
  }
  return wholeAxis;
}

}  // namespace

// Initialization and updates

void ZanterControlRemapping::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true);
  if (!GetWorld().Get<Input>()) return;
  for (const auto kind : {ControllerKind::Keyboard, ControllerKind::Mouse, ControllerKind::Joystick}) {
    Rebinding& mapper = m_mappers.try_emplace(kind, GetInput()).first->second;
    mapper.m_bound.Add(Bind<&ZanterControlRemapping::OnInputMapped>(this));
    mapper.m_stopped.Add(Bind<&ZanterControlRemapping::OnStopped>(this));
  }
  Initialize();
}

void ZanterControlRemapping::OnStart() {
  GetWorld().Get<ZanterInputManager>()->ActiveControllerChanged.Add(
      Bind<&ZanterControlRemapping::OnActiveControllerChanged>(this));
  // A question or an error message above this page gets the next input, not the binding that waits for one.
  ScreenManager::Get()->MainScreenOpened.Add(Bind(this, [this](ScreenType) { StopMappers(); }));
}

void ZanterControlRemapping::WhenDisabled() {
  StopMappers();
  UIBehaviour::WhenDisabled();
}

void ZanterControlRemapping::OnDestroying() {
  if (m_mappers.empty()) return;
  StopMappers();
  m_mappers.clear();
  GetInput().EnableCategory(InputActionIds::UI, true);
  const Ref<ZanterInputManager> manager = GetWorld().Get<ZanterInputManager>();
  if (manager) manager->ActiveControllerChanged.RemoveAllOf(this);
  if (const Ref<ScreenManager> screens = ScreenManager::Get()) screens->MainScreenOpened.RemoveAllOf(this);
}

void ZanterControlRemapping::Initialize() {
  if (m_mappers.empty()) return;  // there are no input devices
  UpdateActiveControllers();
  if (m_elements.empty()) InitializeUI();
  UpdateMappings();
}

void ZanterControlRemapping::UpdateActiveControllers() {
  const bool hasPad = std::ranges::count(GetInput().Controllers(), ControllerKind::Joystick, &Controller::m_kind) > 0;
  const bool usesPad = hasPad && GetWorld().Get<ZanterInputManager>()->IsGamepadActive();
  m_activeController = usesPad ? ControllerKind::Joystick : ControllerKind::Keyboard;
}

void ZanterControlRemapping::OnActiveControllerChanged(ZanterInputManager::ZanterControllerType) {
  const auto before = m_activeController;
  UpdateActiveControllers();
  if (m_activeController != before) StopMappers();  // they would wait for a device that isn't used any more
  UpdateMappings();
  if (!IsActive()) return;
  SetFirstSelectable();
  m_changedDeviceAt = GetInput().Now();
}

// Rows

void ZanterControlRemapping::InitializeUI() {
  const InputMap& map = GetInput().Map();
  for (const InputCategory& category : map.m_categories) {
    if (!category.m_assignable) continue;
    SetName(*GetWorld().Instantiate(m_categoryLabelPrefab, {.m_parent = m_actionGroupTransform}), category.m_name);
    for (const InputAction& action : map.m_actions) {
      if (action.m_category != category.m_id || !action.m_assignable) continue;
      const auto nameOr = [&](const std::string& side, const char* sign) {
        return side.empty() ? action.m_name + sign : side;
      };
      if (action.m_type == InputAction::Type::Button) {
        AddRow(action, AxisRange::Positive, action.m_name);
      } else {
        AddRow(action, AxisRange::Positive, nameOr(action.m_positiveName, " +"));
        AddRow(action, AxisRange::Negative, nameOr(action.m_negativeName, " -"));
      }
    }
  }
}

void ZanterControlRemapping::AddRow(const InputAction& action, AxisRange range, const std::string& name) {
  const Ref<Button> button = GetWorld().Instantiate(m_settingsControlPrefab, {.m_parent = m_actionGroupTransform});
  const auto texts = button->GetNode().FindAll<Label>();
  if (texts.size() != 3) return Destroy(button->GetNode());
  button->GetNode().SetName(name);
  SetName(*texts[0], name);
  button->m_clicked.Add(Bind(this, [this, index = m_elements.size()] { OnRowClicked(index); }));
  m_elements.push_back({&action, range, button, texts[1], texts[2]});
}

void ZanterControlRemapping::SetName(Label& label, const std::string& name) const {
  const auto line = m_nameLines.find(name);
  auto* localized = dynamic_cast<LocalizedUIText*>(&label);
  localized&& line != m_nameLines.end() ? localized->UpdateLocalization(line->second) : label.SetText(name);
}

void ZanterControlRemapping::SetFirstSelectable() {
  const auto first = std::ranges::find_if(m_elements, [](const Element& row) { return !row.button->m_locked; });
  SetSelected(size_t(first - m_elements.begin()));
}

void ZanterControlRemapping::SetSelected(size_t index) {
  if (index < m_elements.size()) GetSelection().Select(&m_elements[index].button->GetNode());
}

void ZanterControlRemapping::ClearUI() {
  for (Element& row : m_elements) {
    row.keyboardMouseText->SetText("");
    row.joystickText->SetText("");
    row.keyboardID = row.mouseID = row.joystickID = 0;
  }
}

void ZanterControlRemapping::UpdateMappings() {
  ClearUI();
  if (!m_activeController) return;
  for (Element& row : m_elements) {
    // The keyboard comes after the mouse. Both share a label, which then shows the keyboard's binding if there is one.
    for (const auto map : {ControllerKind::Mouse, ControllerKind::Keyboard, ControllerKind::Joystick}) {
      SetLabelToMappedElementIdentifier(map, row);
    }
  }
}

void ZanterControlRemapping::SetLabelToMappedElementIdentifier(ControllerKind map, Element& row) {
  const InputBinding* binding = BindingToShow(GetInput(), row.action->m_id, row.actionRange, map);
  if (!binding) return;
  const bool isPad = map == ControllerKind::Joystick;
  (isPad ? row.joystickText : row.keyboardMouseText)->SetText(GetWorld().Get<Device>()->LabelOf(binding->m_element));
  (isPad ? row.joystickID : map == ControllerKind::Mouse ? row.mouseID : row.keyboardID) = binding->m_id;
}

// Listening

void ZanterControlRemapping::OnRowClicked(size_t index) {
  // The press that changed the device has also selected this row, so the player can't have meant it.
  if (GetInput().Now() == m_changedDeviceAt) return;
  const Element& row = m_elements[index];
  if (m_activeController == ControllerKind::Joystick) {
    OnInputFieldClicked(index, ControllerKind::Joystick, row.joystickID);
  } else if (row.keyboardID) {
    OnInputFieldClicked(index, ControllerKind::Keyboard, row.keyboardID);
  } else if (row.mouseID) {
    OnInputFieldClicked(index, ControllerKind::Mouse, row.mouseID);
  }
}

void ZanterControlRemapping::OnInputFieldClicked(size_t index, ControllerKind map, int bindingId) {
  if (index >= m_elements.size()) return;
  StopMappers();
  m_listening = Run(StartListening(index, map, bindingId));
}

Routine ZanterControlRemapping::StartListening(size_t index, ControllerKind map, int bindingId) {
  co_await Seconds(0.1);  // ignores the input that selected the row
  const auto mapper = m_mappers.find(map);
  if (mapper == m_mappers.end()) co_return;
  const Element& row = m_elements[index];
  const bool wantsAxis = map != ControllerKind::Keyboard && row.action->m_type == InputAction::Type::Axis;
  mapper->second.Listen({row.action->m_id, wantsAxis ? AxisRange::Full : row.actionRange, map, bindingId},
                        m_inputTimeout);
  if (!mapper->second.IsListening()) co_return;
  EnableMenus(false);
  const bool isPad = map == ControllerKind::Joystick;
  (isPad ? row.joystickText : row.keyboardMouseText)
      ->SetText(LocalizationDB::LocalizeFormat(PressSomethingLine, isPad ? "Start" : "Esc"));
}

/// Also hides the screen's hints while their keys and buttons have no effect.
void ZanterControlRemapping::EnableMenus(bool enable) {
  GetInput().EnableCategory(InputActionIds::UI, enable);
  const Ref<BaseScreen> screen = GetNode().Find<BaseScreen>(In::Parents);
  if (Node* hints = screen ? screen->GetNode().Child("hints") : nullptr) hints->SetActive(enable);
}

void ZanterControlRemapping::StopMappers() {
  m_listening.Stop();
  for (auto& [kind, mapper] : m_mappers) mapper.Stop();
}

void ZanterControlRemapping::OnInputMapped(const InputBinding& binding) {
  StopMappers();
  UpdateMappings();
  const auto mapped = std::ranges::find_if(m_elements, [&](const Element& row) {
    // A whole axis moves to both sides, so the row that the player has chosen stays selected.
    const bool hasBothSides = row.action->m_type == InputAction::Type::Axis && IsWholeAxis(binding);
    return row.action->m_id == binding.m_action && row.actionRange == SideOf(binding) && !hasBothSides;
  });
  SetSelected(size_t(mapped - m_elements.begin()));
  m_mapped.Raise();
}

void ZanterControlRemapping::OnStopped() {
  GetInput().IgnoreHeld();  // otherwise, a direction that the player has just bound would also move the selection
  EnableMenus(true);
  if (IsActive()) UpdateMappings();  // hides the request to press a key
}

void ZanterControlRemapping::Describe(Schema<ZanterControlRemapping>& schema) {
  using T = ZanterControlRemapping;
  schema.Fields<&T::m_categoryLabelPrefab, &T::m_actionGroupTransform, &T::m_settingsControlPrefab, &T::m_nameLines,
                &T::m_inputTimeout>();
}

}  // namespace Zanter
