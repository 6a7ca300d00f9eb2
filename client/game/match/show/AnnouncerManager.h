#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/pools/ObjectPool.h"
#include "client/game/match/show/AnnouncerSettings.h"
#include "engine/event/Event.h"
#include "engine/world/Routine.h"

namespace Zanter {

class GameModeBase;
struct GameModeDominationNewCaptureInfo;
enum class ScoreTypes : int32_t;

/// Announces the events of a match with speech and text banners. They wait in a queue by priority and play one at a
/// time with a pause between them. An entry is finished when both its sound and its text are. This is a component of
/// the GameManager's node, which initialises and updates it.
class AnnouncerManager : public ZanterBehaviour {
public:
  struct QueueEvent {
    const AnnouncerEvent* m_AnnouncerEvent = nullptr;  // belongs to an asset
    double m_TimeAdded = 0;                            // seconds of game time
    std::string m_Key;          // selects one of the event's sounds, such as the name of a team or zone
    uint32_t m_PlayingId = 0;   // id of its sound; 0 if none is playing
    int32_t m_TextTeamId = -1;  // the team that the text is about; -1: none
    AnnouncerSoundProperties m_CurrentSoundProperty{};
  };
  using Entry = std::unique_ptr<QueueEvent>;

  /// Without its settings, nothing is announced.
  void Initialize();
  void OnUpdate(float deltatime) override;

  void Queue(const AnnouncerEvent& event, std::string_view key = {}, int32_t teamId = -1);
  void Queue(const AnnouncerEvent& event, std::string_view key, AnnouncerSoundProperties property, int32_t teamId);

  const std::vector<Entry>& PriorityQueue() const { return m_PriorityQueue; }
  /// The entry that skips the queue and plays with the next update. May be null.
  const QueueEvent* InterruptingEvent() const { return m_InterruptingEvent.get(); }
  /// Null if nothing is playing. The entry stays here during the pause after it.
  const QueueEvent* EventPlaying() const { return m_EventPlaying.get(); }

  Event<const QueueEvent&> OnEventPlaying;
  Event<const QueueEvent&, bool> OnEventStopped;  // true if it expired in the queue without being played
  Event<const std::vector<Entry>&> OnQueueUpdated;
  Event<> OnDestroy;

  static void Describe(Schema<AnnouncerManager>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override;

  // Events that are announced
  void OnWarmupStarted();
  void OnWarmupCountdownUpdated(float timeLeft);
  void OnGameTimerChanged(float time, float previousTime);
  void OnScoreChangedForTeam(uint8_t team, ScoreTypes scoreType, int32_t score);
  void OnTeamListWinsGame(const std::vector<uint8_t>& teams);
  void OnNewCapture(const GameModeDominationNewCaptureInfo& capture);
  void AnnounceAlmostWin(uint8_t team);
  void AnnounceHoarding(const GameModeDominationNewCaptureInfo& capture);
  bool IsOurs(uint8_t team) const;
  /// For lines that speak of an enemy. Spectators have none, so they only read which team it is.
  void QueueAboutEnemy(const AnnouncerEvent& event, std::string_view key, uint8_t team);
  Ref<GameModeBase> GameMode() const;

  // Playback
  void PlayNext();
  void Play(Entry entry);
  void PlayText();
  void PlaySound();
  void OnSoundEnded(const Tessaryn::Sound::SoundCookie&, Tessaryn::Sound::CallbackType,
                    const Tessaryn::Sound::CallbackInfo& info);
  Routine WatchSound(uint32_t playingId);
  Routine ShowText();
  Routine Pause();
  /// Stops the entry's sound and returns it to the pool. `slot` may be empty.
  void Release(Entry& slot);

  Ref<AnnouncerManagerSettings> m_AnnouncerManagerSettings;
  Ref<AnnouncerSettings> m_AnnouncerSettings;

  ObjectPool<QueueEvent> m_QueueEventPool{"Announcer", 10};
  std::vector<Entry> m_PriorityQueue;
  Entry m_InterruptingEvent, m_EventPlaying;
  RoutineHandle m_pause;
  // The sound and the text of the playing entry are finished
  bool m_ReadyToPlayTextEvent = true, m_ReadyToPlaySoundEvent = true;

  uint8_t m_LocalTeamId = 0;
  int32_t m_TeamAhead = -1;  // the team whose lead was announced last
  int32_t m_HighestScoreReached = 0;
  bool m_TeamAlmostWinEventSent = false;
};

}  // namespace Zanter
