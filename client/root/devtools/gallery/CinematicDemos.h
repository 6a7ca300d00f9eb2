#pragma once
#include "client/game/match/legacy/PlayerBHV.h"
#include "client/game/match/props/BallBHV.h"
#include "client/game/match/show/Cutscene.h"

namespace Zanter {

class ArenaEntrance;

// Components of the gallery's pages about cinematics and cameras. They do what a game mode or a server does in a match.

/// Base class of the pages with a legacy player, who starts at the position of the node.
class LegacyPlayerDemo : public Component {
public:
  static void Describe(Schema<LegacyPlayerDemo>& schema);

protected:
  void WhenWoken() override;

  Ref<Node> m_model;  // template
  Ref<GlobalConfigsAsset> m_configs;
  PlayerBHV m_player{1};
};

/// Shows a player who skates in a circle, throws the ball ahead and catches it.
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

/// Shows the phases at the beginning of a match.
class EntranceDemo : public LegacyPlayerDemo {
public:
  static void Describe(Schema<EntranceDemo>& schema);

private:
  void WhenStarted() override { Run(Enter()); }
  Routine Enter();

  Ref<ArenaEntrance> m_entrance;
};

/// Plays a cutscene in a loop.
class CutsceneDemo : public Component {
public:
  static void Describe(Schema<CutsceneDemo>& schema);

private:
  void WhenStarted() override { Run(Repeat()); }
  Routine Repeat();

  Cutscenes m_cutscene = Cutscenes::Overview;
};

/// Makes the player a spectator with the free camera, which starts at the position of the node.
class FreeCameraDemo : public Component {
public:
  static void Describe(Schema<FreeCameraDemo>&) {}

private:
  void WhenStarted() override;
};

}  // namespace Zanter
