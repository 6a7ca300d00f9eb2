#pragma once
#include "client/ui_toolkit/widgets/UIBehaviour.h"
#include "engine/input/Rebinding.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Zanter {

/// Lists the actions with their keys and pad buttons. A click on a row binds what is pressed next on the kind of
/// controller that is in use.
class ZanterControlRemapping : public UIBehaviour {
public:
  /// Builds the rows, once, and shows the present bindings.
  void Initialize();
  void SetFirstSelectable() { SetSelected(0); }
  void SetSelected(size_t index);

  /// The player has changed a binding.
  Event<> m_mapped;

  static void Describe(Schema<ZanterControlRemapping>& schema);

private:
  struct Row {
    const InputAction* action;
    AxisRange actionRange;
    Ref<Button> button;
    Ref<Label> keyboardMouseText, joystickText;
  };

  void WhenDisabled() override;
  void InitializeUI();
  void AddRow(const InputAction& action, AxisRange range, const std::string& label);
  void UpdateMappings();
  /// The one for the row's side, else the last that covers the whole axis.
  const InputBinding* FindBinding(const Row& row, ControllerKind kind) const;
  const InputBinding* FindKeyOrMouseBinding(const Row& row) const;
  std::string NameOfBinding(const InputBinding* binding) const;
  void OnInputFieldClicked(size_t index);
  void Listen(const Rebinding::Wish& wish);
  void OnStopped();

  Ref<Label> m_categoryLabelPrefab;
  Ref<Button> m_settingsControlPrefab;  // with three labels: action, key, pad button
  Ref<Node> m_actionGroupTransform;
  float m_inputTimeout = 5;  // seconds

  std::vector<Row> m_elements;
  std::optional<Rebinding> m_mapper;
};

}  // namespace Zanter
