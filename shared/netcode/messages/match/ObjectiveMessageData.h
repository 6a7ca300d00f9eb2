#pragma once
#include "shared/netcode/codec/ZanterMessageData.h"

namespace Zanter {

/// Progress of an objective of the tutorial.
struct ObjectiveMessageData final : Message<ObjectiveMessageData> {
  int32_t m_ObjectiveCount = 0;
  int32_t m_ObjectiveID = -1;
  int32_t m_ObjectiveMaxCount = 5;  // the objective is completed at this count
  bool m_IsCountDirty = false;      // the count has changed since ResetDirtyCountFlag
  bool m_IsCompleted = false;

  void Initialize(int32_t id, int32_t count, int32_t maxCount) {
    m_ObjectiveID = id;
    m_ObjectiveCount = count;
    m_ObjectiveMaxCount = maxCount;
    m_IsCountDirty = m_IsCompleted = false;
  }
  void SetObjectiveCount(int32_t count) {
    m_ObjectiveCount = count;
    m_IsCountDirty = true;
    if (count >= m_ObjectiveMaxCount) m_IsCompleted = true;
  }
  void SetObjectiveCompleted() { SetObjectiveCount(m_ObjectiveMaxCount); }
  void ResetDirtyCountFlag() { m_IsCountDirty = false; }
  void CopyTo(ObjectiveMessageData& destination) const { destination = *this; }

  template <class Packet> void SerializeInternal(Packet& packet) {
    packet.SerializeInt(m_ObjectiveID);
    packet.SerializeInt(m_ObjectiveMaxCount);
    packet.SerializeInt(m_ObjectiveCount);
    packet.SerializeBools(m_IsCountDirty, m_IsCompleted);
  }
};

}  // namespace Zanter
