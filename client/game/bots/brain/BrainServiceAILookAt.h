#pragma once
#include "client/game/input/brain/BrainServiceBase.h"
#include "engine/object/Node.h"

#include <limits>

namespace Zanter {

class IAITarget;

/// Controls where a bot looks: at a position if one is set, else at a target, else along its path.
class BrainServiceAILookAt final : public BrainServiceBase {
public:
  static constexpr Vec3 InvalidLookAtPosition = Vec3::One * std::numeric_limits<float>::infinity();

  class BaseLookAtTarget {
  public:
    Ref<Node> m_OwnerTransform;
    Vec3 m_EyeLevelOffset, m_ChestLevelOffset;

    virtual bool IsActive() const = 0;
    virtual void UpdateCamera(const BrainServiceContext& context) const = 0;

    void Initialize(Node& owner, Vec3 eyeLevelOffset, Vec3 chestLevelOffset);
    Vec3 EyeLevelPosition() const { return m_OwnerTransform->Position() + m_EyeLevelOffset; }

  protected:
    ~BaseLookAtTarget() = default;
    void LookAt(Vec3 position, const BrainServiceContext& context) const;
  };

  class AbsolutePositionLookAt final : public BaseLookAtTarget {
  public:
    bool IsActive() const override { return m_Position.IsFinite(); }
    void UpdateCamera(const BrainServiceContext& context) const override { LookAt(m_Position, context); }

    void SetPosition(Vec3 position) { m_Position = position; }
    void Clear() { m_Position = InvalidLookAtPosition; }

  private:
    Vec3 m_Position = InvalidLookAtPosition;
  };

  /// Several tasks can request the same target. The bot looks at it until the last of them has released it.
  class PawnLookAt final : public BaseLookAtTarget {
  public:
    bool m_SnapToGround = false;  // look at the target's feet and not at its chest

    bool IsActive() const override { return m_RefCount != 0; }
    void UpdateCamera(const BrainServiceContext& context) const override { LookAt(ComputeLookAtPos(), context); }

    void AcquireLookAt(const IAITarget& target);
    void ReleaseLookAt(const IAITarget& target);
    void ApplyTargetLeadingOffset(Vec3 offset) { m_TargetLeadOffset = offset; }
    void ApplyOwnerSpaceOffset(Vec3 offset) { m_OwnerSpaceOffset = offset; }
    void ClearAimingInfo();
    Vec3 ComputeLookAtPos() const;

  private:
    const IAITarget* m_PawnTarget = nullptr;
    Vec3 m_TargetLeadOffset, m_OwnerSpaceOffset;
    uint32_t m_RefCount = 0;
  };

  BrainServiceID GetServiceID() const override { return BrainServiceID::AILookAt; }
  BrainServiceUpdateType GetUpdateType() const override { return BrainServiceUpdateType::Update; }
  void Update(const BrainServiceContext& context) override;

  /// Makes the bot look at a target, which must exist until it is released or replaced by another one.
  void RequestLookAt(const IAITarget& target) { m_PawnLookAt.AcquireLookAt(target); }
  void ReleaseLookAt(const IAITarget& target) { m_PawnLookAt.ReleaseLookAt(target); }
  void SetAimingPosition(Vec3 position) { m_AbsolutePositionLookAt.SetPosition(position); }
  // These change how the bot aims at its target. Calling them without a target is an error.
  void ApplyLeadTargetAiming(Vec3 offset);
  void ApplyReticuleAimingOffset(Vec3 offset);
  void SnapToGround(bool isGroundAiming);
  /// Clears the aiming position and all offsets, but keeps the target.
  void ClearAimingRequests();

private:
  void OnInitialize() override;
  bool ExpectPawnTarget() const;

  AbsolutePositionLookAt m_AbsolutePositionLookAt;
  PawnLookAt m_PawnLookAt;
};

}  // namespace Zanter
