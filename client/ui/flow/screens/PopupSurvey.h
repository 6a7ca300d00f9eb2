#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

/// Invites the player to a survey. The controls of its template call these functions.
class PopupSurvey : public BaseScreen {
public:
  void ClosePopup();
  /// Remembers that this player has seen the survey, so that it isn't shown again.
  void SaveSurveySeen();
  static void Describe(Schema<PopupSurvey>& schema);

private:
  bool BackInternal() override;
};

}  // namespace Zanter
