#include "shared/vfx/FeedbackRequest.h"

#include "shared/abilities/combat/ContactParameters.h"
#include "shared/abilities/system/AbilityParameters.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void FeedbackRequest::Setup(Source source, FeedbackRequestType type, FeedbackTableIdentifier identifier,
                            uint8_t uniqueID, const BaseAbility* ownerAbility) {
  m_RequestSource = source;
  m_RequestType = type;
  m_FeedbackTableIdentifier = identifier;
  m_UniqueID = uniqueID;
  m_OwnerAbility = ownerAbility;
  const auto* hit =
      ownerAbility ? dynamic_cast<const HitReactionAbilityParameters*>(ownerAbility->AbilityParameters()) : nullptr;
  SetInstigator(hit && hit->m_Instigator ? hit->m_Instigator->NetworkID() : 0);
}

void FeedbackRequest::SetupForContact(const ContactParameters& contact, bool isBlocked) {
  using enum FeedbackTableIdentifier;
  using ContactType = ContactParameters::ContactType;
  const bool isCritical = contact.m_ColliderFeedbackType == HitColliderZoneParameters::FeedbackType::Critical;
  const auto choose = [&](auto blocked, auto critical, auto normal) {
    m_FeedbackTableIdentifier = isBlocked ? blocked : isCritical ? critical : normal;
  };
  if (contact.m_Type == ContactType::AoE) m_FeedbackTableIdentifier = AoEContact;
  if (contact.m_Type == ContactType::Ranged) choose(BlockedRangedContact, CriticalRangedContact, NormalRangedContact);
  if (contact.m_Type == ContactType::SimpleAttack) {
    choose(BlockedSimpleAttackContact, CriticalSimpleAttackContact, NormalSimpleAttackContact);
  }
  m_ColliderPart = contact.m_ColliderPart;
}

}  // namespace Zanter
