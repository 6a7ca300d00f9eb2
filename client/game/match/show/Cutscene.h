#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/match/show/Splitscreen.h"
#include "engine/content/Asset.h"
#include "engine/event/Event.h"

#include <map>

namespace Engine {
class TimelinePlayer;
}

namespace Zanter {

// clang-format off
enum class Cutscenes : int32_t {
  Overview,
  EntranceCrowdRed1, EntranceCrowdRed2, EntranceCrowdRed3, EntranceCrowdBlue1, EntranceCrowdBlue2, EntranceCrowdBlue3,
  EntranceRed1, EntranceRed2, EntranceRed3, EntranceBlue1, EntranceBlue2, EntranceBlue3,
  GoalRed1, GoalRed2, GoalRed3, GoalBlue1, GoalBlue2, GoalBlue3,
  VictoryRed, VictoryBlue,
  OneLapCompleteA, TwoLapCompleteA, ThreeLapCompleteA, OneLapCompleteB, TwoLapCompleteB, ThreeLapCompleteB,
  Count, None,
};
// clang-format on

enum class CutsceneDisplayType : int32_t { Splitscreen, Fullscreen };

/// Chooses the cutscene for a player of a team. Returns None for now, because no game mode has such cutscenes.
struct CutsceneUtil {
  static Cutscenes GetEntranceCutscene(uint8_t /*team*/, int32_t /*playerIndex*/) { return Cutscenes::None; }
  static Cutscenes GetEntranceCrowdCutscene(uint8_t /*team*/, int32_t /*playerIndex*/) { return Cutscenes::None; }
  static Cutscenes GetGoalCutscene(uint8_t /*team*/, int32_t /*playerIndex*/) { return Cutscenes::None; }
};

/// The cameras that film a cutscene.
class CutsceneCameraRoot : public Component {
public:
  Ref<Animator> m_animator;  // moved by the timeline's first track
  Ref<Camera> m_cameraSplitscreenUI, m_cameraCutscene;
  Ref<AsymFrustum> m_asymFrustum;

  static void Describe(Schema<CutsceneCameraRoot>& schema);
};

/// A timeline with its own cameras, played by the CutscenePlayer.
class Cutscene : public ZanterBehaviour {
public:
  void Play();
  void Stop();
  /// In seconds. Also works on a template that wasn't instantiated.
  double GetDuration() const;

  CutsceneCameraRoot& CameraRoot() const { return *m_cameraRootInstance; }
  CutsceneDisplayType DisplayType() const { return m_displayType; }
  SplitscreenManager::SplitscreenType SplitscreenType() const { return m_splitscreenType; }

  Event<> OnCutsceneFinished;

  static void Describe(Schema<Cutscene>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void Init();

  Ref<CutsceneCameraRoot> m_cameraRootPrefab, m_cameraRootInstance;
  Ref<TimelinePlayer> m_playableDirector;
  CutsceneDisplayType m_displayType = CutsceneDisplayType::Splitscreen;
  SplitscreenManager::SplitscreenType m_splitscreenType = SplitscreenManager::SplitscreenType::OpenFromRight;
};

struct CutsceneMapEntry {
  Cutscenes m_Cutscene = Cutscenes::None;
  Ref<Cutscene> m_SplitscreenCutscene;  // a template, used for the full screen as well

  static void Describe(Schema<CutsceneMapEntry>& schema);
};

class CutsceneMap : public Asset {
public:
  /// If a cutscene is listed twice, the first entry is used.
  void Initialize();
  /// Returns null if the cutscene isn't listed.
  Ref<Cutscene> Find(Cutscenes cutscene) const;

  static void Describe(Schema<CutsceneMap>& schema);

private:
  std::vector<CutsceneMapEntry> m_Cutscenes;
  std::map<Cutscenes, Ref<Cutscene>> m_CutsceneDictionary;
};

}  // namespace Zanter
