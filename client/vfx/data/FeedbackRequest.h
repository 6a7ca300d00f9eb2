#pragma once
#include "client/abilities/data/ColliderPart.h"
#include "client/vfx/data/FeedbackTableIdentifier.h"

namespace Zanter {

class BaseAbility;

/// Which of a pawn's feedback tables are played.
enum class FeedbackRequestType : int32_t { All, SFX, VFX, UI };

/// A pawn is to show something: an ability asks for it on the spot, or the server for as long as its snapshots list it.
class FeedbackRequest {
public:
  enum class Source : int32_t { Unset, Ability, AbilityReplication, Contact };
  static constexpr uint8_t UnsetID = 255;

  Source m_RequestSource = Source::Unset;
  FeedbackTableIdentifier m_FeedbackTableIdentifier = FeedbackTableIdentifier::None;
  ColliderPart m_ColliderPart = ColliderPart::Invalid;  // where it is shown
  FeedbackRequestType m_RequestType = FeedbackRequestType::All;
  const BaseAbility* m_OwnerAbility = nullptr;  // only of a local request
  uint32_t m_InstigatorNetworkId = 0;           // the pawn that has caused it; 0: none
  uint8_t m_UniqueID = UnsetID;                 // among those of the pawn

  void CopyTo(FeedbackRequest& destination) const { destination = *this; }
  void Reset() { *this = {}; }

  template <class Packet> void Serialize(Packet& packet) {
    packet.SerializeEnum(m_RequestSource);
    packet.SerializeEnum(m_FeedbackTableIdentifier);
    packet.SerializeUInt(m_InstigatorNetworkId);
    packet.SerializeEnum(m_ColliderPart);
    packet.SerializeEnum(m_RequestType);
    packet.SerializeByte(m_UniqueID);
  }
};

}  // namespace Zanter
