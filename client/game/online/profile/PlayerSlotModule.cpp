#include "client/game/online/profile/PlayerSlotModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "engine/world/World.h"

namespace Zanter {

PlayerSlotCache::PlayerSlotCache(SlotName slotName, const Files& dataFolder, std::string_view file)
    : LocalFileCache(dataFolder, file, {.m_Path = "/c2s/player"}, [slotName] { return PlayerSlot(slotName); }),
      m_SlotName(slotName) {}

void PlayerSlotCache::OnDataReceived(const ZanterResult& result, const std::string& json) {
  LocalFileCache::OnDataReceived(result, json);
  if (Initialized()) Read()->OnPostLoad(m_SlotName);
}

PlayerSlotModule::PlayerSlotModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_PlayerSlot_Disabled) {
  World& world = Context().m_world;
  for (const std::string_view file : {ProgressionFile, StatsFile, PrefsFile, ResumeGameFile}) {
    m_Slots.emplace_back(SlotName(m_Slots.size()), *world.Get<Files>(), file).SetWaitsForDisk(WaitsForDisk(world));
  }
}

void PlayerSlotModule::EnterInit() {
  for (PlayerSlotCache& cache : m_Slots) cache.Init();
}

bool PlayerSlotModule::UpdateRunning(float deltaTime) {
  for (PlayerSlotCache& cache : m_Slots) cache.Update(deltaTime);
  return true;
}

/// Saves changes of a match that ended in the same frame as the session.
void PlayerSlotModule::ExitRunning() {
  for (PlayerSlotCache& cache : m_Slots) cache.SaveChanges();
}

PlayerSlotCache* PlayerSlotModule::GetCache(SlotName slotName) {
  return size_t(slotName) < m_Slots.size() ? &m_Slots[size_t(slotName)] : nullptr;
}

PlayerSlot* PlayerSlotModule::GetPlayerSlot(SlotName slotName) {
  PlayerSlotCache* cache = GetCache(slotName);
  return cache && cache->Initialized() ? cache->Read() : nullptr;
}

void PlayerSlotModule::SetPlayerSlot(SlotName slotName, const PlayerSlot& slot) {
  PlayerSlotCache* cache = GetCache(slotName);
  if (!cache) return Logs::LogError(Logs::Cat::ONLINE, "SetPlayerSlot - {0} was null", slotName);
  cache->SetRawData(slot);
  cache->m_Overidden = true;
}

void PlayerSlotModule::AttachSlotReadyEvent(SlotName slotName, const Callback<void()>& handler,
                                            bool notifyIfAlreadyReady) {
  PlayerSlotCache* cache = GetCache(slotName);
  if (!cache) return;
  cache->onDataInitialized.Add(handler);
  if (notifyIfAlreadyReady && cache->Initialized()) handler();
}

void PlayerSlotModule::DetachSlotReadyEvent(SlotName slotName, const Callback<void()>& handler) {
  if (PlayerSlotCache* cache = GetCache(slotName)) cache->onDataInitialized.Remove(handler);
}

}  // namespace Zanter
