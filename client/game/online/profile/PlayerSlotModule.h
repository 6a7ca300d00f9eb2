#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "client/game/online/profile/LocalFileCache.h"
#include "client/game/online/profile/PlayerSlot.h"

#include <deque>

namespace Zanter {

/// Mends its record after each load.
class PlayerSlotCache : public LocalFileCache<PlayerSlot> {
public:
  PlayerSlotCache(SlotName slotName, const Files& dataFolder, std::string_view file);
  void OnDataReceived(const ZanterResult& result, const std::string& json) override;

private:
  const SlotName m_SlotName;
};

/// Reads the save slots when the player signs in, and writes each in the frame after it was stored. Everybody shares
/// the one record of a slot, which keeps its place for as long as the program runs: change it there, then save it.
///
///     if (PlayerSlotModule* slots = online.PlayerSlotModule()) {
///       slots->Preferences().m_Name = name;
///       slots->Save(SlotName::Preferences);
///     }
class PlayerSlotModule : public OnlineModule {
public:
  static constexpr std::string_view ProgressionFile = "local/ps_prog.json", StatsFile = "local/ps_stats.json",
                                    PrefsFile = "local/ps_prefs.json", ResumeGameFile = "local/ps_resume.json";

  explicit PlayerSlotModule(OnlineManager& manager);

  /// None before the first sign-in.
  PlayerSlot* GetPlayerSlot(SlotName slotName);
  /// Replaces the slot's record by one that has the slot's part, and saves it.
  void SetPlayerSlot(SlotName slotName, const PlayerSlot& slot);

  // A module that runs has all of these.
  PlayerSlot::ProgressionData& Progression() { return Record(SlotName::Progression).m_Progression.value(); }
  PlayerSlot::StatsData& Stats() { return Record(SlotName::Stats).m_Stats.value(); }
  PlayerSlot::PreferencesData& Preferences() { return Record(SlotName::Preferences).m_Preferences.value(); }
  /// After a change in place.
  void Save(SlotName slotName) { SetPlayerSlot(slotName, Record(slotName)); }

  /// A slot gets ready once, when it is first read.
  void AttachSlotReadyEvent(SlotName slotName, const Call<void()>& handler, bool notifyIfAlreadyReady);
  void DetachSlotReadyEvent(SlotName slotName, const Call<void()>& handler);
  /// None for what is no slot.
  PlayerSlotCache* GetCache(SlotName slotName);

private:
  void EnterInit() override;
  bool UpdateRunning(float deltaTime) override;
  void ExitRunning() override;

  PlayerSlot& Record(SlotName slotName) { return *m_Slots.at(size_t(slotName)).Read(); }

  std::deque<PlayerSlotCache> m_Slots;  // by SlotName
};

}  // namespace Zanter
