#pragma once
#include "engine/data/Picture.h"

namespace Engine {

class Canvases;

/// Draws all canvases into a picture of the screen's size, without any graphics card. For tests and a first look; it
/// also shows what a back end has to do with the quads.
void Paint(Canvases& canvases, Picture& picture);
/// On a background of one dark colour.
Picture PaintAll(Canvases& canvases);

}  // namespace Engine
