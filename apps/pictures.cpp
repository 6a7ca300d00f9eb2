// Plays a match against bots and takes the pictures of it that the documents show. The game server runs in here as
// well, and time goes as fast as both can think.
//
//     build/dev/pictures docs/pictures
#include "apps/common/UnattendedGame.h"
#include "client/input/camera/CameraSystem.h"
#include "client/match/root/GameManager.h"
#include "client/pawn/view/ProtoNetworkComponent.h"
#include "engine/content/Content.h"
#include "engine/data/Picture.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

#include <cstdio>
#include <fstream>
#include <set>

using namespace Engine;
using namespace Zanter;

namespace {

struct Shot {
  const char* m_name;
  Vec3 m_place;
  Vec2 m_turn;               // down and to the right, in degrees
  bool m_isPlayers = false;  // through the player's eyes
  float m_best = 0;
};

/// Skaters of all teams, near and in full view, make a good picture; most of all the player's foes.
float Interest(const View& view, const GameManager& match) {
  const Vec3 eye = view.m_toCamera.Inverse().Point({});
  float sum = 0;
  std::set<uint8_t> teams;
  for (const Ref<ProtoNetworkComponent>& pawn : match.PlayerList()) {
    const PawnProto& skater = *pawn->PawnProto();
    const Vec3 chest = skater.GetNode().Position() + Vec3::Up * 1.2f, at = view.ToViewport(chest);
    const bool isInView = at.z > 2.5f && at.x > 0.08f && at.x < 0.92f && at.y > 0.2f && at.y < 0.9f;
    if (!isInView || &skater == match.LocalPawnProto()) continue;
    const QueryFilter walls{.m_layers = LayerMask(1)};
    if (skater.World().Collision().CastRay({eye, chest - eye}, Distance(eye, chest), walls)) continue;
    const bool isFriend = skater.GetTeamId() == match.LocalPawnProto()->GetTeamId();
    sum += (isFriend ? 1.0f : 2.0f) / (Max(at.z, 3) * at.z);
    teams.insert(skater.GetTeamId());
  }
  return sum * float(teams.size());
}

class Photographer {
public:
  explicit Photographer(UnattendedGame& match) : m_match(match) {
    m_camera->m_order = 1;
    m_camera->m_effects = match.GetWorld().Get<Content>()->Load<EffectVolume>("Global/ArenaEffects");
  }

  /// Takes the shot when it is better than the one before.
  void Try(Shot& shot, const std::filesystem::path& file) {
    const GameManager& match = *m_match.Match();
    m_camera->GetNode().SetWorldPose({shot.m_place, Quat::FromEuler(shot.m_turn.x, shot.m_turn.y, 0)});
    const Camera& camera = shot.m_isPlayers ? *CameraSystem::InGame()->GetNode().Find<Camera>() : *m_camera;
    const float interest = Interest(camera.GetView(), match);
    if (interest < shot.m_best * 1.1f || interest == 0) return;
    shot.m_best = interest;

    const Ref<Node> arms = match.LocalPawnProto()->ProtoBB().CurrentProtoVisual();  // only he sees them
    m_camera->GetNode().SetActive(!shot.m_isPlayers);
    arms->SetActive(shot.m_isPlayers);
    const std::optional<Picture> picture = Renderer::Of(m_match.GetWorld()).Capture();
    arms->SetActive(true);
    m_camera->GetNode().SetActive(false);
    if (!picture || !(std::ofstream(file, std::ios::binary) << TextOf(WriteJpeg(*picture, 85)))) {
      throw std::runtime_error("can't write " + file.string());
    }
  }

private:
  UnattendedGame& m_match;
  const Ref<Camera> m_camera = m_match.GetWorld().Create("Photographer")->Add<Camera>();
};

}  // namespace

int main(int count, char** arguments) {
  const std::filesystem::path folder = count > 1 ? arguments[1] : "docs/pictures";
  std::filesystem::create_directories(folder);
  UnattendedGame match({.m_seed = 3, .m_arguments = {"-afk"}, .m_draws = true});
  Renderer::Of(match.GetWorld()).m_drawsOnDemand = true;
  while (!match.Match()) match.Frame();

  Shot shots[] = {{"yard", {-19, 7.5f, 9}, {19, 118}},
                  {"middle", {-5.5f, 2.7f, -5}, {11, 42}},
                  {"zone-a", {-18.5f, 2.2f, -5}, {9, 42}},
                  {"zone-c", {18.5f, 1.7f, -4}, {5, -55}},
                  {"player", {}, {}, true}};
  InputScript player("30 W down\n32.7 W up");  // into the middle
  match.GetWorld().Get<Input>()->AddSource(player);
  Photographer photographer(match);
  for (int frame = 0; frame < 90 * 60; ++frame) {
    match.Frame();
    if (frame < 25 * 60 || frame % 5) continue;
    for (Shot& shot : shots) photographer.Try(shot, folder / (std::string(shot.m_name) + ".jpg"));
  }
  for (const Shot& shot : shots) std::printf("%s/%s.jpg\n", folder.c_str(), shot.m_name);
}
