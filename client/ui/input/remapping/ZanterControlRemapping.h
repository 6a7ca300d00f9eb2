#pragma once
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/input/Rebinding.h"
#include "engine/world/Routine.h"

#include <map>

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Zanter {

/// Lists the actions with their keys and pad buttons. A click on a row binds what is pressed next on the kind of
/// controller that is in use; meanwhile the menus take no input.
class ZanterControlRemapping : public UIBehaviour {
public:
  /// Builds the rows, once, and shows the present bindings.
  void Initialize();
  void SetFirstSelectable();
  void SetSelected(size_t index);
  void UpdateActiveControllers();
  void UpdateMappings();
  void ClearUI();
  /// Listens for what is to take the place of that binding; without such a one, for a new one.
  void OnInputFieldClicked(size_t index, ControllerKind map, int bindingId);

  /// The player has changed a binding.
  Event<> m_mapped;

  static void Describe(Schema<ZanterControlRemapping>& schema);

private:
  /// A row: a button action, or one side of an axis.
  struct Element {
    const InputAction* action;
    AxisRange actionRange;
    Ref<Button> button;
    Ref<Label> keyboardMouseText, joystickText;
    int keyboardID = 0, mouseID = 0, joystickID = 0;  // of the bindings that are shown; 0: none
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnStart() override;
  void OnDestroying() override;
  void WhenDisabled() override;

  void InitializeUI();
  void AddRow(const InputAction& action, AxisRange range, const std::string& name);
  void SetName(Label& label, const std::string& name) const;
  void SetLabelToMappedElementIdentifier(ControllerKind map, Element& row);
  void OnRowClicked(size_t index);
  Routine StartListening(size_t index, ControllerKind map, int bindingId);
  void StopMappers();
  void OnInputMapped(const InputBinding& binding);
  void OnStopped();
  void OnActiveControllerChanged(ZanterInputManager::ZanterControllerType type);

  Ref<Label> m_categoryLabelPrefab;
  Ref<Node> m_actionGroupTransform;
  Ref<Button> m_settingsControlPrefab;         // with three labels: action, key, pad button
  std::map<std::string, int32_t> m_nameLines;  // translate the input map's names
  float m_inputTimeout = 5;                    // seconds

  std::map<ControllerKind, Rebinding> m_mappers;     // for keyboard, mouse and pads
  std::optional<ControllerKind> m_activeController;  // whose bindings the rows edit
  std::vector<Element> m_elements;
  Running m_listening;
};

}  // namespace Zanter
