#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"

namespace Zanter {

class ProtoAttributesAsset;
class TeamCustomizationDescriptor;

/// Stands on a pawn's root and keeps the record that it was spawned from: who plays it, and what it wears.
class PawnInfo : public ZanterBehaviour {
public:
  void InitializePawnInfo(Node& owner, const SpawnInfoMessageData& spawnInfo,
                          const Ref<Zanter::TeamCustomizationDescriptor>& team);
  /// For derived classes, once the pawn is whole.
  virtual void Initialize(const SpawnInfoMessageData&) {}
  /// False if the pawn is known to belong to another player.
  virtual bool IsLocalPlayer() const { return true; }
  /// Receives the bones that turn while the skater rolls, each time that its model has been baked.
  virtual void SetWheelBones(std::vector<Ref<Node>>) {}

  Ref<Node> Owner() const { return m_Owner; }
  const SpawnInfoMessageData& PlayerSpawnInfo() const { return m_PlayerSpawnInfo; }
  /// As the local player sees the pawn's team.
  Ref<Zanter::TeamCustomizationDescriptor> TeamCustomizationDescriptor() const { return m_TeamCustomizationDescriptor; }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  Ref<Node> m_Owner;
  SpawnInfoMessageData m_PlayerSpawnInfo;
  Ref<Zanter::TeamCustomizationDescriptor> m_TeamCustomizationDescriptor;
};

/// The skater's.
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
