#pragma once
#include "engine/math/Random.h"
#include "shared/bots/data/BehaviorDataSelection.h"
#include "shared/pawn/data/PawnDescriptor.h"

#include <span>

namespace Zanter {

class AISettings;
struct ArenaStartConfig;
struct PawnUtils;

/// Chooses the character and the behaviour of a bot. The server creates one for its bots; on a client, AIUtilities
/// provides one.
class BotCharacterSelector {
public:
  static constexpr int32_t InvalidBehaviorDataID = -1;

  /// `settings` may be null. Then no role has priority, and there are no official behaviours.
  BotCharacterSelector(const PawnUtils& tables, const AISettings* settings, Random& random)
      : m_tables(tables), m_settings(settings), m_random(random) {}

  // The id of a behaviour is its index in the list of all behaviours, sorted by name.
  int32_t ResolveBehaviorDataID(const BehaviorData* data) const;
  BehaviorData* ResolveBehaviorData(int32_t id) const;
  /// Returns the first official behaviour that meets the criteria, in the order of the settings.
  int32_t SelectBehaviorData(const BehaviorDataSelection::SelectionCriteria& criteria) const;

  /// Returns the character of the weapon class that all players must use, if one is set. Otherwise a character for the
  /// first priority role that the team lacks, or else a random official character.
  PawnDescriptor* SelectPawnDescriptor(const ArenaStartConfig& config, uint8_t team) const;
  /// Returns null if all priority roles are filled.
  PawnDescriptor* GetUnfilledRolePawnDescriptor(uint8_t team, const ArenaStartConfig& config) const;
  /// Returns null if the role is already filled, or if no official character has it.
  PawnDescriptor* GetRandomPawn(TeamRole role, uint8_t team, const ArenaStartConfig& config) const;

  /// Throws std::out_of_range if the list is empty.
  template <class T> T GetRandomElement(const std::vector<T>& list) const {
    return list.at(size_t(m_random.Int(0, int(list.size()))));
  }

private:
  const PawnUtils& m_tables;
  const AISettings* m_settings;
  Random& m_random;
};

}  // namespace Zanter
