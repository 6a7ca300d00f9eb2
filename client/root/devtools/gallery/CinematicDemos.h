#pragma once
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/match/show/Cutscene.h"

namespace Zanter {

class ArenaEntrance;

// What a game mode or a server would do, for the gallery's pages about cinematics and cameras.

/// Base of the pages with a legacy player, who starts where the node is.
class LegacyPlayerDemo : public Component {
public:
  static void Describe(Schema<LegacyPlayerDemo>& schema);

protected:
  void WhenWoken() override;

  Ref<Node> m_model;  // a template
  Ref<GlobalConfigsAsset> m_configs;
  PlayerBHV m_player{1};
};

/// The player skates in a circle, throws the ball ahead and catches it.
class BallDemo : public LegacyPlayerDemo {
public:
  static void Describe(Schema<BallDemo>& schema);

private:
  void WhenStarted() override;
  void EachFrame() override;
  void Throw(float time);
  void Replay();

  bool m_isReplay = false;
  BallBHV m_ball;
  float m_time = 0;
};

/// Goes through the phases of a match's beginning.
class EntranceDemo : public LegacyPlayerDemo {
public:
  static void Describe(Schema<EntranceDemo>& schema);

private:
  void WhenStarted() override { Run(Enter()); }
  Routine Enter();

  Ref<ArenaEntrance> m_entrance;
};

/// Plays a cutscene again and again.
class CutsceneDemo : public Component {
public:
  static void Describe(Schema<CutsceneDemo>& schema);

private:
  void WhenStarted() override { Run(Repeat()); }
  Routine Repeat();

  Cutscenes m_cutscene = Cutscenes::Overview;
};

/// Makes the player a spectator where the node is, and gives him the free camera.
class FreeCameraDemo : public Component {
public:
  static void Describe(Schema<FreeCameraDemo>&) {}

private:
  void WhenStarted() override;
};

}  // namespace Zanter
