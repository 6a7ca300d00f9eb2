#pragma once
#include "engine/content/Asset.h"

namespace Zanter {

using namespace Engine;

/// The groups of special arenas that a build includes.
struct ArenasSelection {
  bool m_IncludeBenchmarkArenas = false, m_IncludeTestGppArenas = false, m_IncludeTestFightArenas = false;
  bool m_IncludeTestLevelDesignArenas = false, m_IncludeTestArtArenas = false, m_IncludeTestUIArenas = false;
  bool m_IncludeGameModeArenas = false, m_IncludePlaySessionArena = false;
};

/// Describes the purpose of an arena, in a file next to its scene. An arena without a special purpose is for players.
class ArenaDescriptor : public Asset {
public:
  bool m_Benchmark = false, m_TestGPP = false, m_TestFight = false, m_TestLevelDesign = false;
  bool m_TestArt = false, m_TestUI = false, m_GameMode = false, m_PlaySession = false;

  /// Always true for arenas that are for players.
  bool IncludedInBuild(const ArenasSelection& selection) const;
  static void Describe(Schema<ArenaDescriptor>& schema);
};

/// Reference to a scene in files of the editing tools.
struct SceneReference {
  std::string m_Name, m_Path;
  int32_t m_BuildIndex = -1;

  bool isInBuild() const { return m_BuildIndex >= 0; }
  static void Describe(Schema<SceneReference>& schema);
};

}  // namespace Zanter
