#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

/// What the store sells and players wear, by the kind of its bundle.
enum class BundleType : int32_t { Preset, Part, Package, FanFx, LootBox };

/// Something of the wardrobe that is loaded when somebody wears it.
class Bundle : public Asset {
public:
  virtual Zanter::BundleType BundleType() const = 0;

  bool m_IsValidated = false;  // by the tools with which it was made
};

}  // namespace Zanter
