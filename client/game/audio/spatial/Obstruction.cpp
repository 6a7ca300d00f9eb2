#include "client/game/audio/spatial/Obstruction.h"

#include "base/utils/LayerInfo.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/physics/Physics.h"

namespace Tessaryn::Sound {
namespace {

bool IsObstructed(const SoundEmitter& emitter) {
  // Sounds are assumed to come from this many metres above their emitter, because skaters have it at their feet.
  constexpr float Height = 1;
  constexpr float MinDistance = 1;  // metres; closer sounds are never obstructed
  constexpr float Skin = 0.3f;      // metres; a sound on a wall isn't behind that wall
  const Vec3 listener = Zanter::SoundController::ListenerPosition();
  const Vec3 toEmitter = emitter.GetPosition() + Vec3::Up * Height - listener;
  const float distance = toEmitter.Length();
  if (distance < MinDistance + Skin) return false;
  const QueryFilter walls{.m_layers = 1u << Zanter::LayerInfo::WorldLayerID};
  return Physics::Of(emitter.GetWorld()).Raycast({listener, toEmitter / distance}, distance - Skin, walls).has_value();
}

}  // namespace

void UpdateObstruction(SoundEmitter& emitter, int ms) {
  static const SoundRTPC Obstruction{{"RTPC_ObstructionPercentage"}};
  const bool isObstructed = emitter.m_useObstruction && IsObstructed(emitter);
  if (std::exchange(emitter.m_isObstructed, isObstructed) != isObstructed) {
    Obstruction.SetValue(&emitter, isObstructed ? 100 : 0, ms);
  }
}

}  // namespace Tessaryn::Sound
