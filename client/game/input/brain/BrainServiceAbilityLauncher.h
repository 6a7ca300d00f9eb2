#pragma once
#include "client/game/input/brain/BrainServiceBase.h"
#include "engine/object/Object.h"

namespace Zanter {

class AbilityLaunchTable;

/// Converts the command into ability requests in each tick, exactly as the server will do with the same command. Only
/// brains whose pawn is predicted have this service.
class BrainServiceAbilityLauncher final : public BrainServiceBase {
public:
  BrainServiceID GetServiceID() const override { return BrainServiceID::AbilityLauncher; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::CommandTick; }

private:
  void OnInitialize() override;
  void CommandTick(const BrainServiceContext& context) override;
  // While the service is paused, the skater's abilities are cancelled.
  void OnPause() override { SetShouldCancellAll(true); }
  void OnResume() override { SetShouldCancellAll(false); }
  void SetShouldCancellAll(bool shouldCancel) const;

  Ref<AbilityLaunchTable> m_AbilityLaunchTable;
};

}  // namespace Zanter
