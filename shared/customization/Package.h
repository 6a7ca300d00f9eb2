#pragma once
#include "shared/customization/Bundle.h"

#include <string>
#include <vector>

namespace Engine {
class Sprite;
}

namespace Zanter {

/// Several presets that are sold together.
class Package : public Bundle {
public:
  static constexpr std::string_view PackageType = "PK";
  static bool IsPackageType(std::string_view text) { return text == PackageType; }

  Zanter::BundleType BundleType() const override { return BundleType::Package; }

  Ref<Sprite> m_Icon, m_Banner;
  std::vector<std::string> m_Presets;  // file names

  static void Describe(Schema<Package>& schema);
};

}  // namespace Zanter
