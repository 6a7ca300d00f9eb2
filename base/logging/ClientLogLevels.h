#pragma once
#include "base/json/JsonValue.h"
#include "base/logging/Logs.h"

namespace Zanter {

/// The online parameter group by which log categories are switched on live clients. It maps the exact name of a
/// category to a level (name or number), "off" or "default"; what makes no sense is passed over.
struct ClientLogLevels {
  /// If this changes anything, the levels that were given at launch win again.
  static void Apply(const Quillon::JsonValue& values,
                    std::span<const std::pair<Logs::Cat, Logs::Level>> launchOverrides);
};

}  // namespace Zanter
