#pragma once
#include "client/foundation/core/ZanterBehaviour.h"

#include <string>

namespace Zanter {

/// The root of an arena's scene. It tells when the arena is ready.
class Arena : public ZanterBehaviour {
public:
  const std::string& FriendlyName() const { return m_friendlyName; }
  static void Describe(Schema<Arena>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnDestroying() override {}
  void OnStart() override;

  std::string m_friendlyName = "Very cool Arena";
};

}  // namespace Zanter
