/*
 * Builds a row for each assignable button and for each side of an assignable axis, and rebinds
 * them through a Rebinding that is made once. A click ends any capture under way, settles the kind
 * of controller and listens; the UI category is off meanwhile, so that the captured press doesn't
 * work the menu as well. OnStopped turns it on again and rereads the labels from the input's
 * bindings. Rows point into the actions of the input map and are found by index, so they may only
 * be appended.
 */
#include "client/input/remapping/ZanterControlRemapping.h"

#include "client/input/data/InputActionIds.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"
#include "client/ui_toolkit/widgets/ZanterButton.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {
constexpr int32_t PressSomethingLine = 2560;

std::string LabelOfSide(const InputAction& action, const std::string& side, std::string_view sign) {
  // With the action "Move", a side named "Right" gives "Move: Right", and a side without a name
  // gives "Move +" or "Move -".
  return side.empty() ? action.m_name + std::string(sign) : action.m_name + ": " + side;
}
}  // namespace

void ZanterControlRemapping::Initialize() {
  // The mapper also marks that the rows exist, so a later call only refreshes their labels.
  if (!m_mapper) {
    m_mapper.emplace(GetInput());
    m_mapper->m_stopped.Add(Bind<&ZanterControlRemapping::OnStopped>(this));
    m_mapper->m_bound.Add(Bind(this, [this](const InputBinding&) { m_mapped.Raise(); }));
    InitializeUI();
  }
  UpdateMappings();
}

void ZanterControlRemapping::WhenDisabled() {
  // What is pressed after the page has closed must not be bound any more.
  if (m_mapper && m_mapper->IsListening()) m_mapper->Stop();
  UIBehaviour::WhenDisabled();
}

void ZanterControlRemapping::InitializeUI() {
  const InputMap& map = GetInput().Map();
  for (const InputCategory& category : map.m_categories) {
    if (!category.m_assignable) continue;
    GetWorld().Instantiate(m_categoryLabelPrefab, {.m_parent = m_actionGroupTransform})->SetText(category.m_name);
    for (const InputAction& action : map.m_actions) {
      // Rows stand in the order of the categories and, within one, in that of the map.
      if (action.m_category != category.m_id || !action.m_assignable) continue;
      if (action.m_type == InputAction::Type::Button) {
        AddRow(action, AxisRange::Positive, action.m_name);
      } else {
        AddRow(action, AxisRange::Positive, LabelOfSide(action, action.m_positiveName, " +"));
        AddRow(action, AxisRange::Negative, LabelOfSide(action, action.m_negativeName, " -"));
      }
    }
  }
}

void ZanterControlRemapping::AddRow(const InputAction& action, AxisRange range, const std::string& label) {
  const Ref<Button> button = GetWorld().Instantiate(m_settingsControlPrefab, {.m_parent = m_actionGroupTransform});
  const auto texts = button->GetNode().FindAll<Label>();
  // The labels are told apart by their order alone, so a prefab with another number of them gives
  // no row.
  if (texts.size() != 3) return Destroy(button->GetNode());
  button->GetNode().SetName(label);
  texts[0]->SetText(label);
  // The size before the push below is the index that this row is about to get.
  button->m_clicked.Add(Bind(this, [this, index = m_elements.size()] { OnInputFieldClicked(index); }));
  m_elements.push_back({&action, range, button, texts[1], texts[2]});
}

void ZanterControlRemapping::SetSelected(size_t index) {
  // Without rows, SetFirstSelectable selects nothing.
  if (index < m_elements.size()) GetSelection().Select(&m_elements[index].button->GetNode());
}

void ZanterControlRemapping::UpdateMappings() {
  for (const Row& row : m_elements) {
    if (!row.keyboardMouseText || !row.joystickText) continue;  // the page is being destroyed
    row.keyboardMouseText->SetText(NameOfBinding(FindKeyOrMouseBinding(row)));
    row.joystickText->SetText(NameOfBinding(FindBinding(row, ControllerKind::Joystick)));
  }
}

const InputBinding* ZanterControlRemapping::FindBinding(const Row& row, ControllerKind kind) const {
  const InputBinding* wholeAxis = nullptr;
  for (const InputBinding& binding : GetInput().Bindings()) {
    if (binding.m_action != row.action->m_id || KindOf(binding.m_element) != kind) continue;
    // An axis bound in full serves both rows of its action, but a binding for one side goes first
    // wherever it stands in the list. With a full stick axis and a button whose m_negative is set,
    // the negative row shows the button and the positive one the stick.
    if (IsAxis(binding.m_element) && binding.m_range == AxisRange::Full) {
      wholeAxis = &binding;
    } else if (binding.m_negative == (row.actionRange == AxisRange::Negative)) {
      return &binding;
    }
  }
  return wholeAxis;
}

const InputBinding* ZanterControlRemapping::FindKeyOrMouseBinding(const Row& row) const {
  const InputBinding* key = FindBinding(row, ControllerKind::Keyboard);
  return key ? key : FindBinding(row, ControllerKind::Mouse);
}

std::string ZanterControlRemapping::NameOfBinding(const InputBinding* binding) const {
  return binding ? GetWorld().Get<Device>()->LabelOf(binding->m_element) : "";
}

void ZanterControlRemapping::OnInputFieldClicked(size_t index) {
  // An earlier capture ends before the prompt is set, because its OnStopped rewrites all labels.
  m_mapper->Stop();
  const Row& row = m_elements[index];
  const Controller* used = GetInput().LastActive();
  const bool isPad = used && used->m_kind == ControllerKind::Joystick;
  const InputBinding* old = isPad ? FindBinding(row, ControllerKind::Joystick) : FindKeyOrMouseBinding(row);
  // Only the old binding tells whether to listen to the keyboard or the mouse. A pad row needs
  // none and passes 0 for the id.
  if (!isPad && !old) return;
  const ControllerKind kind = isPad ? ControllerKind::Joystick : KindOf(old->m_element);
  // Off the keyboard, an axis action asks for a whole axis, whichever of its two rows was clicked.
  // A key can only stand for the row's own side.
  const bool wantsAxis = kind != ControllerKind::Keyboard && row.action->m_type == InputAction::Type::Axis;
  Listen({row.action->m_id, wantsAxis ? AxisRange::Full : row.actionRange, kind, old ? old->m_id : 0});
  (isPad ? row.joystickText : row.keyboardMouseText)->SetText(LocalizationDB::Localize(PressSomethingLine));
}

void ZanterControlRemapping::Listen(const Rebinding::Wish& wish) {
  m_mapper->Listen(wish, m_inputTimeout);  // what is held already, as the key that has chosen the row, doesn't count
  GetInput().EnableCategory(InputActionIds::UI, false);
}

void ZanterControlRemapping::OnStopped() {
  GetInput().EnableCategory(InputActionIds::UI, true);
  UpdateMappings();
}

void ZanterControlRemapping::Describe(Schema<ZanterControlRemapping>& schema) {
  using T = ZanterControlRemapping;
  schema
      .Fields<&T::m_categoryLabelPrefab, &T::m_settingsControlPrefab, &T::m_actionGroupTransform, &T::m_inputTimeout>();
}

}  // namespace Zanter
