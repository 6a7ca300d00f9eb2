#pragma once
#include "base/core/ZanterBehaviourManagerWrapper.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/common/GameContent.h"

#include <gtest/gtest.h>

namespace Zanter {

/// A world without Main, for scenes of the gallery.
class Stage : public testing::Test {
protected:
  Stage() { m_world.Provide<Content>(m_content); }
  ~Stage() override { m_world.Quit(); }

  /// Loads a page of the gallery without the component that plays it automatically.
  Node& Load(const std::string& page) {
    std::unique_ptr<Node> tree = m_content.Build("Gallery/" + page);
    tree->Child("Demo")->SetActive(false);
    const Ref<Node> root = m_world.Adopt(std::move(tree));
    m_world.Frame();
    return *root;
  }
  void Run(double seconds) {
    for (long frame = std::lround(seconds * 100); frame > 0; --frame) {
      m_clock.Advance(0.01);
      m_world.Frame();
    }
  }

  GameContent m_content;
  SteppedClock m_clock;
  World m_world{m_clock};
};

}  // namespace Zanter
