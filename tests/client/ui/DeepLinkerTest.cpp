#include "client/game/online/social/DeepLinkManager.h"
#include "client/game/ui_toolkit/states/StateMachineManager.h"
#include "client/ui/online/DeepLinkUI.h"
#include "client/ui/online/DeepLinker.h"
#include "tests/common/BindingFixture.h"

namespace {

using namespace Zanter;
using namespace Velk::Corvale;
using Orvix::DeepLinker;
using testing::ElementsAre;
using testing::HasSubstr;

struct LinkedState : Orvix::StateConfiguration {
  int32_t GetID() const override { return Name().front(); }
  std::vector<std::string> GetScenesToLoad() const override { return {GetRootSceneName()}; }
  std::string GetRootSceneName() const override { return std::string(Name()); }
};

/// Links can open the states A and B. The state S is in another folder.
class DeepLinkerTest : public BindingFixture {
protected:
  struct Phone : DeepLink::DeepLinkPlugin {
    std::optional<std::string> getDeepLink() override { return m_link.value(); }
    std::optional<std::string> m_link;  // if it is nullopt, reading the link fails
  };

  DeepLinkerTest() : BindingFixture(Files()) {
    g_types.Add<LinkedState>();
    m_world.Provide<DeepLink::DeepLinkPlugin>(m_phone);
  }
  static FileTexts Files() {
    FileTexts files{
        {"Mock", R"({ "type": "DeepLinkerMock", "filepath": "Links/", "jumpPath": "B,A/B,ShowTransitions" })"}};
    for (const std::string path : {"Links/A", "Links/B", "Secret/S"}) {
      files[path] = R"({ "type": "LinkedState" })";
      files["Scenes/" + path.substr(path.size() - 1)] =
          R"({ "children": [{ "name": "state", "components": [{ "type": "Canvas" }, { "type": "Group" },
               { "type": "State", "defaultStartConfig": ")" +
          path + "\" }] }] }";
    }
    return files;
  }
  std::unique_ptr<DeepLinker> Follow(const std::string& link) {
    m_phone->m_link = link;
    auto linker = std::make_unique<DeepLinker>();
    linker->SetStateConfigurationFilePath("Links/");
    linker->InitaliseLinkData();
    return linker;
  }
  static std::string StatesOf(const Orvix::IDeepLinker& linker) {
    std::string names;
    for (const auto& state : linker.statesInJump()) names += state->Name();
    return names;
  }

  const std::shared_ptr<Phone> m_phone = std::make_shared<Phone>();
};

TEST_F(DeepLinkerTest, NamesAreStatesOfTheFolderOrExtraData) {
  const struct {
    std::string m_link, m_states;
    std::vector<std::string> m_extra;
    bool m_isAnimated = false;
  } cases[] = {{"deeplink://B/ShowTransitions/A/sale", "BA", {"sale"}, true},
               {"deeplink://", "", {}},
               {"deeplink://A//deeplink://B/", "AB", {"", ""}},
               {"../Secret/S/a/A.json", "", {"..", "Secret", "S", "a", "A.json"}}};
  for (const auto& [link, states, extra, isAnimated] : cases) {
    const auto linker = Follow(link);
    EXPECT_EQ(StatesOf(*linker), states) << link;
    EXPECT_EQ(linker->additionalConfigurationData(), extra) << link;
    EXPECT_EQ(linker->showStateTransitions(), isAnimated) << link;
    EXPECT_EQ(linker->hasLink(), link != "deeplink://");
  }
  const auto mock = m_app.GetContent().Load<Orvix::DeepLinkerMock>("Mock");
  mock->InitaliseLinkData();
  EXPECT_EQ(StatesOf(*mock), "B");
  EXPECT_THAT(mock->additionalConfigurationData(), ElementsAre("A/B", "ShowTransitions"));
}

TEST_F(DeepLinkerTest, AJumpIsCompleteOnceWhenItsLastStateIsOnTop) {
  const auto linker = Follow("deeplink://A/B");
  int completions = 0;
  linker->onStateJumpComplete()->AddEvent([&] { ++completions; });
  linker->ExecuteStateJump();
  ASSERT_TRUE(m_app.RunUntil([&] { return completions > 0; }, 600));
  EXPECT_TRUE(Orvix::StateMachineManager::instance().IsStateOnTop(*linker->statesInJump().back(), false));
  m_app.RunFrames(5);
  EXPECT_EQ(completions, 1);
  EXPECT_FALSE(linker->hasLink());
}

TEST_F(DeepLinkerTest, APlatformThatFailsMeansNoLink) {
  m_canvas->Add<DeepLinkUI>();
  m_app.RunFrames(2);
  EXPECT_TRUE(m_app.Shows("App: Skaters"));
  DeepLinker linker;
  linker.InitaliseLinkData();
  EXPECT_FALSE(linker.hasLink());
  EXPECT_THAT(m_log, HasSubstr("Cannot fetch deep link: "));
}

}  // namespace
