// Opens a window and prints the input that it receives, in the format of the scripts that `--input` plays.
#include "engine/device/Device.h"
#include "engine/world/Clock.h"

#include <cstdio>

using namespace Engine;

namespace {

void Print(const InputEvent& event, double begin) {
  const float x = event.m_position.x, y = event.m_position.y;
  std::printf("%.3f  ", event.m_time - begin);
  switch (event.m_kind) {
    case InputKind::Change: std::printf("%s %g\n", std::string(NameOf(event.m_element)).c_str(), event.m_value); break;
    case InputKind::Point: std::printf("mouse %.4f %.4f\n", x, y); break;
    case InputKind::FingerDown: std::printf("finger %d down %.4f %.4f\n", event.m_device, x, y); break;
    case InputKind::FingerMove: std::printf("finger %d at %.4f %.4f\n", event.m_device, x, y); break;
    case InputKind::FingerUp: std::printf("finger %d up\n", event.m_device); break;
    case InputKind::Text: std::printf("text %s\n", event.m_text.c_str()); break;
    case InputKind::Unfinished: std::printf("# unfinished text %s\n", event.m_text.c_str()); break;
    case InputKind::FocusLost: std::printf("focus lost\n"); break;
    case InputKind::FocusGained: std::printf("focus gained\n"); break;
    case InputKind::PadAdded: std::printf("# %s, model %s\n", event.m_text.c_str(), event.m_model.c_str()); break;
    case InputKind::PadRemoved: std::printf("pad unplugged\n"); break;
  }
}

}  // namespace

int main() {
  const auto device = Device::Open({.m_title = "Input"});
  SystemClock clock;
  std::vector<InputEvent> events;
  for (const double begin = clock.Now(); device->HasWindow() && !device->IsClosing(); clock.Sleep(0.01)) {
    events.clear();
    device->ExpectText();
    device->Poll(clock.Now(), events);
    for (const InputEvent& event : events) Print(event, begin);
    std::fflush(stdout);
  }
}
