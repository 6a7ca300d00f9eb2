#pragma once
#include "engine/content/Asset.h"
#include "engine/object/LayerMask.h"
#include "engine/type/Schema.h"

#include <array>

namespace Engine {

/// The content file `Global/layers`: the names of the layers, and which of them collide.
///
///     { "type": "Layers", "names": ["Default", "Player", "World"], "collide": { "Player": ["World"] } }
class Layers : public Asset {
public:
  static constexpr std::string_view File = "Global/layers";

  /// Returns the number of a layer, or nullopt if there is no layer with this name.
  std::optional<int> Find(std::string_view name) const;
  /// Returns the layers that a layer collides with. This is symmetric, even if the file lists only one direction.
  LayerMask CollidingWith(int layer) const { return m_masks[size_t(layer & 31)]; }
  static void Describe(Schema<Layers>&);

private:
  void WhenLoaded() override;

  std::vector<std::string> m_names;
  std::map<std::string, std::vector<std::string>> m_collide;
  std::array<LayerMask, 32> m_masks;
};

}  // namespace Engine
