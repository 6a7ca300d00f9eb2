#pragma once

namespace Zanter {

/// Watches how well the client runs.
class PerformanceMetrics {
public:
  void Initialize() {}
  void Update() {}
  void Shutdown() {}
};

}  // namespace Zanter
