#pragma once
#include "engine/content/Asset.h"
#include "engine/object/LayerMask.h"
#include "engine/type/Schema.h"

#include <array>

namespace Engine {

/// The content's `Global/layers`: which name each layer has, and which of them collide.
///
///     { "type": "Layers", "names": ["Default", "Player", "World"], "collide": { "Player": ["World"] } }
class Layers : public Asset {
public:
  static constexpr std::string_view File = "Global/layers";

  /// None when there is no such layer.
  std::optional<int> Find(std::string_view name) const;
  /// What a layer collides with. Both sides agree, whichever of them the file lists.
  LayerMask CollidingWith(int layer) const { return m_masks[size_t(layer & 31)]; }
  static void Describe(Schema<Layers>&);

private:
  void WhenLoaded() override;

  std::vector<std::string> m_names;
  std::map<std::string, std::vector<std::string>> m_collide;
  std::array<LayerMask, 32> m_masks;
};

}  // namespace Engine
