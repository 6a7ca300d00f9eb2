#pragma once
#include "client/foundation/core/Flags.h"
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
constexpr bool IsFlags(ArenaUses) { return true; }

/// Lies beside an arena's scene.
class ArenaDescriptor : public Asset {
public:
  ArenaUses m_uses = ArenaUses::None;

  /// Arenas for players are in every build.
  bool IncludedInBuild(ArenaUses selection) const { return m_uses == ArenaUses::None || HasAny(m_uses, selection); }
  static void Describe(Schema<ArenaDescriptor>& schema);
};

}  // namespace Zanter
