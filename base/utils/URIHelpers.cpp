#include "base/utils/URIHelpers.h"

#include "engine/world/World.h"

namespace Tessaryn::Utilities {

std::string URIHelpers::GetPath(const Ref<const Node>& object) {
  if (!object) return "";
  const Ref<Scene> scene = object->GetWorld() ? object->GetWorld()->SceneOf(*object) : nullptr;
  return (scene ? scene->Name() : "") + ".engine/" + object->Path();
}

}  // namespace Tessaryn::Utilities
