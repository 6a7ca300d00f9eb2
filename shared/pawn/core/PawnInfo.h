#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter {

class ProtoAttributesAsset;
class TeamCustomizationDescriptor;

/// Component on a pawn's root node. It stores the record that the pawn was spawned from, with its player and equipment.
class PawnInfo : public ZanterBehaviour {
public:
  void InitializePawnInfo(Node& owner, const SpawnInfoMessageData& spawnInfo,
                          const Ref<Zanter::TeamCustomizationDescriptor>& team);
  /// Called when the pawn is completely set up. For derived classes.
  virtual void Initialize(const SpawnInfoMessageData&) {}
  /// False if the pawn is known to belong to another player.
  virtual bool IsLocalPlayer() const { return true; }
  /// Sets the bones of the wheels, which a derived class rotates while the skater moves. Called each time the client
  /// has merged the parts of the skater's body into one model, because that creates new bones.
  virtual void SetWheelBones(std::vector<Ref<Node>>) {}  // NOLINT(performance-unnecessary-value-param): others move it

  Ref<Node> Owner() const { return m_Owner; }
  const SpawnInfoMessageData& PlayerSpawnInfo() const { return m_PlayerSpawnInfo; }
  /// Appearance of the pawn's team as seen by the local player.
  Ref<Zanter::TeamCustomizationDescriptor> TeamCustomizationDescriptor() const { return m_TeamCustomizationDescriptor; }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  Ref<Node> m_Owner;
  SpawnInfoMessageData m_PlayerSpawnInfo;
  Ref<Zanter::TeamCustomizationDescriptor> m_TeamCustomizationDescriptor;
};

/// PawnInfo of a skater.
class ProtoInfo final : public PawnInfo {
public:
  struct CCCProtoInfo {
    Ref<ProtoAttributesAsset> m_ProtoAttributesAsset;
    static void Describe(Schema<CCCProtoInfo>& schema);
  };

  CCCProtoInfo m_CCCProtoInfoData;

  static void Describe(Schema<ProtoInfo>& schema);
};

}  // namespace Zanter
