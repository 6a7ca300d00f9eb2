// Makes the pictures of the game that its documents show: skaters in the yard, from a few places.
//
//     build/dev/pictures docs/pictures
#include "client/ClientTypes.h"
#include "engine/animation/Animator.h"
#include "engine/app/TestApp.h"
#include "engine/data/Picture.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/type/Types.h"

#include <cstdio>
#include <fstream>

using namespace Engine;

namespace {

const Colour Blue{0.16f, 0.42f, 0.95f}, Red{0.95f, 0.25f, 0.15f}, Yellow{0.95f, 0.7f, 0.1f};

const struct {
  Vec3 m_place;
  float m_heading;  // in degrees
  Colour m_team;
  const char* m_movement;
} Skaters[] = {
    {{-1.6f, 1, -1.2f}, 40, Blue, "NormZVelocity"}, {{1.4f, 1, 1.5f}, -130, Red, "Attack"},
    {{0.4f, 0.5f, -6}, 0, Blue, "NormZVelocity"},   {{-12.5f, 0, 1}, -150, Yellow, "NormXVelocity"},
    {{-15, 0, -1.5f}, 50, Red, "NormZVelocity"},    {{-8, 0, -7}, -30, Yellow, "NormZVelocity"},
    {{7, 0, -5}, -60, Red, "NormZVelocity"},        {{9, 0, 8}, 200, Blue, "NormZVelocity"},
};

const struct {
  const char* m_name;
  Vec3 m_place;
  Vec2 m_turn;  // down and to the right, in degrees
} Shots[] = {
    {"yard", {-18, 6.6f, -18.5f}, {17, 43}},
    {"middle", {-3.5f, 3, -9.5f}, {13, 20}},
    {"zone", {-18.5f, 2.2f, -5}, {9, 42}},
};

void AddSkaters(App& app) {
  for (const auto& skater : Skaters) {
    const Ref<Node> body = app.GetWorld().Adopt(app.GetContent().Build("Templates/Skaters/Body"));
    body->SetPosition(skater.m_place);
    body->SetRotation(Quat::FromEuler(0, skater.m_heading, 0));
    body->Child("Team")->Find<SkinnedModel>()->SetValue("colour", skater.m_team);
    const Ref<Animator> animator = body->Find<Animator>(In::Children);
    animator->Set(skater.m_movement, 1);
    animator->Step(0.26f);  // into the middle of the movement
  }
}

bool Save(const std::filesystem::path& file, const std::optional<Picture>& picture) {
  if (picture && std::ofstream(file, std::ios::binary) << TextOf(WriteJpeg(*picture, 85))) {
    std::printf("%s\n", file.c_str());
    return true;
  }
  std::fprintf(stderr, "can't write %s\n", file.c_str());
  return false;
}

}  // namespace

int main(int count, char** arguments) {
  const std::filesystem::path folder = count > 1 ? arguments[1] : "docs/pictures";
  std::filesystem::create_directories(folder);
  Zanter::AddClientTypes(g_types);
  TestApp app({.m_draws = true});  // into memory: no window, no graphics card
  if (!app.Load("Map_Yard")) return 1;
  AddSkaters(app);

  EffectVolume effects;
  effects.m_bloom = 0.25f;
  const Ref<Camera> camera = app.GetWorld().Create("Camera")->Add<Camera>();
  camera->m_effects = &effects;
  for (const auto& shot : Shots) {
    camera->GetNode().SetPosition(shot.m_place);
    camera->GetNode().SetRotation(Quat::FromEuler(shot.m_turn.x, shot.m_turn.y, 0));
    app.Frame();
    if (!Save(folder / (std::string(shot.m_name) + ".jpg"), Renderer::Of(app.GetWorld()).Capture())) return 1;
  }
}
