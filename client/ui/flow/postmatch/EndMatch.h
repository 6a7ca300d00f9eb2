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

/// A view of the scene behind the screens that follow a match: a camera, which begins switched off, and places for the
/// players' models.
class UiPostMatchSetupBase : public ZanterBehaviour {
public:
  Ref<Camera> SetupCamera() const { return m_setupCamera; }
  void EnableCamera(bool enable);
  /// It is about to be shown.
  virtual void ActivateSetup() {}

  static void Describe(Schema<UiPostMatchSetupBase>& schema);

protected:
  virtual void OnSetupAwaked(ZanterBehaviourRegister&) {}
  virtual void OnDestroyingSetup() {}
  virtual void RegisterEvents() {}
  virtual void UnregisterEvents() {}

  /// The player's model, switched on, armed and idling; null if there is none for that player.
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
  /// Puts the player's model on the next free step, if there is one left. It cheers, and the step glows in the team's
  /// colour.
  void DisplayPlayerModel(const SpawnInfoMessageData& player);

  static void Describe(Schema<UiPostMatchSetupPodium>& schema);

private:
  std::vector<Ref<Node>> m_playerSpawnPositions;
  size_t m_currentSpawnPosition = 0;
};

/// All players in a row along the world's x axis.
class UiPostMatchSetupLobby : public UiPostMatchSetupBase {
public:
  void AddPlayerModel(const SpawnInfoMessageData& player);
  /// Centres the row on the spawn point.
  void LayoutPlayers();
  void SetCameraTarget(Ref<Texture> texture);

  static void Describe(Schema<UiPostMatchSetupLobby>& schema);

private:
  Ref<Node> m_playerSpawnPoint;
  float m_playerDistance = 1;   // metres
  float m_playerRotation = 30;  // degrees away from looking along -z
  std::vector<Ref<Node>> m_playerModels;
};

/// The root of the scene that is shown after a match. It shows one of its setups at a time.
class EndMatch : public ZanterBehaviour {
public:
  enum class PostMatchSetup : int32_t { Podium, Lobby, FansProgression };

  struct SetupData {
    PostMatchSetup setupType = PostMatchSetup::Podium;
    Ref<UiPostMatchSetupBase> setup;
    static void Describe(Schema<SetupData>& schema);
  };

  /// None when the scene has no such setup.
  Ref<UiPostMatchSetupBase> GetSetup(PostMatchSetup setup) const;
  /// In the scene that is loaded; none without it, and when the setup is of another class.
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
