#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

/// The types of items that the store sells and that players wear.
enum class BundleType : int32_t { Preset, Part, Package, FanFx, LootBox };

/// An item of clothing or equipment that is loaded only when it is needed.
class Bundle : public Asset {
public:
  virtual Zanter::BundleType BundleType() const = 0;

  bool m_IsValidated = false;  // set by the tools that create bundles
};

}  // namespace Zanter
