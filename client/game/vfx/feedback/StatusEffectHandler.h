// What the player is told about the state of his own skater: a line of text, and a vignette.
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
  bool m_HasDuration = false;  // else it lasts as long as its feedback
  float m_Duration = 0;        // seconds

  static void Describe(Schema<StatusEffects>& schema);
};
using StatusEffectsDictionary = std::map<FeedbackTableIdentifier, StatusEffects>;

class StatusEffectSettings : public Asset {
public:
  StatusEffectsDictionary m_PlayerStatusVignettes;
  std::recursive_mutex m_Lock;  // held while what is shown changes

  static void Describe(Schema<StatusEffectSettings>& schema);
};

/// Of each type, shows the newest effect of the highest priority. Every pawn has one; only the player's is fed.
class StatusEffectHandler final : public BaseHandler {
public:
  static StatusEffectHandler* Of(const PawnProto& pawn);
  HandlerUpdateType GetUpdateType() const override { return HandlerUpdateType::Update; }
  HandlerID GetHandlerID() const override { return HandlerID::StatusEffect; }

  /// True when it was accepted and ends by itself.
  bool AddStatusEffect(FeedbackTableIdentifier identifier);
  /// Takes back the oldest request for it.
  void RemoveStatusEffect(FeedbackTableIdentifier identifier);

  void OnUpdate(float deltaTime, PawnContext& context) override;

private:
  static constexpr size_t m_CurrentStatusEffectMaxCount = 4;
  static constexpr size_t TypeCount = size_t(StatusEffectType::Count);
  static constexpr size_t PriorityCount = size_t(StatusEffectPriority::Count);

  struct StatusEffectData {
    FeedbackTableIdentifier FeedbackIdentifier = FeedbackTableIdentifier::None;
    float Duration = 0;
    int32_t CreationTick = -1;  // -1: it has no duration

    bool HasEnded(const GameTime& now) const {
      return CreationTick != -1 && now.DurationSinceTick(CreationTick) > Duration;
    }
    void Reset() { *this = {}; }
  };
  struct PlayingVignette {
    Ref<ZanterFXBase> m_effect;
    uint32_t m_playNumber = 0;
  };
  using Requests = std::vector<StatusEffectData>;  // the newest last

  void OnInitialize(PawnProto& owner) override;
  const StatusEffects* Find(FeedbackTableIdentifier identifier) const;
  /// None when nothing is asked for.
  const StatusEffectData* Foremost(size_t type) const;
  void Refresh();
  void Display(StatusEffectType type, FeedbackTableIdentifier before, FeedbackTableIdentifier identifier);
  void ShowText(FeedbackTableIdentifier identifier) const;
  void StartVignette(FeedbackTableIdentifier identifier);
  void StopVignette(FeedbackTableIdentifier identifier);

  std::array<std::array<Requests, PriorityCount>, TypeCount> m_CurrentStatusEffects;
  std::array<FeedbackTableIdentifier, TypeCount> m_CurrentStatusEffectDisplayed{};
  Ref<StatusEffectSettings> m_StatusEffects;  // none in an arena without cameras
  Ref<Camera> m_camera;
  std::map<FeedbackTableIdentifier, PlayingVignette> m_PlayingVFXPresets;  // an entry for each of the settings
};

}  // namespace Zanter
