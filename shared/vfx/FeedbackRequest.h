#pragma once
#include "shared/abilities/data/ColliderPart.h"
#include "shared/vfx/FeedbackTableIdentifier.h"

#include <memory>

namespace Zanter {

class BaseAbility;
struct ContactParameters;

/// The kinds of feedback that a request plays.
enum class FeedbackRequestType : int32_t { All, SFX, VFX, UI };

/// A request to play feedback for a pawn, such as sounds and visual effects. Either an ability of the local simulation
/// creates it, or the server lists it in its snapshots for as long as it lasts.
class FeedbackRequest {
public:
  enum class Source : int32_t { Unset, Ability, AbilityReplication, Contact };
  static constexpr uint8_t UnsetID = 255;
  /// The first id of the server's requests. Clients give the lower ones to the requests of abilities.
  static constexpr uint8_t FirstServerID = 128;

  Source m_RequestSource = Source::Unset;
  FeedbackTableIdentifier m_FeedbackTableIdentifier = FeedbackTableIdentifier::None;
  ColliderPart m_ColliderPart = ColliderPart::Invalid;  // the part of the body where it is played
  FeedbackRequestType m_RequestType = FeedbackRequestType::All;
  const BaseAbility* m_OwnerAbility = nullptr;  // null unless an ability on this machine made the request
  uint32_t m_InstigatorNetworkId = 0;           // the pawn that caused it, or 0
  uint8_t m_UniqueID = UnsetID;                 // unique among the requests of the pawn

  /// For a hit reaction, the instigator is set to the pawn that caused the hit. For any other ability it is 0.
  void Setup(Source source, FeedbackRequestType type, FeedbackTableIdentifier identifier, uint8_t uniqueID,
             const BaseAbility* ownerAbility);
  /// Sets the feedback table and the part of the body according to the type of contact.
  void SetupForContact(const ContactParameters& contact, bool isBlocked);
  void SetInstigator(uint32_t networkId) { m_InstigatorNetworkId = networkId; }
  void CopyTo(FeedbackRequest& destination) const { destination = *this; }
  void Reset() { *this = {}; }

  // These are callbacks for object pools.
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
