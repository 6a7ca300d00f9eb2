#pragma once
#include "engine/content/Asset.h"

namespace Zanter {

using namespace Engine;

/// What an arena is for, and which of them a build takes in. An arena that is for nothing special is for players.
enum class ArenaUses : uint8_t {
  None = 0,
  Benchmark = 1,
  TestGPP = 2,
  TestFight = 4,
  TestLevelDesign = 8,
  TestArt = 16,
  TestUI = 32,
  GameMode = 64,
  PlaySession = 128,
};

/// Lies beside an arena's scene.
class ArenaDescriptor : public Asset {
public:
  ArenaUses m_uses = ArenaUses::None;

  /// Arenas for players are in every build.
  bool IncludedInBuild(ArenaUses selection) const {
    return m_uses == ArenaUses::None || (uint8_t(m_uses) & uint8_t(selection));
  }
  static void Describe(Schema<ArenaDescriptor>& schema);
};

}  // namespace Zanter
