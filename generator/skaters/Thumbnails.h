#pragma once
#include "generator/common/Output.h"
#include "generator/skaters/Wardrobe.h"

#include <map>

namespace Generator {

/// Below `Materials/`.
using Materials = std::map<Stuff, std::string>;
Materials MaterialsOf(const Build& build);
/// For a garment that is worn by itself, with the faces in `worn`.
Materials MaterialsOf(const Build& build, const Garment& garment, const Surface& worn);

/// The wardrobe's pictures, as Sprites/Wardrobe/NAME: one for each file in `content/Cosmetics/Presets`, and one for
/// each build.
void WriteThumbnails(Output& out);

}  // namespace Generator
