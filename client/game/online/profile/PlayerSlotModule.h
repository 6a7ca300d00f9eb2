#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "client/game/online/profile/LocalFileCache.h"
#include "client/game/online/profile/PlayerSlot.h"

#include <deque>

namespace Zanter {

/// The cache of one save slot. It corrects missing and invalid values after each load.
class PlayerSlotCache : public LocalFileCache<PlayerSlot> {
public:
  PlayerSlotCache(SlotName slotName, const Files& dataFolder, std::string_view file);
  void OnDataReceived(const ZanterResult& result, const std::string& json) override;

private:
  const SlotName m_SlotName;
};

/// Loads the save slots when the player signs in, and writes a slot in the frame after it was saved. All code shares
/// one record for each slot, whose address stays the same while the program runs. To change a slot, change its record
/// and then save it:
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

  /// Returns null before the first sign-in.
  PlayerSlot* GetPlayerSlot(SlotName slotName);
  /// Replaces the slot's record and saves it. `slot` must contain the part that belongs to the slot.
  void SetPlayerSlot(SlotName slotName, const PlayerSlot& slot);

  // These are always available while the module runs.
  PlayerSlot::ProgressionData& Progression() { return Record(SlotName::Progression).m_Progression.value(); }
  PlayerSlot::StatsData& Stats() { return Record(SlotName::Stats).m_Stats.value(); }
  PlayerSlot::PreferencesData& Preferences() { return Record(SlotName::Preferences).m_Preferences.value(); }
  /// Saves the slot after its record was changed in place.
  void Save(SlotName slotName) { SetPlayerSlot(slotName, Record(slotName)); }

  /// Connects a handler that is called once, when the slot is loaded for the first time. With `notifyIfAlreadyReady`,
  /// it is called immediately if that has already happened.
  void AttachSlotReadyEvent(SlotName slotName, const Callback<void()>& handler, bool notifyIfAlreadyReady);
  void DetachSlotReadyEvent(SlotName slotName, const Callback<void()>& handler);
  /// Returns null if `slotName` is not a valid slot.
  PlayerSlotCache* GetCache(SlotName slotName);

private:
  void EnterInit() override;
  bool UpdateRunning(float deltaTime) override;
  void ExitRunning() override;

  PlayerSlot& Record(SlotName slotName) { return *m_Slots.at(size_t(slotName)).Read(); }

  std::deque<PlayerSlotCache> m_Slots;  // indexed by SlotName
};

}  // namespace Zanter
