#pragma once
#include "base/json/JsonValue.h"
#include "base/logging/Logs.h"

namespace Zanter {

/// The online parameter group that sets the levels of log categories in clients that are already in use. Each key is
/// the exact name of a category. Its value is a level (name or number), "off" or "default". Invalid entries are
/// ignored.
struct ClientLogLevels {
  /// If this changes any level, the levels that were given at launch are applied again, so that they win.
  static void Apply(const Quillon::JsonValue& values,
                    std::span<const std::pair<Logs::Cat, Logs::Level>> launchOverrides);
};

}  // namespace Zanter
