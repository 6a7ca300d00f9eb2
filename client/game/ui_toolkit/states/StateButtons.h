#pragma once
#include "base/binding/EventBinders.h"
#include "client/game/ui_toolkit/states/BaseButtonClick.h"
#include "client/game/ui_toolkit/states/State.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Configuration of a control that pushes a UI state.
struct StatePush {
  Ref<StateConfiguration> m_stateConfig;
  bool m_preloadState = false;  // preloads the state each time the control is enabled

  void PreloadIfAsked(World& world) const;
  void Push() const;
  static void Describe(Schema<StatePush>&);
};

class PushStateButton : public BaseButtonClick, public StatePush {
protected:
  void WhenEnabled() override { PreloadIfAsked(GetWorld()); }
  void OnButtonClick(Vec2) override { Push(); }
};

class PushStateBinder : public Loomark::LMEventBaseBinder, public StatePush {
public:
  void LMEventCallback() override { Push(); }
  std::string_view GetToolTip() const override { return "Push a state on an event\nOption to preload"; }

protected:
  void WhenEnabled() override { PreloadIfAsked(GetWorld()); }
};

/// Returns to the previous state, at most once per frame.
class BackStateButton : public BaseButtonClick {
public:
  bool m_allowPhoneInput = false;  // if true, the back key does the same while the button's state is the current one
  static void Describe(Schema<BackStateButton>&);

protected:
  void WhenWoken() override { m_state = GetNode().Find<State>(In::Parents); }
  void WhenEnabled() override;
  void WhenDisabled() override;
  void OnButtonClick(Vec2) override;

private:
  void OnInput(const InputEvent& event);

  Ref<State> m_state;
  std::optional<uint64_t> m_lastFrameClicked;
};

}  // namespace Velk::Corvale::Orvix
