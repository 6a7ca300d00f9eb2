#pragma once
#include "client/game/match/show/Cutscene.h"
#include "engine/math/Vec3.h"

#include <deque>

namespace Engine {
class Texture;
}

namespace Zanter {

/// Plays cutscenes one at a time, in full screen or in the split-screen panel. The cutscenes are created as children of
/// its node.
class CutscenePlayer : public ZanterBehaviour {
public:
  /// The player of the main scene. Null if the scene has none.
  static inline Ref<CutscenePlayer> Instance;

  /// Queues the cutscene, or plays it immediately if `abortCurrent` is set. Logs an error and returns null if the map
  /// has no such cutscene.
  Ref<Cutscene> PlayCutscene(Cutscenes cutscene, bool abortCurrent);
  /// Plays the cutscene immediately and discards the current one.
  Ref<Cutscene> PlayCutscene(Ref<Cutscene> instance);
  /// Ends the current cutscene and plays the next one in the queue.
  void AbortCurrentCutscene();
  /// Ends the current cutscene and shows the match again. The queue continues when another cutscene has ended.
  void StopCurrentCutscene();
  /// Closes the split-screen panel and shows the current cutscene in full screen.
  void ResetCutscenes();
  /// Moves and turns the current cutscene; its height stays the same.
  void SetCustcenePosition(Vec3 position, Vec3 forward);
  /// Shows a template with a canvas on top of the current cutscene.
  void PlayTransition(const Ref<Node>& transitionPrefab);
  /// In seconds. Logs an error and returns 0 if the map has no such cutscene.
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
  /// Doesn't close the panel, so that the next cutscene can use it.
  void DiscardCurrentCutscene();

  Ref<CutsceneMap> m_CutsceneMap;
  Ref<Zanter::SplitscreenDisplayer> m_splitscreenDisplayerPrefab, m_splitscreenDisplayer;
  Ref<Texture> m_splitscreenRT;  // the texture that the panel shows
  Ref<Cutscene> m_currentCutscene;
  std::deque<Ref<Cutscene>> m_cutscenesQueue;  // their nodes are inactive
  float m_remainingTimeBeforeCloseCutscene = 0;
};

}  // namespace Zanter
