#pragma once

namespace Tessaryn::Sound {

class SoundEmitter;

/// Dampens an emitter's sounds, over so many milliseconds, while a wall stands between it and the listener. What is low
/// enough to be seen over dampens nothing.
void UpdateObstruction(SoundEmitter& emitter, int ms);

}  // namespace Tessaryn::Sound
