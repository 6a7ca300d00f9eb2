#pragma once
#include "engine/math/Random.h"
#include "shared/bots/data/BehaviorDataSelection.h"
#include "shared/pawn/data/PawnDescriptor.h"

#include <span>

namespace Zanter {

class AISettings;
struct ArenaStartConfig;
struct PawnUtils;

/// Chooses what a bot plays and how it behaves. The server casts its bots with it; a client gets one from AIUtilities.
class BotCasting {
public:
  static constexpr int32_t InvalidBehaviorDataID = -1;

  /// The settings may be none: then no role comes first, and no behaviour is official.
  BotCasting(const PawnUtils& tables, const AISettings* settings, Random& random)
      : m_tables(tables), m_settings(settings), m_random(random) {}

  // A behaviour's id is its place among all of them, ordered by name.
  int32_t ResolveBehaviorDataID(const BehaviorData* data) const;
  BehaviorData* ResolveBehaviorData(int32_t id) const;
  /// The first official one that fits, in the order of the settings.
  int32_t SelectBehaviorData(const BehaviorDataSelection::SelectionCriteria& criteria) const;

  /// The class that everybody must play; or else of the first role that the team lacks; or else any official one.
  PawnDescriptor* SelectPawnDescriptor(const ArenaStartConfig& config, uint8_t team) const;
  /// None when the team has all roles that come first.
  PawnDescriptor* GetUnfilledRolePawnDescriptor(uint8_t team, const ArenaStartConfig& config) const;
  /// None when the team has that role already, or no official character plays it.
  PawnDescriptor* GetRandomPawn(TeamRole role, uint8_t team, const ArenaStartConfig& config) const;

  /// Throws for an empty list.
  template <class T> T GetRandomElement(const std::vector<T>& list) const {
    return list.at(size_t(m_random.Int(0, int(list.size()))));
  }

private:
  const PawnUtils& m_tables;
  const AISettings* m_settings;
  Random& m_random;
};

}  // namespace Zanter
