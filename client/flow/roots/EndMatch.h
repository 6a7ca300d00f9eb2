#pragma once
#include "engine/object/Node.h"

namespace Engine {
class Camera;
}

namespace Zanter {
using namespace Engine;
struct SpawnInfoMessageData;

/// A view of the scene behind the screens that follow a match.
class UiPostMatchSetupBase : public Component {
public:
  void EnableCamera(bool enable);

  static void Describe(Schema<UiPostMatchSetupBase>& schema);

private:
  Ref<Camera> m_setupCamera;
};

class UiPostMatchSetupPodium : public UiPostMatchSetupBase {
public:
  /// Puts the player's model on the next free place. False when there is none left.
  bool DisplayPlayerModel(const SpawnInfoMessageData& player);

  static void Describe(Schema<UiPostMatchSetupPodium>& schema);

private:
  std::vector<Ref<Node>> m_playerSpawnPositions;
  size_t m_currentSpawnPosition = 0;
};

/// The root of the scene that is shown after a match. It shows one of its setups at a time.
class EndMatch : public Component {
public:
  enum class PostMatchSetup : int32_t { Podium, Lobby, FansProgression };

  struct SetupData {
    PostMatchSetup setupType = PostMatchSetup::Podium;
    Ref<UiPostMatchSetupBase> setup;
    static void Describe(Schema<SetupData>& schema);
  };

  /// None when the scene has no such setup.
  Ref<UiPostMatchSetupBase> GetSetup(PostMatchSetup setup) const;
  void ShowSetup(PostMatchSetup setup);
  void HideAllSetups();

  static void Describe(Schema<EndMatch>& schema);

private:
  std::vector<SetupData> m_setupData;
};

}  // namespace Zanter
