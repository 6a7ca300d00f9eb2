#pragma once
#include "shared/netcode/messages/match/ObjectiveMessageData.h"

#include <array>

namespace Zanter {

/// Progress of a workshop of the tutorial. It always contains the maximum number of objectives, including unused ones.
struct WorkshopMessageData final : Message<WorkshopMessageData> {
  static constexpr int m_MaxObjectivesPerWorkshop = 5;

  int32_t m_WorkshopID = -1;
  bool m_IsWorkshopCompleted = false;
  std::array<ObjectiveMessageData, m_MaxObjectivesPerWorkshop> m_ObjectivesData;

  void Initialize(int32_t id) {
    m_WorkshopID = id;
    m_IsWorkshopCompleted = false;
  }
  void SetWorkshopCompleted() { m_IsWorkshopCompleted = true; }
  void CopyTo(WorkshopMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeInt(m_WorkshopID);
    packet.SerializeBool(m_IsWorkshopCompleted);
    for (ObjectiveMessageData& objective : m_ObjectivesData) objective.SerializeInternal(packet);
  }
};

}  // namespace Zanter
