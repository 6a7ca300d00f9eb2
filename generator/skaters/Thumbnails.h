#pragma once
#include "generator/common/Output.h"
#include "generator/skaters/Wardrobe.h"

#include <map>

namespace Generator {

/// Materials by the slot that they are used for, as paths below `Materials/`.
using Materials = std::map<MaterialSlot, std::string>;
Materials MaterialsOf(const Build& build);
/// Returns the materials of a garment that is worn without others. `worn` contains its faces.
Materials MaterialsOf(const Build& build, const Garment& garment, const Surface& worn);

/// Draws the pictures of the wardrobe, one for each file in `content/Cosmetics/Presets` and one for each build, and
/// writes them as Sprites/Wardrobe/NAME.
void WriteThumbnails(Output& out);

}  // namespace Generator
