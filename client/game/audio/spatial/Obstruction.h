#pragma once

namespace Tessaryn::Sound {

class SoundEmitter;

/// Muffles an emitter's sounds while a wall is between it and the listener. The change takes `ms` milliseconds. Walls
/// that are low enough to see over have no effect.
void UpdateObstruction(SoundEmitter& emitter, int ms);

}  // namespace Tessaryn::Sound
