#include "shared/netcode/replication/NetworkObjectManager.h"

#include <stdexcept>
#include "base/logging/Logs.h"

namespace Zanter {

void NetworkObjectManager::Add(INetworkedState& state) {
  const Id id = state.m_NetworkId;
  const auto refuse = [&](std::string_view reason, const auto&... arguments) {
    Logs::LogError(Logs::Cat::NETWORKOBJECTS, reason, arguments...);
  };
  if (m_NetworkObjects.contains(id)) {
    return refuse(
        "Failed to add network object which has an ID({0}) that is already registered to the ingredient "
        "manager. Have you registered it twice?",
        id.ToString());
  }
  if (!id.IsValid()) {
    return refuse("Failed to add an item because it has an invalid ID. The object might not have been initialized.");
  }
  if (m_IsCommitted) {
    return refuse("Trying to remove a network object NetworkObjectManager<{0}> after the registry was committed.",
                  ClassName(state));
  }
  m_NetworkObjects.emplace(id, state.CreateStateSerializer());
}

void NetworkObjectManager::Commit() {
  if (m_IsCommitted) {
    return Logs::LogError(Logs::Cat::NETWORKOBJECTS, "Committed Network Objects twice for NetworkObjectManager");
  }
  m_IsCommitted = true;
  for (const auto& [id, serializer] : m_NetworkObjects) {
    if (auto* interpolated = dynamic_cast<IInterpolatedNetworkedStateSerializer*>(serializer.get())) {
      m_InterpolatedStates.push_back(interpolated);
    }
  }
  Logs::LogInfo(Logs::Cat::NETWORKOBJECTS, "Committed {0} objects for NetworkObjectManager", m_NetworkObjects.size());
  Logs::LogAlways(Logs::Cat::NETWORKOBJECTS, "Committed {0} interpolated states to NetworkObjectManager",
                  m_InterpolatedStates.size());
}

std::vector<uint32_t> NetworkObjectManager::Ids() const {
  std::vector<uint32_t> ids;
  for (const auto& [id, serializer] : m_NetworkObjects) ids.push_back(id.GetHashCode());
  return ids;
}

INetworkedStateSerializer& NetworkObjectManager::Item(size_t position) const {
  if (position >= m_NetworkObjects.size()) throw std::out_of_range("there is no network object with that index");
  return *std::next(m_NetworkObjects.begin(), ptrdiff_t(position))->second;
}

void NetworkObjectManager::Shutdown() { *this = {}; }

void NetworkObjectManager::ReadMessageData(ZanterPacketReader& packet, int32_t serverTick) {
  for (const auto& [id, serializer] : m_NetworkObjects) serializer->Serialize(packet, serverTick);
}

void NetworkObjectManager::Interpolate(const GameTime& time) {
  for (IInterpolatedNetworkedStateSerializer* state : m_InterpolatedStates) state->Interpolate(time);
}

}  // namespace Zanter
