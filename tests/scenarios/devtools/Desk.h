#pragma once
#include "base/utils/Utils.h"
#include "engine/canvas/core/CanvasSearch.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/input/Input.h"
#include "tests/scenarios/Client.h"

#include <gmock/gmock.h>

/// Plays lines of an InputScript, given without their times, to the end. `frame` runs one frame.
template <class F> void Play(Engine::App& app, std::initializer_list<std::string_view> lines, F frame) {
  std::string text;
  for (const std::string_view line : lines) text += Engine::Format("+ {0}\n", line);
  Engine::InputScript script(text + "+ quit");
  ASSERT_EQ(script.Error(), "");
  std::optional<std::string> failure;
  script.m_view = std::make_unique<Engine::CanvasSearch>(Engine::Canvases::Of(app.GetWorld()));
  script.m_quit = Engine::Bind(&script, [&](const std::string& why) { failure = why; });
  app.GetInput().AddSource(script);
  for (int i = 0; i < 600 && !failure; ++i) frame();
  app.GetInput().RemoveSource(script);
  EXPECT_EQ(failure, "") << text;
}
inline void Play(Engine::App& app, std::initializer_list<std::string_view> lines) {
  Play(app, lines, [&] { app.Frame(); });
}

#define NOT_IN_RETAIL() \
  if (Zanter::Utils::IsInRetail) GTEST_SKIP() << "players have no such key"
