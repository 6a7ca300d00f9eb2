#pragma once
#include "client/game/flow/states/Booting.h"
#include "client/game/flow/states/EndingMatch.h"
#include "client/game/flow/states/FileReplay.h"
#include "client/game/flow/states/Idle.h"
#include "client/game/flow/states/Match.h"
#include "client/game/flow/states/PostMatch.h"
#include "client/game/flow/states/StartingMatch.h"
#include "client/game/flow/states/StateError.h"
#include "client/game/flow/states/StateLogin.h"

namespace Zanter {

/// The states of the client flow. They exist as long as the flow.
struct ClientFlow::States {
  Booting m_Booting;
  StateLogin m_StateLogin;
  Idle m_Idle;
  StartingMatch m_StartingMatch;
  Match m_Match;
  EndingMatch m_EndingMatch;
  PostMatch m_PostMatch;
  FileReplay m_FileReplay;
  StateError m_Error;
};

}  // namespace Zanter
