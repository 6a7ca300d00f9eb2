// Loads a scene file and prints when its components are woken, started and destroyed. An introduction to the engine.
//
//     build/dev/scene-life
#include "engine/app/TestApp.h"
#include "engine/type/Schema.h"
#include "engine/type/Types.h"

#include <cstdio>
#include <fstream>

using namespace Engine;

// A component is a class with some callbacks. The scene file below sets the values of its fields.
class Door : public Component {
public:
  Event<> m_opened;
  void Open() {
    Print("opens");
    m_opened.Raise();
  }
  void Ring() { Print("rings"); }

  static void Describe(Schema<Door>& schema) {
    schema.Fields<&Door::m_delay, &Door::m_opened>();
    schema.Calls<&Door::Ring>();  // functions that scene files can call
  }

private:
  void Print(const char* what) {
    std::printf("%5.2f s  %s %s\n", GetWorld().GetTime().Total(), GetNode().Path().c_str(), what);
  }
  void WhenWoken() override { Print("wakes"); }
  void WhenStarted() override {
    Print("starts");
    Run(OpenLater());
  }
  void WhenDisabled() override { Print("is switched off"); }
  void WhenDestroyed() override { Print("ends"); }

  // Functions that take more than one frame are routines.
  Routine OpenLater() {
    co_await Seconds(m_delay);
    Open();
  }

  float m_delay = 1;
};

const char* const House = R"({
  "name": "House",
  "children": [
    { "name": "Gate",
      "components": [ { "type": "Door", "delay": 0.5, "opened": [ { "call": "Bell:Ring" } ] } ],
      "children": [ { "name": "Bell", "components": [ { "type": "Door", "delay": 2 } ] } ] }
  ]
})";

int main() {
  g_types.Module("SceneLife").Add<Door>();

  const std::filesystem::path content = std::filesystem::temp_directory_path() / "scene-life";
  std::filesystem::create_directories(content / "Scenes");
  std::ofstream(content / "Scenes/House.json") << House;

  TestApp app({.m_content = content});  // has no window, and its clock only advances by frames
  app.Load("House");
  app.RunUntil([] { return false; }, 1);
  app.GetScenes().Unload("House");
  app.RunFrames(2);
}
