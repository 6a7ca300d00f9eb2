#pragma once
#include "client/ui/flow/postmatch/UIProgressionWidget.h"
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class ScreenMainMenu : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnOpen() override;
  static void Describe(Schema<ScreenMainMenu>& schema) { schema.Fields<&ScreenMainMenu::m_ProgressionWidget>(); }

private:
  bool BackInternal() override;
  /// Returns whether to open the survey. It opens at most once per run, after a match, for players who have enough
  /// trophy points and haven't declined it permanently.
  bool ShowSurveyPopup();

  static inline bool m_SurveyShownInSession = false;
  Ref<UIProgressionWidget> m_ProgressionWidget;
};

}  // namespace Zanter
