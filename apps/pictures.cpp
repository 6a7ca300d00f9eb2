// Plays the game from the menus to the podium, and takes the pictures for the README. The game server runs in the same
// process, and the game runs as fast as possible.
//
//     build/dev/pictures FOLDER [FILM]      saves the frames of a few seconds of the fight to the folder FILM
#include "apps/common/UnattendedGame.h"
#include "apps/common/Usage.h"
#include "base/utils/LayerInfo.h"
#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/data/Picture.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/log/LogListener.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

#include <cstdio>
#include <fstream>

using namespace Engine;
using namespace Zanter;
namespace fs = std::filesystem;

namespace {

constexpr int FramesPerMove = 4;  // frames per move of the player; the film has one picture per move, 15 per second
constexpr int FilmLength = 75;    // number of pictures

/// A game with an empty data folder, a simulated gamepad and a camera.
class SimulatedPlayer : public SteppedGame {
public:
  SimulatedPlayer(fs::path folder, std::vector<std::string> arguments)
      : SteppedGame({.m_seed = 3, .m_arguments = std::move(arguments), .m_draws = true}), m_folder(std::move(folder)) {
    Renderer::Of(GetWorld()).m_drawsOnDemand = true;
  }

  /// Plays these lines of an input script.
  void Play(const std::string& lines) {
    InputScript script(lines + "\n+0 quit");
    std::optional<std::string> failure;
    if (!script.Error().empty()) failure = script.Error();
    script.m_view = std::make_unique<CanvasSearch>(Canvases::Of(GetWorld()));
    script.m_quit = [&](const std::string& reason) { failure = reason; };
    GetInput().AddSource(script);
    while (!failure) Frame();
    GetInput().RemoveSource(script);
    if (!failure->empty()) throw std::runtime_error(*failure);
  }

  void TakePicture(const std::string& name) { Save(m_folder / (name + ".jpg"), 85); }
  void Save(const fs::path& file, int quality) {
    const std::optional<Picture> picture = Renderer::Of(GetWorld()).Capture();
    if (!picture || !(std::ofstream(file, std::ios::binary) << TextOf(WriteJpeg(*picture, quality)))) {
      throw std::runtime_error("can't write " + file.string());
    }
  }

private:
  const fs::path m_folder;
};

Vec3 ChestOf(const PawnProto& skater) { return skater.GetNode().Position() + Vec3::Up * 1.2f; }

/// Rates how good a picture of the current moment would be. Skaters that are close and fully visible count most,
/// especially opponents of the player.
float Interest(const GameManager& match) {
  const View view = CameraSystem::InGame()->GetNode().Find<Camera>()->GetView();
  const Vec3 eye = view.m_toCamera.Inverse().TransformPoint({});
  float sum = 0;
  for (const Ref<ProtoNetworkComponent>& pawn : match.PlayerList()) {
    const PawnProto& skater = *pawn->PawnProto();
    const Vec3 chest = ChestOf(skater), at = view.ToViewport(chest);
    const bool isInView = at.z > 2.5f && at.x > 0.15f && at.x < 0.85f && at.y > 0.2f && at.y < 0.9f;
    if (!isInView || skater.IsDead() || &skater == match.LocalPawnProto()) continue;
    const QueryFilter walls{.m_layers = LayerMask(1u << LayerInfo::WorldLayerID)};
    if (skater.World().Collision().Raycast({eye, chest - eye}, Distance(eye, chest), walls)) continue;
    const bool isFriend = skater.GetTeamId() == match.LocalPawnProto()->GetTeamId();
    sum += (isFriend ? 1.0f : 2.0f) / (Max(at.z, 4) * at.z);
  }
  return sum;
}

Vec3 NearestOpponent(const GameManager& match) {
  const PawnProto& self = *match.LocalPawnProto();
  Vec3 nearest{1000, 0, 0};
  for (const Ref<ProtoNetworkComponent>& pawn : match.PlayerList()) {
    const PawnProto& skater = *pawn->PawnProto();
    const Vec3 offset = ProjectOnPlane(ChestOf(skater) - ChestOf(self), Vec3::Up);
    if (skater.GetTeamId() != self.GetTeamId() && !skater.IsDead() && offset.Length() < nearest.Length())
      nearest = offset;
  }
  return nearest;
}

/// Returns the script for turning towards an opponent, skating to them and attacking.
std::string MoveAgainst(Vec3 offset, int move) {
  const Vec3 view = ProjectOnPlane(CameraSystem::InGame()->GetNode().Forward(), Vec3::Up);
  const float turn = Clamp(SignedAngle(view, offset, Vec3::Up) / 30, -1, 1);
  const bool skates = offset.Length() > 2.2f, strikes = offset.Length() < 3.2f && move % 4 < 2;
  return Format("0 PadRightX {0}\n0 PadLeftY {1}\n0 PadRightTrigger {2}", turn, int(skates), int(strikes));
}

/// Plays until the end of the match. Takes a picture of the best moment and a film of the first fight.
void Fight(SimulatedPlayer& player, const fs::path& film) {
  const auto isFight = [&] { return player.Match() && GameModeBase::Running() && GameModeBase::Running()->IsInGame(); };
  if (!player.RunUntil(isFight, 120)) throw std::runtime_error("no fight begins");
  float best = 0;
  int filmed = film.empty() ? FilmLength : 0;
  for (int move = 0; isFight(); ++move) {
    const GameManager& match = *player.Match();
    const Vec3 offset = NearestOpponent(match);
    const float interest = match.LocalPawnProto()->IsDead() ? 0 : Interest(match);
    if (interest > best * 1.2f && offset.Length() < 8) {
      best = interest;
      player.TakePicture("fight");
    }
    if (filmed < FilmLength && (filmed > 0 || best > 0)) player.Save(film / Format("{0}.jpg", 100 + filmed++), 95);
    player.Play(MoveAgainst(offset, move));
    player.RunFrames(FramesPerMove - 1);
  }
  if (best == 0) throw std::runtime_error("no opponent has come near");
  player.Play("0 PadRightX 0\n0 PadLeftY 0\n0 PadRightTrigger 0");
}

void PlayTutorial(const fs::path& folder) {
  SimulatedPlayer player(folder, {"-afk"});
  player.Play(
      "+ click acceptTerms\n+ click acceptPrivacy\n+ click btnContinue\n+ click FTUE_BetaDisclaimer/btnContinue\n"
      "+ wait Hud\n+2 click btnContinue");
  player.RunFrames(120);
  player.TakePicture("tutorial");
}

void PlayMatch(const fs::path& folder, const fs::path& film) {
  SimulatedPlayer player(folder, {"-afk", "-skiponboarding"});
  const auto visit = [&](const std::string& script, const std::string& name) {
    player.Play(script);
    player.RunFrames(180);
    player.TakePicture(name);
  };
  visit("+ wait MainMenu", "menu");
  visit("+ click btnWardrobe", "wardrobe");
  player.Play("+ Escape tap\n+ click btnPlay\n+ click btnReady");
  Fight(player, film);
  visit("+ wait PostMatchPodium", "podium");
}

}  // namespace

int main(int count, char** arguments) try {
  if (const auto code = PrintUsage(count, arguments, "pictures [FOLDER [FILM]]")) return *code;
  const fs::path folder = count > 1 ? arguments[1] : "docs/pictures", film = count > 2 ? arguments[2] : "";
  PrintLogMessages(false);  // the terminal only shows errors
  fs::create_directories(folder);
  if (!film.empty()) fs::create_directories(film);
  PlayTutorial(folder);
  PlayMatch(folder, film);
  std::printf("%s/{tutorial,menu,wardrobe,fight,podium}.jpg\n", folder.c_str());
} catch (const std::exception& error) {
  std::fprintf(stderr, "No pictures: %s\n", error.what());
  return 1;
}
