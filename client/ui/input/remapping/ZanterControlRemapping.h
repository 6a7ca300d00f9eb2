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

/// Lists all actions with their keys and gamepad buttons. After a click on a row, the next input on the controller in
/// use is bound to that action. The menus take no input until then.
class ZanterControlRemapping : public UIBehaviour {
public:
  /// Creates the rows on the first call, and displays the current bindings.
  void Initialize();
  void SetFirstSelectable();
  void SetSelected(size_t index);
  void UpdateActiveControllers();
  void UpdateMappings();
  void ClearUI();
  /// Waits for an input that replaces the binding with the given id. Adds a new binding if there is none with that id.
  void OnInputFieldClicked(size_t index, ControllerKind map, int bindingId);
  /// Stops waiting for an input.
  void StopMappers();

  /// Raised when the player has changed a binding.
  Event<> m_mapped;

  static void Describe(Schema<ZanterControlRemapping>& schema);

private:
  /// One row: a button action, or one direction of an axis.
  struct Element {
    const InputAction* action;
    AxisRange actionRange;
    Ref<Button> button;
    Ref<Label> keyboardMouseText, joystickText;
    int keyboardID = 0, mouseID = 0, joystickID = 0;  // ids of the displayed bindings, 0 if there is none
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
  void EnableMenus(bool enable);
  void OnInputMapped(const InputBinding& binding);
  void OnStopped();
  void OnActiveControllerChanged(ZanterInputManager::ZanterControllerType type);

  Ref<Label> m_categoryLabelPrefab;
  Ref<Node> m_actionGroupTransform;
  Ref<Button> m_settingsControlPrefab;         // has three labels: action, key, gamepad button
  std::map<std::string, int32_t> m_nameLines;  // localization keys for the names in the input map
  float m_inputTimeout = 5;                    // seconds

  std::map<ControllerKind, Rebinding> m_mappers;     // one each for keyboard, mouse and gamepads
  std::optional<ControllerKind> m_activeController;  // the controller whose bindings the rows change
  double m_changedDeviceAt = -1;                     // in the time of the input devices
  std::vector<Element> m_elements;
  RoutineHandle m_listening;
};

}  // namespace Zanter
