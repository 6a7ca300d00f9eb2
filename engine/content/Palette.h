#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"

#include <map>
#include <optional>

namespace Engine {

/// Colours that content files can use by name: `"tint": "accent"`, or `"accent 40"` for 40 % of its opacity.
class Palette : public Asset {
public:
  static constexpr std::string_view File = "Palette";

  std::optional<Colour> Find(std::string_view text) const;
  static void Describe(Schema<Palette>&);

private:
  std::map<std::string, Colour> m_colours;
};

}  // namespace Engine
