// Base classes of the tables that define effects, sounds and HUD reactions.
#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"
#include "shared/match/scripting/PawnSelector.h"
#include "shared/vfx/FeedbackTableIdentifier.h"

#include <unordered_map>

namespace Tessaryn::Sound {
struct SoundEvent;
}

namespace Zanter {

class AnimationEventPresetBase;
class FeedbackRequest;
class ProtoBlackboard;
struct PlayingRequest;
struct SoundFeedbackDescriptor;
struct UIFeedbackDescriptor;
struct VFXFeedbackDescriptor;

struct FeedbackDescriptor {
  PawnSelector m_PlaybackTarget;
};

/// The feedback that a table defines for one event of the game. Each type of table overrides only the functions for
/// its own type of feedback.
class FeedbackSelector {
public:
  virtual ~FeedbackSelector() = default;
  virtual FeedbackTableIdentifier GetFeedbackIdentifier() const { return FeedbackTableIdentifier::None; }
  /// Returns null if the index doesn't exist.
  virtual const Tessaryn::Sound::SoundEvent* GetSound(int /*descriptorIndex*/) const { return nullptr; }
  virtual const std::vector<SoundFeedbackDescriptor>* GetSoundFeedbackDescriptors() const { return nullptr; }
  virtual AnimationEventPresetBase* GetVFXPreset(int /*descriptorIndex*/) const { return nullptr; }
  virtual const std::vector<VFXFeedbackDescriptor>* GetVFXFeedbackDescriptors() const { return nullptr; }
  virtual const UIFeedbackDescriptor* GetUIFeedbackDescriptor() const { return nullptr; }

  // The first function starts effects and sounds, the second a HUD reaction. Both register what must be stopped later
  // with the pawn's FeedbackRequestHandler. `referential` is the node at which the effects are placed; `uniqueID` is
  // that of the request, and the instigator is the skater who caused the feedback.
  void Play(Engine::Node* referential, const ProtoBlackboard& blackboard, const FeedbackRequest& request) const;
  void Play(PawnProto& owner, uint32_t instigatorNetworkId, uint8_t uniqueID) const;
  void Stop(const PlayingRequest& playing, PawnProto& owner) const;
  /// Returns whether the sound depends on the skater who caused the feedback, as with a hit.
  static bool RequiresInstigatorSoundInfo(const FeedbackRequest& request);
};

class FeedbackTableEntry : public FeedbackSelector {
public:
  FeedbackTableIdentifier m_FeedbackIdentifier = FeedbackTableIdentifier::None;

  FeedbackTableIdentifier GetFeedbackIdentifier() const override { return m_FeedbackIdentifier; }
};

using RuntimeFeedbackTable = std::unordered_map<FeedbackTableIdentifier, const FeedbackTableEntry*>;

class FeedbackTableBase : public Engine::Asset {
public:
  virtual std::vector<const FeedbackTableEntry*> GetEntries() const { return {}; }
  /// If several entries have the same identifier, only the first is used.
  RuntimeFeedbackTable GetRuntimeFeedbackTableData() const;

protected:
  template <class Entry> static std::vector<const FeedbackTableEntry*> AddressesOf(const std::vector<Entry>& entries) {
    std::vector<const FeedbackTableEntry*> addresses;
    addresses.reserve(entries.size());
    for (const Entry& entry : entries) addresses.push_back(&entry);
    return addresses;
  }
};

}  // namespace Zanter
