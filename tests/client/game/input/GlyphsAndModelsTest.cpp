#include "client/game/input/brain/InputModels.h"
#include "client/game/input/devices/ControllerGlyphs.h"
#include "engine/input/Input.h"
#include "shared/netcode/ticks/ControlInputClass.h"
#include "tests/common/GameContent.h"

#include <gtest/gtest.h>

namespace Zanter {
namespace {

TEST(ControllerGlyphsTest, AnUnknownPadHasAGlyphForEachOfItsBindings) {
  GameContent content;
  const Ref<ControllerGlyphs> glyphs = content.Load<ControllerGlyphs>("Input/ControllerGlyphs");
  for (const InputBinding& binding : content.Load<InputMap>(InputMap::File)->m_bindings) {
    const bool isPad = KindOf(binding.m_element) == ControllerKind::Joystick;
    EXPECT_EQ(bool(glyphs->GlyphFor({.m_model = "unknown"}, binding)), isPad) << NameOf(binding.m_element);
  }
  EXPECT_TRUE(ControllerGlyphs::GetGlyph(Element::PadLeftX, AxisRange::Negative));
  EXPECT_FALSE(ControllerGlyphs::GetGlyph(Element::PadLeftX, AxisRange(3)));
}

TEST(InputModelsTest, SwipesGoFromTheFirstPointOfTheirNameToTheSecond) {
  EXPECT_TRUE(InputModelRegistry::Validate());
  ControlInputClass command;
  InputModelRegistry::GetSwipePadInputModel(SwipePadInputModel::InputArchetypes::TopLeft_BotRight)
      ->ApplyInputModel(command);
  EXPECT_TRUE(command.m_SwipeStartPoint == Vec2(-1, 1) && command.m_SwipeEndPoint == Vec2(1, -1));
  InputModelRegistry::GetSwipePadInputModel(SwipePadInputModel::InputArchetypes::BotMid_TopMid)
      ->ApplyInputModel(command);
  EXPECT_TRUE(command.m_SwipeStartPoint == Vec2(0, -1) && command.m_SwipeEndPoint == Vec2(0, 1));
}

}  // namespace
}  // namespace Zanter
