#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "client/game/online/profile/LocalFileCache.h"
#include "shared/online/ProfileData.h"

namespace Zanter {

/// Holds the player's profile, mainly the customization of their skater. Screens change the profile while the player
/// tries things on; ApplyCustomisation saves the changes.
class PlayerModule : public OnlineModule {
public:
  using ProfileUpdatedHandler = Event<const ProfileData&>::Listener;
  static constexpr std::string_view ProfileFile = "local/profile.json";

  explicit PlayerModule(OnlineManager& manager);

  const ProfileData& Profile() const { return *m_ProfileCache.Read(); }
  /// Connects or disconnects a handler that is called each time the profile has been read from its file.
  void NotifyProfileUpdated(const ProfileUpdatedHandler& handler, bool connect);
  /// Makes the next update read the file again.
  void FlushCache() { m_ProfileCache.FlushCache(); }

  PlayerPresets GetPresets() const { return Profile().m_Custom.m_Presets; }
  ZanterResult SetPresets(const PlayerPresets& presets);
  PlayerPhysicalAspect GetPhysicalAspect() const { return Profile().m_Custom.m_PhysicalAspect; }
  ZanterResult UpdatePhysicalAspect(const PlayerPhysicalAspect& aspect);
  /// Makes the next update write the file. Returns Custo_No_Changes if there is nothing to write.
  ZanterResult ApplyCustomisation();

  std::string ToString() const override { return OnlineModule::ToString() + m_ProfileCache.ToString(); }

private:
  void EnterInit() override { m_ProfileCache.Init(); }
  bool UpdateRunning(float deltaTime) override;
  void ExitRunning() override { m_ProfileCache.SaveChanges(); }

  ZanterResult Change(const PlayerCustom& custom);
  void UpdatedProfile();

  LocalFileCache<ProfileData> m_ProfileCache;
  Event<const ProfileData&> m_ProfileUpdated;
};

}  // namespace Zanter
