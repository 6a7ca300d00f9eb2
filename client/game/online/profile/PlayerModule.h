#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "client/game/online/profile/LocalFileCache.h"
#include "shared/online/ProfileData.h"

namespace Zanter {

/// Holds the player's profile, above all what his skater wears. Screens change it as the player tries things on;
/// ApplyCustomisation makes that last.
class PlayerModule : public OnlineModule {
public:
  using ProfileUpdatedHandler = Event<const ProfileData&>::Listener;
  static constexpr std::string_view ProfileFile = "local/profile.json";

  explicit PlayerModule(OnlineManager& manager);

  const ProfileData& Profile() const { return *m_ProfileCache.Read(); }
  /// A handler hears of each profile that was read from its file.
  void NotifyProfileUpdated(const ProfileUpdatedHandler& handler, bool connect);
  /// The next update reads the file again.
  void FlushCache() { m_ProfileCache.FlushCache(); }

  PlayerPresets GetPresets() const { return Profile().m_Custom.m_Presets; }
  ZanterResult SetPresets(const PlayerPresets& presets);
  PlayerPhysicalAspect GetPhysicalAspect() const { return Profile().m_Custom.m_PhysicalAspect; }
  ZanterResult UpdatePhysicalAspect(const PlayerPhysicalAspect& aspect);
  /// The next update writes the file. Custo_No_Changes when there is nothing to write.
  ZanterResult ApplyCustomisation();

  std::string ToString() const override { return OnlineModule::ToString() + m_ProfileCache.ToString(); }

private:
  void EnterInit() override { m_ProfileCache.Init(); }
  bool UpdateRunning(float deltaTime) override;
  void ExitRunning() override { m_ProfileCache.WriteIfDue(); }

  ZanterResult Change(const PlayerCustom& custom);
  void UpdatedProfile();

  LocalFileCache<ProfileData> m_ProfileCache;
  Event<const ProfileData&> m_ProfileUpdated;
};

}  // namespace Zanter
