#pragma once
#include "client/game/match/show/Cutscene.h"

#include <deque>

namespace Engine {
class Texture;
}

namespace Zanter {

/// Plays cutscenes one at a time, over the whole screen or in the split-screen panel. They are made below it.
class CutscenePlayer : public ZanterBehaviour {
public:
  /// That of the main scene; none without one.
  static inline Ref<CutscenePlayer> Instance;

  /// Behind those that play or wait, unless it aborts the one that plays. None, and an error, when the map lacks it.
  Ref<Cutscene> PlayCutscene(Cutscenes cutscene, bool abortCurrent);
  /// Starts it now, in the place of the current one.
  Ref<Cutscene> PlayCutscene(Ref<Cutscene> instance);
  /// Goes on with the queue, as if the current one had reached its end.
  void AbortCurrentCutscene();
  /// Gives the screen back to the match. The queue waits for the end of another cutscene.
  void StopCurrentCutscene();
  /// Back to the full screen.
  void ResetCutscenes();
  /// The current one keeps its height.
  void SetCustcenePosition(Vec3 position, Vec3 forward);
  /// Shows a template with a canvas over the picture of the current one.
  void PlayTransition(const Ref<Node>& transitionPrefab);
  /// In seconds; 0, and an error, when the map lacks it.
  double GetDuration(Cutscenes cutscene) const;

  bool IsPlaying() const { return bool(m_currentCutscene); }
  Ref<Cutscene> CurrentCutscene() const { return m_currentCutscene; }
  Ref<Zanter::SplitscreenDisplayer> SplitscreenDisplayer() const { return m_splitscreenDisplayer; }

  static void Describe(Schema<CutscenePlayer>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
  void OnCutsceneFinished();
  /// Leaves the panel open for the next one.
  void DiscardCurrentCutscene();

  Ref<CutsceneMap> m_CutsceneMap;
  Ref<Zanter::SplitscreenDisplayer> m_splitscreenDisplayerPrefab, m_splitscreenDisplayer;
  Ref<Texture> m_splitscreenRT;  // what the panel shows
  Ref<Cutscene> m_currentCutscene;
  std::deque<Ref<Cutscene>> m_cutscenesQueue;  // deactivated
  float m_remainingTimeBeforeCloseCutscene = 0;
};

}  // namespace Zanter
