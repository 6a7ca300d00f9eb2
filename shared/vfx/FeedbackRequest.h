#pragma once
#include "shared/abilities/data/ColliderPart.h"
#include "shared/vfx/FeedbackTableIdentifier.h"

#include <memory>

namespace Zanter {

class BaseAbility;
struct ContactParameters;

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

  /// The instigator is that of a hit reaction, and none for any other ability.
  void Setup(Source source, FeedbackRequestType type, FeedbackTableIdentifier identifier, uint8_t uniqueID,
             const BaseAbility* ownerAbility);
  /// Chooses the identifier and the part.
  void SetupForContact(const ContactParameters& contact, bool isBlocked);
  void SetInstigator(uint32_t networkId) { m_InstigatorNetworkId = networkId; }
  void CopyTo(FeedbackRequest& destination) const { destination = *this; }
  void Reset() { *this = {}; }

  // For pools
  static std::unique_ptr<FeedbackRequest> InitRequest(int) { return std::make_unique<FeedbackRequest>(); }
  static void ResetRequest(FeedbackRequest& request) { request.Reset(); }

  template <class Packet> void Serialize(Packet& packet) {
    packet.SerializeEnum(m_RequestSource);
    packet.SerializeEnum(m_FeedbackTableIdentifier, FeedbackTableIdentifier::None);
    packet.SerializeUInt(m_InstigatorNetworkId);
    packet.SerializeEnum(m_ColliderPart, ColliderPart::Invalid);
    packet.SerializeEnum(m_RequestType);
    packet.SerializeByte(m_UniqueID);
  }
};

}  // namespace Zanter
