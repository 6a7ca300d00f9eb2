#pragma once
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/canvas/widgets/TextInput.h"

namespace Engine {
struct InputEvent;
}

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Calls its bindings when the element is clicked. If there is a Button on the same node, it reacts to that button, so
/// that keyboard and gamepad work as well.
class ClickBinder : public BaseBinder, public IPress {
public:
  // Clicks are ignored while this widget is disabled. If null, the widget on the same node is used, if any.
  Ref<Widget> m_selectable;
  bool m_clickOnBackButton = false;  // also reacts to the device's back key, which is Escape on a keyboard

  void Reset() override;
  bool NeedsModelView() const override { return false; }
  void WhenClicked(const PointerEvent&) override;
  static void Describe(Schema<ClickBinder>&);

protected:
  virtual void React() = 0;
  std::vector<TypeDefinition> Slots(const TypeDefinition& slot) const;
  void WhenEnabled() override;
  void WhenDisabled() override;

private:
  void Click();
  void OnInput(const InputEvent& event);

  Ref<Button> m_button;
};

class ButtonClickBinder : public ClickBinder {
public:
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override {
    return Slots(Slot<LMVoid>("Returns Empty"));
  }
  std::string_view GetToolTip() const override { return "Calls a function on click"; }

protected:
  void React() override { RunActions(); }
};

class ButtonEventBinder : public ClickBinder {
public:
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override {
    return Slots(Slot<LMEventRegister>("Event"));
  }
  std::string_view GetToolTip() const override { return "Invoke an event on button click"; }

protected:
  void React() override;
};

class BoolToInteractable : public TargetBinder<bool, Widget> {
public:
  BoolToInteractable() : TargetBinder("Interactable Active", "Set the isOn value of any selectable") {}
  void Configure(int index) override;
  static void Describe(Schema<BoolToInteractable>& s) { DescribeTarget(s, "selectable"); }
};

class ButtonStyleBinder : public TargetBinder<Colour, Button> {
public:
  ButtonStyleBinder() : TargetBinder("Normal", "Set the color button states on a UI Button") {}
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  static void Describe(Schema<ButtonStyleBinder>& s) { DescribeTarget(s, "button"); }
};

/// Shows a value in a toggle. Unlike ToggleBinder2, it doesn't report changes.
class ToggleBinder : public BaseBinder {
public:
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<bool>("Start value")}; }
  std::string_view GetToolTip() const override { return "Set the is on value of a toggle"; }

private:
  Ref<Toggle> m_toggle;
};

/// Shows a text in the input field on the same node, and passes each change of the text to an action.
class InputBoxBinder : public BaseBinder {
public:
  void Configure(int index) override;
  void Reset() override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  std::string_view GetToolTip() const override;

protected:
  void WhenWoken() override;
  void WhenDestroyed() override;

private:
  void OnValueChanged(const std::string& text);

  Ref<TextInput> m_inputField;
  StringBindType m_dynamicData;
};

/// Shows a value in the slider on the same node, and passes each change to an action, rounded to the nearest integer.
class SliderBinder : public BaseBinder {
public:
  void Configure(int index) override;
  void Reset() override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override;
  std::string_view GetToolTip() const override;

protected:
  void WhenWoken() override;
  void WhenDestroyed() override;

private:
  void OnValueChanged(float value);

  Ref<Slider> m_slider;
  IntBindType m_dynamicData;
};

}  // namespace Velk::Corvale::Orvix
