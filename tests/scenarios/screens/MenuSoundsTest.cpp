#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/manager/UIManager.h"
#include "engine/sound/Sounds.h"
#include "tests/scenarios/screens/ScreensFixture.h"

#include <sstream>

namespace {

class MenuSoundsTest : public ScreensFixture {
protected:
  MenuSoundsTest() : ScreensFixture({.m_arguments = {"-skiponboarding"}}) { UIManager::Get().MenuFlow().Initialize(); }

  /// Returns the sounds that the input causes, without those of hovering and of opening and closing screens.
  std::string Hear(const std::string& input) {
    Sounds& sounds = Sounds::Of(m_client.GetWorld());
    sounds.TakeCallLog();
    Play(input);
    std::istringstream calls(sounds.TakeCallLog());
    std::string heard;
    for (std::string word; calls >> word;) {
      for (const char* sound : {"Click", "Confirm", "Cancel", "Select"}) {
        if (word == std::string("Ui_") + sound) heard += sound;
      }
    }
    return heard;
  }
};

TEST_F(MenuSoundsTest, EachInputHasOneSoundAndGoingBackAlwaysTheSame) {
  const struct {
    const char *m_input, *m_sound;
  } steps[] = {
      {"+ wait MainMenu\n+ click btnOptions", "Click"},
      {"+ wait Options\n+0.4 Escape tap", "Cancel"},
      {"+ click btnOptions", "Click"},
      {"+ wait Options\n+0.4 PadB tap", "Cancel"},
      {"+ click btnOptions", "Click"},
      {"+ click Options/back", "Cancel"},
      {"+ click btnOptions", "Click"},
      {"+ click btnDone", "Cancel"},
      {"+ click btnWardrobe", "Click"},
      {"+ wait PlayerCustomization\n+0.4 Escape tap", "Cancel"},
      {"+ wait MainMenu\n+0.4 Escape tap", ""},  // asks whether to quit
      {"+ click btnDecline", "Cancel"},
      {"+ click btnPlay", "Confirm"},
      {"+ click cardSword", "Select"},
      {"+ Escape tap", "Cancel"},
      {"+ wait MainMenu\n+0.4 Escape tap", ""},
      {"+ click btnAccept", "Confirm"},
  };
  for (const auto& step : steps) EXPECT_EQ(Hear(step.m_input), step.m_sound) << step.m_input;
}

TEST_F(MenuSoundsTest, APopupClosesWithOneSoundAlthoughPressAndReleaseBothCloseIt) {
  m_screens.ShowPopupGeneric(PopupType::QuitTheGame);
  Settle();
  Sounds& sounds = Sounds::Of(m_client.GetWorld());
  sounds.TakeCallLog();
  Play("+ Escape down\n+0.07 Escape up");
  const std::string heard = sounds.TakeCallLog();
  EXPECT_THAT(heard, HasSubstr("Ui_ScreenClose"));
  EXPECT_EQ(heard.find("Ui_ScreenClose"), heard.rfind("Ui_ScreenClose"));
}

}  // namespace
