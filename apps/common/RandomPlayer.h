#pragma once
#include "engine/math/Random.h"
#include "engine/text/Format.h"

/// Returns an input script that skates, turns and fights for this many seconds.
inline std::string RandomPlayer(Engine::Random& random, int seconds) {
  constexpr const char* Keys[] = {"W", "W",     "W",         "A", "S",      "D",      "E",     "E",
                                  "Q", "Space", "LeftShift", "R", "Digit1", "Digit2", "Digit3"};
  std::string script;
  for (int second = 0; second < seconds; ++second) {
    const char* key = Keys[random.Int(0, int(std::size(Keys)))];
    script += Engine::Format("{0} W down\n{0} {1} down\n{0} PadRightX {2}\n", second, key, random.Float(-0.6f, 0.6f));
    script += Engine::Format("+{0} {1} up\n", random.Float(0.05f, 0.9f), key);
  }
  return script;
}
