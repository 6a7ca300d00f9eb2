#pragma once
#include "engine/math/Vec3.h"

namespace Engine {

class Node;

/// Bends an arm or a leg so that its end comes to a place, or as near as it is long. The end is the hand or foot; its
/// parent is the elbow or knee, and above that are shoulder or hip. A limb keeps the plane in which it is bent. A
/// straight one bends about the x axis of its middle, to the side that the sign tells.
void ReachWith(Node& end, Vec3 place, float straightBends);

}  // namespace Engine
