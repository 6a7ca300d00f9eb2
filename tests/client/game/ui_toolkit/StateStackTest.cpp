#include "client/game/ui_toolkit/states/StateMachineManager.h"
#include "engine/text/Format.h"
#include "tests/common/BindingFixture.h"

using namespace Zanter;
using namespace Velk::Corvale::Orvix;
using testing::HasSubstr;

namespace {

/// A state with one scene, which has the same name as the asset.
struct LetterState : StateConfiguration {
  int32_t GetID() const override { return Name().front(); }
  std::vector<std::string> GetScenesToLoad() const override { return {GetRootSceneName()}; }
  std::string GetRootSceneName() const override { return std::string(Name()); }
};

/// A menu with the screens A, B and C and the popup P. Each takes half a second to appear.
class StateStack : public BindingFixture {
protected:
  StateStack() : BindingFixture(Menu()) { g_types.Add<LetterState>(); }

  static FileTexts Menu() {
    FileTexts files;
    for (const std::string name : {"A", "B", "C", "P"}) {
      files["States/" + name] = Format(R"({{ "type": "LetterState", "previousStateExitBehaviour": "{0}" }})",
                                       name == "P" ? "DisableInput" : "Disable");
      files["Scenes/" + name] =
          R"({ "children": [ { "name": "state", "components": [ { "type": "Canvas" }, { "type": "Group" },
        { "type": "UITweenAlpha", "manuallyUpdated": true, "duration": 0.5 }, { "type": "UIAnimationProviderTween" },
        { "type": "UIAnimationSequencer", "animations": [ { "provider": "." } ] },
        { "type": "BackStateButton", "allowPhoneInput": true },
        { "type": "State", "transitionInSequencer": ".", "defaultStartConfig": "States/)" +
          name + R"(", "stateType": ")" + (name == "P" ? "Popup" : "Screen") + "\" } ] } ] }";
    }
    return files;
  }

  Ref<StateConfiguration> Config(char name) {
    return m_app.GetContent().Load<StateConfiguration>(std::string("States/") + name);
  }
  void Push(std::string_view names) {
    for (const char name : names) m_states.PushState(*Config(name));
  }
  /// Returns the loaded states: "a" is hidden, "A" is visible, "A!" also accepts input.
  std::string After(int frames) {
    m_app.RunFrames(frames);
    std::string states;
    for (const char name : {'A', 'B', 'C', 'P'}) {
      const Ref<Scene> scene = m_world.FindScene(std::string(1, name));
      if (!scene) continue;
      const Ref<Group> group = scene->Find<Group>();
      states += group->IsActive() ? name : char(std::tolower(name));
      if (group->IsActive() && group->m_takesInput) states += '!';
    }
    return states;
  }
  /// Waits until a state is on top. Scenes are loaded by another thread, which can take any number of frames.
  std::string Settled(char top) {
    const auto isThere = [&] {
      return m_states.IsStateOnTop(*Config(top), false) && m_states.lastInQueue() == Config(top);
    };
    EXPECT_TRUE(m_app.RunUntil(isThere, 600));
    return After(40);
  }
  StateMachineManager& m_states = StateMachineManager::instance();
};

TEST_F(StateStack, PushesAreShownInOrderAndBackReturnsThroughTheStack) {
  Push("ABC");
  EXPECT_EQ(Settled('C'), "abC!");
  EXPECT_EQ(m_world.FindScene("C")->Find<Canvas>()->m_order, 20);
  Push("C");
  EXPECT_THAT(m_log, HasSubstr("Already in state 'C'"));
  for (int i = 0; i < 3; ++i) m_states.BackToPreviousStateOnStack();
  EXPECT_EQ(After(10), "aB") << "no input while another is waiting";
  EXPECT_EQ(Settled('A'), "A!");
}

TEST_F(StateStack, PopupsKeepThePreviousStateVisible) {
  Push("AP");
  EXPECT_EQ(Settled('P'), "AP!");
  m_app.GetInput().m_raw.Raise({.m_element = Element::Escape, .m_value = 1});
  EXPECT_EQ(After(3), "A!");
}

TEST_F(StateStack, JumpsShowOnlyTheLastState) {
  const Ref<StateConfiguration> twice[] = {Config('A'), Config('A')}, path[] = {Config('A'), Config('B'), Config('C')};
  m_states.JumpToState(twice, false);
  EXPECT_EQ(After(5), "");
  m_states.JumpToState(path, false);
  const auto isAtEnd = [&] {
    EXPECT_THAT(After(0), testing::Not(testing::ContainsRegex("[AB]")));
    return m_states.IsStateOnTop(*Config('C'), false);
  };
  EXPECT_TRUE(m_app.RunUntil(isAtEnd, 600));
  EXPECT_EQ(After(40), "abC!");
  Push("A");
  EXPECT_EQ(Settled('A'), "A!") << "what was above it is unloaded";
}

TEST_F(StateStack, APreloadedStateStaysHiddenUntilItIsPushed) {
  m_states.PreloadState(*Config('B'));
  EXPECT_TRUE(m_app.RunUntil([&] { return Config('B')->preloadProgress() == 100 && !Config('B')->preloading(); }, 600));
  EXPECT_EQ(After(2), "b");
  Push("B");
  EXPECT_EQ(Settled('B'), "B!");
  m_states.ClearStack(StateConfiguration::ExitBehviour::Unload, true);
  EXPECT_EQ(After(3), "");
}

}  // namespace
