// Writes what somebody hears round whom a skater rolls, jumps and falls, as a WAV file:
//
//     build/dev/listen heard.wav
#include "engine/app/TestApp.h"
#include "engine/sound/OpenAlDevice.h"
#include "engine/sound/Recording.h"
#include "engine/sound/Sounds.h"

#include <cstdio>
#include <fstream>

using namespace Engine;

int main(int count, char** arguments) {
  if (count != 2) {
    std::fprintf(stderr, "listen FILE.wav\n");
    return 2;
  }
  TestApp app({.m_step = 0.02});
  World& world = app.GetWorld();
  world.AddScene("Yard", std::make_unique<Node>("Yard"));
  auto memory = std::make_unique<OpenAlDevice>(app.GetContent(), OpenAlDevice::Output::Memory);
  OpenAlDevice& device = *memory;
  Sounds sounds(world, std::move(memory));
  const Ref<Node> skater = world.Create("Skater"), ears = world.Create("Ears");
  sounds.Add(skater, "Skater");
  sounds.SetListener(ears);

  const struct {
    float m_time;
    const char* m_sound;
  } script[] = {{0, "Roll"}, {2, "Jump"}, {2.6f, "Land"}, {4, "Grind"}, {6, "Jump"}, {6.5f, "Fall"}, {7, "Whistle"}};
  const auto* next = std::begin(script);
  Recording heard{.m_rate = OpenAlDevice::Rate, .m_channels = 2};
  for (float time = 0; time < 8; time += 0.02f) {
    skater->SetPosition(Quat::FromEuler(0, 90 * time, 0) * Vec3{0, 0, 5});
    while (next != std::end(script) && next->m_time <= time) sounds.Post(next++->m_sound, skater);
    if (time > 5.5f) sounds.Act("Grind", skater, SoundAction::Stop, 200);
    if (time > 6.5f) sounds.Act("Roll", skater, SoundAction::Stop, 500);
    app.Frame();
    const std::vector<int16_t> samples = device.Render(0.02f);
    heard.m_samples.insert(heard.m_samples.end(), samples.begin(), samples.end());
  }
  if (std::ofstream(arguments[1], std::ios::binary) << TextOf(heard.Write())) return 0;
  std::fprintf(stderr, "can't write %s\n", arguments[1]);
  return 1;
}
