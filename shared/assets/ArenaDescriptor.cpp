#include "shared/assets/ArenaDescriptor.h"

#include <algorithm>
#include "engine/type/Schema.h"

namespace Zanter {

bool ArenaDescriptor::IncludedInBuild(const ArenasSelection& selection) const {
  const std::pair<bool, bool> uses[] = {
      {m_Benchmark, selection.m_IncludeBenchmarkArenas}, {m_TestGPP, selection.m_IncludeTestGppArenas},
      {m_TestFight, selection.m_IncludeTestFightArenas}, {m_TestLevelDesign, selection.m_IncludeTestLevelDesignArenas},
      {m_TestArt, selection.m_IncludeTestArtArenas},     {m_TestUI, selection.m_IncludeTestUIArenas},
      {m_GameMode, selection.m_IncludeGameModeArenas},   {m_PlaySession, selection.m_IncludePlaySessionArena},
  };
  return std::ranges::none_of(uses, [](auto use) { return use.first; }) ||
         std::ranges::any_of(uses, [](auto use) { return use.first && use.second; });
}

void ArenaDescriptor::Describe(Schema<ArenaDescriptor>& schema) {
  using T = ArenaDescriptor;
  schema.Fields<&T::m_Benchmark, &T::m_TestGPP, &T::m_TestFight, &T::m_TestLevelDesign, &T::m_TestArt, &T::m_TestUI,
                &T::m_GameMode, &T::m_PlaySession>();
}

void SceneReference::Describe(Schema<SceneReference>& schema) {
  schema.Fields<&SceneReference::m_Name, &SceneReference::m_Path, &SceneReference::m_BuildIndex>();
}

}  // namespace Zanter
