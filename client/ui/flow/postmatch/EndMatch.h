#pragma once
#include "base/core/ZanterBehaviour.h"

#include <map>

namespace Engine {
class AnimationGraph;
class Camera;
class Texture;
}  // namespace Engine

namespace Zanter {
struct SpawnInfoMessageData;

/// One setup of the scene behind the screens after a match. It has a camera, which is initially off, and positions for
/// the players' models.
class UiPostMatchSetupBase : public ZanterBehaviour {
public:
  Ref<Camera> SetupCamera() const { return m_setupCamera; }
  void EnableCamera(bool enable);
  /// Called before the setup is shown.
  virtual void ActivateSetup() {}

  static void Describe(Schema<UiPostMatchSetupBase>& schema);

protected:
  virtual void OnSetupAwaked(ZanterBehaviourRegister&) {}
  virtual void OnDestroyingSetup() {}
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}

  /// Returns the player's model, activated, armed and in its idle animation. Null if there is no model for that player.
  Ref<Node> TakeModelOf(const SpawnInfoMessageData& player) const;

private:
  void OnAwake(ZanterBehaviourRegister& rbr) final;
  void OnDestroying() final;
  void InitializeAnimation(Node& model) const;

  Ref<Camera> m_setupCamera;
  Ref<AnimationGraph> m_playerUIAnimatorController;
};

class UiPostMatchSetupPodium : public UiPostMatchSetupBase {
public:
  /// Moves the player's model to the next free step of the podium, which glows in the team's colour. Does nothing if no
  /// step is free.
  void DisplayPlayerModel(const SpawnInfoMessageData& player);

  static void Describe(Schema<UiPostMatchSetupPodium>& schema);

private:
  std::vector<Ref<Node>> m_playerSpawnPositions;
  size_t m_currentSpawnPosition = 0;
};

/// Shows all players in a row along the world's x axis.
class UiPostMatchSetupLobby : public UiPostMatchSetupBase {
public:
  void AddPlayerModel(const SpawnInfoMessageData& player);
  /// Centres the row at the spawn point.
  void LayoutPlayers();
  void SetCameraTarget(Ref<Texture> texture);

  static void Describe(Schema<UiPostMatchSetupLobby>& schema);

private:
  Ref<Node> m_playerSpawnPoint;
  float m_playerDistance = 1;   // in metres
  float m_playerRotation = 30;  // in degrees, relative to the -z direction
  std::vector<Ref<Node>> m_playerModels;
};

/// Root of the scene that is shown after a match. Shows one of its setups at a time.
class EndMatch : public ZanterBehaviour {
public:
  enum class PostMatchSetup : int32_t { Podium, Lobby, FansProgression };

  struct SetupData {
    PostMatchSetup setupType = PostMatchSetup::Podium;
    Ref<UiPostMatchSetupBase> setup;
    static void Describe(Schema<SetupData>& schema);
  };

  /// Returns null if the scene doesn't have the setup.
  Ref<UiPostMatchSetupBase> GetSetup(PostMatchSetup setup) const;
  /// Looks up a setup in the loaded scene. Returns null if the end-match scene isn't loaded or if the setup is of
  /// another class.
  template <class T> static Ref<T> FindSetup(const World& world, PostMatchSetup setup) {
    const Ref<EndMatch> scene = Loaded(world);
    return scene ? dynamic_cast<T*>(scene->GetSetup(setup).Get()) : nullptr;
  }
  void ShowSetup(PostMatchSetup setup);
  void HideAllSetups();

  static void Describe(Schema<EndMatch>& schema);

private:
  static Ref<EndMatch> Loaded(const World& world);
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}

  std::vector<SetupData> m_setupData;
  std::map<PostMatchSetup, Ref<UiPostMatchSetupBase>> m_setups;
};

}  // namespace Zanter
