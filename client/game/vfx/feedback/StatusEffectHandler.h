// Shows the state of the player's own skater as a line of text and a vignette.
#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"
#include "shared/pawn/core/BaseHandler.h"
#include "shared/vfx/FeedbackTableIdentifier.h"

#include <array>
#include <map>
#include <mutex>

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;

class AnimationEventVFXPreset;
class ZanterFXBase;

enum class StatusEffectType : int32_t { Text, Vignette, Count };
enum class StatusEffectPriority : int32_t { High, Medium, Low, Count };

struct StatusEffects {
  bool m_DisplayStatusText = false;
  int32_t m_StatusTextTevraLineID = 0;
  bool m_DisplayVignette = false;
  Ref<AnimationEventVFXPreset> m_Vignette;
  StatusEffectPriority m_Priority = StatusEffectPriority::High;
  bool m_HasDuration = false;  // if false, the effect lasts as long as its feedback request
  float m_Duration = 0;        // in seconds

  static void Describe(Schema<StatusEffects>& schema);
};
using StatusEffectsDictionary = std::map<FeedbackTableIdentifier, StatusEffects>;

class StatusEffectSettings : public Asset {
public:
  StatusEffectsDictionary m_PlayerStatusVignettes;
  std::recursive_mutex m_Lock;  // held while the displayed effects change

  static void Describe(Schema<StatusEffectSettings>& schema);
};

/// Shows the newest status effect of the highest priority, separately for texts and vignettes. Every pawn has this
/// handler, but only the local player's receives effects.
class StatusEffectHandler final : public BaseHandler {
public:
  static StatusEffectHandler* Of(const PawnProto& pawn);
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  HandlerID GetHandlerID() const override { return HandlerID::StatusEffect; }

  /// Returns true if the effect was accepted and ends after a fixed duration, so that RemoveStatusEffect needn't be
  /// called.
  bool AddStatusEffect(FeedbackTableIdentifier identifier);
  /// Removes the oldest request for this effect.
  void RemoveStatusEffect(FeedbackTableIdentifier identifier);

  void OnUpdate(float deltaTime, PawnContext& context) override;

private:
  static constexpr size_t m_CurrentStatusEffectMaxCount = 4;
  static constexpr size_t TypeCount = size_t(StatusEffectType::Count);
  static constexpr size_t PriorityCount = size_t(StatusEffectPriority::Count);

  struct StatusEffectData {
    FeedbackTableIdentifier FeedbackIdentifier = FeedbackTableIdentifier::None;
    float Duration = 0;
    int32_t CreationTick = -1;  // -1 if the effect has no fixed duration

    bool HasEnded(const GameTime& now) const {
      return CreationTick != -1 && now.DurationSinceTick(CreationTick) > Duration;
    }
    void Reset() { *this = {}; }
  };
  struct PlayingVignette {
    Ref<ZanterFXBase> m_effect;
    uint32_t m_playNumber = 0;
  };
  using Requests = std::vector<StatusEffectData>;  // the newest is last

  void OnInitialize(PawnProto& owner) override;
  const StatusEffects* Find(FeedbackTableIdentifier identifier) const;
  /// Returns null if there is no request of this type.
  const StatusEffectData* Foremost(size_t type) const;
  void Refresh();
  void Display(StatusEffectType type, FeedbackTableIdentifier before, FeedbackTableIdentifier identifier);
  void ShowText(FeedbackTableIdentifier identifier) const;
  void StartVignette(FeedbackTableIdentifier identifier);
  void StopVignette(FeedbackTableIdentifier identifier);

  std::array<std::array<Requests, PriorityCount>, TypeCount> m_CurrentStatusEffects;
  std::array<FeedbackTableIdentifier, TypeCount> m_CurrentStatusEffectDisplayed{};
  Ref<StatusEffectSettings> m_StatusEffects;  // null in an arena without cameras
  Ref<Camera> m_camera;
  // Contains an entry for each effect in the settings.
  std::map<FeedbackTableIdentifier, PlayingVignette> m_PlayingVFXPresets;
};

}  // namespace Zanter
