// Moves a character controller over a course and prints it as a picture of letters, seen from the side. An introduction
// to colliders, physics queries and movement.
//
//     build/dev/obstacle-course
#include "engine/app/TestApp.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

using namespace Engine;

const char* const Course = R"({
  "children": [
    { "name": "Floor", "position": [10, -0.5, 0], "components": [ { "type": "BoxCollider", "size": [24, 1, 4] } ] },
    { "name": "First step", "position": [5, 0.15, 0], "components": [ { "type": "BoxCollider", "size": [4, 0.3, 4] } ] },
    { "name": "Second step", "position": [5.5, 0.45, 0], "components": [ { "type": "BoxCollider", "size": [3, 0.3, 4] } ] },
    { "name": "Ramp", "position": [11, 0, 0], "rotation": [0, 0, 30], "components": [ { "type": "BoxCollider", "size": [4, 1, 4] } ] },
    { "name": "Bridge", "position": [15, 2.5, 0], "components": [ { "type": "BoxCollider", "size": [2, 0.5, 4] } ] },
    { "name": "Wall", "position": [19, 0.4, 0], "components": [ { "type": "BoxCollider", "size": [0.5, 0.8, 4] } ] },
    { "name": "CharacterController", "position": [0, 2, 0], "components": [ { "type": "CharacterController" } ] }
  ]
})";

int main() {
  TestApp::Setup setup;
  setup.m_content = std::filesystem::temp_directory_path() / "obstacle-course";
  std::filesystem::create_directories(setup.m_content / "Scenes");
  std::ofstream(setup.m_content / "Scenes/Course.json") << Course;
  TestApp app(setup);
  app.Load("Course");

  // Each letter is a quarter of a metre wide and half a metre high.
  constexpr int columns = 84, rows = 9;
  std::string picture[rows];
  const Physics& physics = Physics::Of(app.GetWorld());
  const Ref<CharacterController> walker = app.GetWorld().Find<CharacterController>();
  std::vector<ColliderId> found;
  const ColliderId itself[] = {walker->Handle()};
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const Vec3 cell{float(column) * 0.25f, float(row) * 0.5f - 0.75f, 0};
      physics.Overlap(Shape::OfSphere(0.05f), cell, {}, found, {.m_ignored = itself});
      picture[row] += found.empty() ? ' ' : '#';
    }
  }

  // Eight seconds at 3 m/s, while a downward speed of 6 m/s keeps the character on the ground.
  for (int tick = 0; tick < 480; ++tick) {
    walker->Move(Vec3{3, -6, 0} / 60);
    const Vec3 soles = walker->GetNode().Position();
    const int column = RoundToInt(soles.x * 4), row = FloorToInt(soles.y * 2 + 2.02f);
    if (column < columns && row < rows) picture[row][size_t(column)] = walker->IsGrounded() ? 'o' : '.';
  }
  for (int row = rows - 1; row >= 0; --row) std::printf("%s\n", picture[row].c_str());
  std::printf("The wall has stopped the walker at %.2f m.\n", walker->GetNode().Position().x);
}
