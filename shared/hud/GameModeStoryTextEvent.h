#pragma once
#include "engine/type/Schema.h"

namespace Zanter {

enum class TextColorScheme : int32_t { LocalTeamColor, OtherTeamColor, BadNewsColor, NeutralColor };

/// A message of the announcer that is shown on the story banner.
struct GameModeStoryTextEvent {
  int32_t m_TevraStringId = 0;   // text id
  int32_t m_VisualPriority = 0;  // index into the banner's visual levels
  TextColorScheme m_TextColorScheme = TextColorScheme::NeutralColor;
  bool m_NeedToInsertTeamId = false;  // the text has a placeholder {0} for the team's name

  static void Describe(Engine::Schema<GameModeStoryTextEvent>& schema) {
    using T = GameModeStoryTextEvent;
    schema.Fields<&T::m_TevraStringId, &T::m_VisualPriority, &T::m_TextColorScheme, &T::m_NeedToInsertTeamId>();
  }
};

}  // namespace Zanter
