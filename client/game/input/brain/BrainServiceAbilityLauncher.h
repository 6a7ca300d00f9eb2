#pragma once
#include "client/game/input/brain/BrainServiceBase.h"
#include "engine/object/Object.h"

namespace Zanter {

class AbilityLaunchTable;

/// Turns the command into requests for the skater's abilities, in each tick, as the server will do with the same
/// command. Only a brain whose pawn is predicted has it.
class BrainServiceAbilityLauncher final : public BrainServiceBase {
public:
  BrainServiceID GetServiceID() const override { return BrainServiceID::AbilityLauncher; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::CommandTick; }

private:
  void OnInitialize() override;
  void CommandTick(const BrainServiceContext& context) override;
  // While it is paused, the skater's abilities stop.
  void OnPause() override { SetShouldCancellAll(true); }
  void OnResume() override { SetShouldCancellAll(false); }
  void SetShouldCancellAll(bool shouldCancel) const;

  Ref<AbilityLaunchTable> m_AbilityLaunchTable;
};

}  // namespace Zanter
