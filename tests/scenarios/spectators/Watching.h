#pragma once
#include "shared/assets/GlobalConfigsAsset.h"
#include "tests/common/WrittenContent.h"
#include "tests/scenarios/LocalMatch.h"

namespace Zanter {

/// A running match in which tests simulate events that its server never sends.
class Watching : public testing::Test {
protected:
  void SetUp() override {
    ASSERT_TRUE(m_match.Join());
    m_match.Run(0.2);
  }
  static GameManager& Root() { return *Main::Instance->GameManager(); }
  static GlobalConfigsAsset& Configs() { return *Main::Instance->GlobalConfigsAsset(); }
  World& GetWorld() { return m_match.m_client.GetWorld(); }
  Ref<Node> Make(const std::string& json) { return GetWorld().Instantiate(m_written.Write<Node>(json)); }

  LocalMatch m_match;
  WrittenContent m_written{m_match.m_client.GetContent()};
};

}  // namespace Zanter
