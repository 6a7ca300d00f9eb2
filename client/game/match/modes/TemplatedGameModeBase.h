#pragma once
#include "base/logging/Logs.h"
#include "client/game/match/modes/GameModeBase.h"
#include "shared/match/modes/GameModeBlueprintBase.h"

namespace Zanter {

/// Holds the types that differ between game modes: the state that snapshots contain, the blueprint (the arena's entry
/// for the mode, with its rules), and the message that ends a match.
template <class Token, class Blueprint, class MatchEnd = MatchEndMessageData>
class TemplatedGameModeBase : public GameModeBase {
public:
  Token& StateToken() override { return m_StateToken; }

protected:
  /// Overrides must call this first.
  void DoInitialize() override {
    m_GameModeIngredients = dynamic_cast<Blueprint*>(GameModeBlueprint().Get());
    if (m_GameModeIngredients) return Logs::LogInfo(Logs::Cat::GAMEPLAY, "GameMode Blueprint loaded.");
    Logs::LogError(Logs::Cat::GAMEPLAY, "GameMode Blueprint type not found.");
  }
  bool HandleMatchEndedMessageInternal(Bytes bytes, ZanterPacketReader& packet) override {
    if (!m_MessageEndMessageData.Read(bytes, packet)) return false;
    StoreResults(m_MessageEndMessageData);
    return true;
  }

  Token m_StateToken;
  MatchEnd m_MessageEndMessageData;
  Ref<Blueprint> m_GameModeIngredients;  // null if the arena has a blueprint of another type for this mode
};

}  // namespace Zanter
