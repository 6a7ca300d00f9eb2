#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/widgets/ZanterButton.h"

namespace Engine {
class Animator;
class Label;
}  // namespace Engine

namespace Zanter {

/// Lists the ways to play, each with a description. Quick match and ranked match start the same search. The two
/// training buttons do nothing.
class ScreenPlayMenu : public BaseScreen {
public:
  Ref<ZanterButton> ButtonQuickMatch() const { return m_btnQuickMatch; }
  Ref<ZanterButton> ButtonRankedMatch() const { return m_btnRankedMatch; }
  Ref<ZanterButton> ButtonTraining() const { return m_btnTraining; }
  Ref<ZanterButton> ButtonTrainingBots() const { return m_btnTrainingBots; }
  Ref<ZanterButton> ButtonBack() const { return m_btnBack; }
  static void Describe(Schema<ScreenPlayMenu>& schema);

private:
  bool BackInternal() override;
  void RegisterEvents() override;

  void BtnQuickMatch_OnClick() { Search("BtnQuickMatch_OnClick"); }
  void BtnRankedMatch_OnClick() { Search("BtnRankedMatch_OnClick"); }
  void BtnTraining_OnClick() {}
  void BtnTrainingBots_OnClick();
  void BtnBack_OnClick() { Back(); }
  void Search(std::string_view logLine);

  void BtnQuickMatch_OnSelect() { ShowDescription(0, "Play a quick match now!"); }
  void BtnRankedMatch_OnSelect() { ShowDescription(1, "Play in ranked mode."); }
  void BtnTraining_OnSelect() { ShowDescription(2, "Practice alone or with your group."); }
  void BtnTrainingBots_OnSelect() { ShowDescription(3, "Practice in a match against bots."); }
  void ShowDescription(int state, std::string_view text);
  /// Adds both handlers to the button. `onSelect` is also called when the pointer moves over the button.
  template <auto onClick, auto onSelect> void Listen(ZanterButton& button);

  Ref<Animator> m_animator;
  Ref<Label> m_buttonDescription;
  Ref<ZanterButton> m_btnQuickMatch, m_btnRankedMatch, m_btnTraining, m_btnTrainingBots, m_btnBack;
};

}  // namespace Zanter
