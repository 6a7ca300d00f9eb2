#pragma once
#include "client/game/ui_toolkit/binders/LibraryBindTypes.h"
#include "engine/canvas/widgets/Slider.h"
#include "engine/canvas/widgets/TextInput.h"

namespace Engine {
struct InputEvent;
}

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Reacts to clicks on its element, with as many slots as it has bindings. Beside a Button it follows that, so keys and
/// pads work as well.
class ClickBinder : public BaseBinder, public IPress {
public:
  Ref<Widget> m_selectable;          // no reaction while it can't be used; none: the one beside it, if any
  bool m_clickOnBackButton = false;  // the device's back key, Escape, clicks too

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

/// One way only; ToggleBinder2 also tells of changes.
class ToggleBinder : public BaseBinder {
public:
  void Configure(int index) override;
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {Slot<bool>("Start value")}; }
  std::string_view GetToolTip() const override { return "Set the is on value of a toggle"; }

private:
  Ref<Toggle> m_toggle;
};

/// Shows a text in the input beside it, and hands every change of that to an action.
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

/// The same for the slider beside it. The action gets the nearest whole number.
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
