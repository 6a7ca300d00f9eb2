// The tables of effects and HUD reactions, and the set of all feedback tables of a pawn.
#pragma once
#include "client/game/vfx/feedback/FeedbackTable.h"
#include "shared/pawn/core/ProtoVisual.h"

namespace Zanter {

class PawnSettings;
class SoundFeedbackTable;

struct VFXFeedbackDescriptor : FeedbackDescriptor {
  Ref<AnimationEventPresetBase> m_VFXPreset;  // a single effect, a sequence or commands

  static void Describe(Schema<VFXFeedbackDescriptor>& schema);
};

class VFXFeedbackTableEntry final : public FeedbackTableEntry {
public:
  std::vector<VFXFeedbackDescriptor> m_FeedbackDescriptors;

  AnimationEventPresetBase* GetVFXPreset(int descriptorIndex) const override;
  const std::vector<VFXFeedbackDescriptor>* GetVFXFeedbackDescriptors() const override {
    return &m_FeedbackDescriptors;
  }

  static void Describe(Schema<VFXFeedbackTableEntry>& schema);
};

class VFXFeedbackTable : public FeedbackTableBase {
public:
  std::vector<VFXFeedbackTableEntry> m_Entries;

  std::vector<const FeedbackTableEntry*> GetEntries() const override { return AddressesOf(m_Entries); }

  static void Describe(Schema<VFXFeedbackTable>& schema) { schema.Fields<&VFXFeedbackTable::m_Entries>(); }
};

struct UIFeedbackDescriptor {
  enum class UIFeedbackType : int32_t { HitReceived, Unset };
  UIFeedbackType m_FeedbackType = UIFeedbackType::HitReceived;  // HitReceived shows a hit marker to the attacker

  static void Describe(Schema<UIFeedbackDescriptor>& schema) { schema.Fields<&UIFeedbackDescriptor::m_FeedbackType>(); }
};

class UIFeedbackTableEntry final : public FeedbackTableEntry {
public:
  UIFeedbackDescriptor m_FeedbackDescriptor;

  const UIFeedbackDescriptor* GetUIFeedbackDescriptor() const override { return &m_FeedbackDescriptor; }

  static void Describe(Schema<UIFeedbackTableEntry>& schema);
};

class UIFeedbackTable : public FeedbackTableBase {
public:
  std::vector<UIFeedbackTableEntry> m_Entries;

  std::vector<const FeedbackTableEntry*> GetEntries() const override { return AddressesOf(m_Entries); }

  static void Describe(Schema<UIFeedbackTable>& schema) { schema.Fields<&UIFeedbackTable::m_Entries>(); }
};

/// The tables for one point of view. Each can be null.
class FeedbackTableContainer : public Asset {
public:
  POV m_POVMode = POV::FirstPerson;
  Ref<VFXFeedbackTable> m_VFXTable;
  Ref<SoundFeedbackTable> m_SoundTable;
  Ref<UIFeedbackTable> m_UITable;

  static void Describe(Schema<FeedbackTableContainer>& schema);
};

struct RuntimeFeedbackTableContainerData {
  RuntimeFeedbackTable m_VFXFeedbacks, m_SoundFeedbacks, m_UIFeedbacks;

  /// Adds the entries of the container. They replace existing ones with the same identifiers.
  void Add(const FeedbackTableContainer& container);
  static void Merge(RuntimeFeedbackTable& existing, const FeedbackTableBase* added);
};

/// The feedback tables of a pawn. The tables in use depend on whether the pawn is seen in first or third person.
class RuntimeFeedbackTableContainer {
public:
  void Setup(const PawnSettings& settings);
  void SwitchPOVMode(POV pov) { m_CurrentPOVMode = pov; }

  POV CurrentPOVMode() const { return m_CurrentPOVMode; }
  const RuntimeFeedbackTable& VFXFeedbacks() const { return Current().m_VFXFeedbacks; }
  const RuntimeFeedbackTable& SoundFeedbacks() const { return Current().m_SoundFeedbacks; }
  const RuntimeFeedbackTable& UIFeedbacks() const { return Current().m_UIFeedbacks; }

private:
  const RuntimeFeedbackTableContainerData& Current() const {
    return m_RuntimeFeedbackTableContainers[size_t(m_CurrentPOVMode)];
  }

  POV m_CurrentPOVMode = POV::FirstPerson;
  std::array<RuntimeFeedbackTableContainerData, size_t(POV::Count)> m_RuntimeFeedbackTableContainers;
};

}  // namespace Zanter
