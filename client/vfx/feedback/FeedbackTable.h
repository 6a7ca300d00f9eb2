// What the tables of effects, sounds and HUD feedback share.
#pragma once
#include "client/match/modes/PawnSelector.h"
#include "client/vfx/data/FeedbackTableIdentifier.h"
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

#include <span>

namespace Tessaryn::Sound {
struct SoundEvent;
}

namespace Zanter {

struct SoundFeedbackDescriptor;

struct FeedbackDescriptor {
  PawnSelector m_PlaybackTarget;
};

/// What a table has for one moment of the game. Each kind of table answers its own questions.
class FeedbackSelector {
public:
  virtual ~FeedbackSelector() = default;
  virtual FeedbackTableIdentifier GetFeedbackIdentifier() const { return FeedbackTableIdentifier::None; }
  /// None for an index that doesn't exist.
  virtual const Tessaryn::Sound::SoundEvent* GetSound(int /*descriptorIndex*/) const { return nullptr; }
  virtual const std::vector<SoundFeedbackDescriptor>* GetSoundFeedbackDescriptors() const { return nullptr; }
};

class FeedbackTableEntry : public FeedbackSelector {
public:
  FeedbackTableIdentifier m_FeedbackIdentifier = FeedbackTableIdentifier::None;

  FeedbackTableIdentifier GetFeedbackIdentifier() const override { return m_FeedbackIdentifier; }
};

class FeedbackTableBase : public Engine::Asset {
public:
  virtual std::vector<const FeedbackTableEntry*> GetEntries() const { return {}; }
};

}  // namespace Zanter
