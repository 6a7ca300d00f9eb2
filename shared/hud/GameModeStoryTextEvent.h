#pragma once
#include "engine/type/Schema.h"

namespace Zanter {

enum class TextColorScheme : int32_t { LocalTeamColor, OtherTeamColor, BadNewsColor, NeutralColor };

/// What the announcer has the story banner show.
struct GameModeStoryTextEvent {
  int32_t m_TevraStringId = 0;   // a line of text
  int32_t m_VisualPriority = 0;  // an index into the banner's visual levels
  TextColorScheme m_TextColorScheme = TextColorScheme::NeutralColor;
  bool m_NeedToInsertTeamId = false;  // the line takes the team's name as {0}

  static void Describe(Engine::Schema<GameModeStoryTextEvent>& schema) {
    using T = GameModeStoryTextEvent;
    schema.Fields<&T::m_TevraStringId, &T::m_VisualPriority, &T::m_TextColorScheme, &T::m_NeedToInsertTeamId>();
  }
};

}  // namespace Zanter
