// Draws a place for skating and saves the picture. An introduction to scenes, materials and lights.
//
//     build/dev/skate-spot spot.png
#include "engine/animation/Animator.h"
#include "engine/app/TestApp.h"
#include "engine/data/Picture.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

#include <cstdio>
#include <fstream>

using namespace Engine;

const char* const Spot = R"({
  "children": [
    { "name": "Camera", "position": [-5.5, 2.3, -5], "rotation": [9, 42, 0],
      "components": [ { "type": "Camera", "postProcessing": "Effects" } ] },
    { "name": "Sun", "rotation": [38, -62, 0],
      "components": [ { "type": "Light", "kind": "Sun", "colour": "#FFE2C0", "brightness": 2.6 } ] },
    { "name": "Sky",
      "components": [ { "type": "Sky", "above": "#3C6EB4", "horizon": "#C9D6E2", "below": "#77736C", "brightness": 0.8 } ] },

    { "name": "Floor", "position": [0, -0.5, 0], "scale": [40, 1, 40],
      "components": [ { "type": "Model", "mesh": "Meshes/box", "materials": ["Materials/floor"], "castsShadow": false } ] },
    { "name": "Back", "position": [0, 1.5, 12], "scale": [40, 3, 0.5],
      "components": [ { "type": "Model", "mesh": "Meshes/box", "materials": ["Materials/concrete"] } ] },
    { "name": "Side", "position": [14, 1.5, 0], "scale": [0.5, 3, 40],
      "components": [ { "type": "Model", "mesh": "Meshes/box", "materials": ["Materials/panel"] } ] },

    { "name": "Pipe", "position": [0, 0, 9], "scale": [8, 1, 1],
      "components": [ { "type": "Model", "mesh": "Meshes/quarterpipe", "materials": ["Materials/plywood"] } ] },
    { "name": "Ramp", "position": [6, 0, 1], "rotation": [0, 90, 0], "scale": [3, 1, 1],
      "components": [ { "type": "Model", "mesh": "Meshes/ramp", "materials": ["Materials/plywood"] } ] },
    { "name": "Ledge", "position": [-4, 0, 3], "rotation": [0, 70, 0], "scale": [4, 1, 1],
      "components": [ { "type": "Model", "mesh": "Meshes/ledge", "materials": ["Materials/concrete"] } ] },
    { "name": "Rail", "position": [1.5, 0, -3], "rotation": [0, 40, 0],
      "components": [ { "type": "Model", "mesh": "Meshes/rail", "materials": ["Materials/steel"] } ] },
    { "name": "Glass", "position": [8.5, 1, 6], "rotation": [0, 20, 0], "scale": [4, 2, 0.05],
      "components": [ { "type": "Model", "mesh": "Meshes/box", "materials": ["Materials/glass"], "castsShadow": false } ] },

    { "name": "Zone", "position": [2, 0, 3], "rotation": [0, 45, 0], "scale": [5, 1, 5],
      "components": [ { "type": "Model", "mesh": "Meshes/plane", "materials": ["Materials/paint-zone-a"] } ],
      "children": [ { "name": "Light", "position": [0, 0.03, 0], "scale": [1.1, 0.5, 1.1],
        "components": [ { "type": "Model", "mesh": "Meshes/ring", "materials": ["Materials/neon"] } ] } ] },

    { "name": "Blue 1", "use": "Templates/Skaters/Body", "position": [-3.2, 0, -1.5], "rotation": [0, 60, 0],
      "components": [ { "type": "Animator", "parameters": { "NormZVelocity": 1 } } ] },
    { "name": "Blue 2", "use": "Templates/Skaters/Body", "position": [0.2, 0, 3.4], "rotation": [0, 150, 0],
      "components": [ { "type": "Animator", "parameters": { "NormXVelocity": 1 } } ] },
    { "name": "Red 1", "use": "Templates/Skaters/Body", "position": [4.4, 0, 2.2], "rotation": [0, -70, 0],
      "components": [ { "type": "Animator", "parameters": { "NormZVelocity": 1, "Attack": 1 } } ] }
  ]
})";

int main(int count, char** arguments) {
  TestApp::Setup setup{.m_draws = true};  // draws into memory, without a window or a graphics card
  setup.m_content = std::filesystem::temp_directory_path() / "skate-spot";
  std::filesystem::create_directories(setup.m_content / "Scenes");
  std::ofstream(setup.m_content / "Scenes/Spot.json") << Spot;
  std::ofstream(setup.m_content / "Effects.json") << R"({ "type": "PostProcessing", "bloom": 0.25 })";
  TestApp app(setup);
  app.GetContent().AddFolder(AppOptions::Parse({}).m_content);  // for the game's materials
  const Ref<Scene> spot = app.Load("Spot");

  // Shows the skaters in the middle of their movements, in the colours of two teams.
  for (const Ref<Animator>& skater : spot->Root().FindAll<Animator>()) {
    skater->Step(0.26f);
    const bool isBlue = skater->GetNode().Path().starts_with("Blue");
    const Ref<SkinnedModel> top = skater->GetNode().Child("Team")->Find<SkinnedModel>();
    top->SetValue("colour", isBlue ? Colour{0.16f, 0.42f, 0.95f} : Colour{0.95f, 0.25f, 0.15f});
  }
  app.Frame();

  const char* file = count > 1 ? arguments[1] : "spot.png";
  const std::optional<Picture> picture = Renderer::Of(app.GetWorld()).Capture();
  if (!picture || !(std::ofstream(file, std::ios::binary) << TextOf(WritePng(*picture)))) {
    std::fprintf(stderr, "can't write %s\n", file);
    return 1;
  }
  std::printf("The picture is in %s.\n", file);
}
