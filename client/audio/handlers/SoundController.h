#pragma once
#include "client/startup/config/IGameOptionsTarget.h"
#include "engine/object/Component.h"

#include <array>

namespace Tessaryn::Sound {
class SoundEmitter;
}

namespace Zanter {

/// The root of all sound.
class SoundController : public Engine::Component {
public:
  using Volume = IGameOptionsTarget::Volume;

  void Initialize() {}
  void OnUpdate() {}
  void Shutdown() {}

  /// From 0 to 100, as the player's options say. It is only kept: sounds don't follow it yet.
  void SetVolume(Volume which, float percent) { m_volumes[size_t(which)] = percent; }
  float GetVolume(Volume which) const { return m_volumes[size_t(which)]; }

  /// For what is heard alike everywhere. The arena has one of its own, and what that plays ends with it.
  Engine::Ref<Tessaryn::Sound::SoundEmitter> Current2DEmitter() const;

private:
  std::array<float, size_t(Volume::SFX) + 1> m_volumes{};
};

}  // namespace Zanter
