#include "client/game/input/brain/InputModels.h"

#include "base/logging/Logs.h"
#include "engine/type/Enum.h"
#include "shared/netcode/ticks/ControlInputClass.h"

#include <map>

namespace Zanter {
namespace {

using SwipeArchetype = SwipePadInputModel::InputArchetypes;
using DirectionArchetype = DirectionPadInputModel::InputArchetypes;

/// Converts the name of a point to coordinates: "TopLeft" is (-1, 1).
Vec2 PadPoint(std::string_view name) {
  return {float(name.ends_with("Right") - name.ends_with("Left")),
          float(name.starts_with("Top") - name.starts_with("Bot"))};
}

const auto& SwipePadInputs() {
  static const auto models = [] {
    std::map<SwipeArchetype, SwipePadInputModel> all;
    for (const auto& [value, name] : EnumNamesOf<SwipeArchetype>()) {
      const size_t cut = name.find('_');
      all.try_emplace(SwipeArchetype(value), PadPoint(name.substr(0, cut)), PadPoint(name.substr(cut + 1)));
    }
    return all;
  }();
  return models;
}

const auto& DirectionalInputs() {
  static const std::map<DirectionArchetype, DirectionPadInputModel> models = {
      {DirectionArchetype::FullLeft, DirectionPadInputModel({-1, 0})},
      {DirectionArchetype::FullForward, DirectionPadInputModel({0, 1})},
      {DirectionArchetype::FullRight, DirectionPadInputModel({1, 0})},
      {DirectionArchetype::FullBack, DirectionPadInputModel({0, -1})},
  };
  return models;
}

template <class Archetype, class Model>
const Model* FindModel(const std::map<Archetype, Model>& models, Archetype key) {
  const auto found = models.find(key);
  return found != models.end() ? &found->second : nullptr;
}

template <class Archetype, class Model>
bool HasAllModels(const std::map<Archetype, Model>& models, std::string_view kind) {
  if (std::ssize(models) == std::ranges::distance(EnumNamesOf<Archetype>())) return true;
  Logs::LogError(Logs::Cat::AI, "AIManager - Some {0} fake input archetypes are not defined in the InputModelRegistry",
                 kind);
  return false;
}

}  // namespace

void DirectionPadInputModel::ApplyInputModel(ControlInputClass& command) const { command.m_RawInput = m_DPadInput; }

void SwipePadInputModel::ApplyInputModel(ControlInputClass& command) const {
  command.m_SwipeStartPoint = m_Start;
  command.m_SwipeEndPoint = m_End;
}

const SwipePadInputModel* InputModelRegistry::GetSwipePadInputModel(SwipeArchetype archetype) {
  return FindModel(SwipePadInputs(), archetype);
}

const DirectionPadInputModel* InputModelRegistry::GetDirectionPadInputModel(DirectionArchetype archetype) {
  return FindModel(DirectionalInputs(), archetype);
}

bool InputModelRegistry::Validate() {
  return HasAllModels(DirectionalInputs(), "directional") && HasAllModels(SwipePadInputs(), "swipe pad");
}

}  // namespace Zanter
