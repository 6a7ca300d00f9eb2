#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

class Node;

/// Bends an arm or leg so that its end reaches a position in world space, or gets as near as possible. `end` is the
/// hand or foot. Its parent is the elbow or knee, whose parent is the shoulder or hip. The limb bends further in its
/// current plane. A straight limb bends about the x axis of the middle joint; `straightBends` is 1 or -1 and selects
/// the direction.
void SolveTwoBoneIk(Node& end, Vec3 target, float straightBends);

}  // namespace Engine
