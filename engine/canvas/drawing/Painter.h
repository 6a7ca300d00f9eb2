#pragma once
#include "engine/data/Picture.h"

namespace Engine {

class Canvases;

/// A software rasterizer: draws all canvases into a picture of the screen's size, without a graphics card. Used by
/// tests and for previews. It is also a reference for how a render back end draws the quads.
void Paint(Canvases& canvases, Picture& picture);
/// Draws all canvases on a plain dark background.
Picture PaintAll(Canvases& canvases);

}  // namespace Engine
