#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "engine/object/Node.h"
#include "engine/render/Model.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::HasSubstr;
using Mode = TeamCustomizationSettings::TeamCustomizationMode;

namespace {

TEST(TeamLooksTest, EachModeFindsItsDescriptor) {
  TeamCustomizationDescriptor standard, friendly, first, second;
  TeamCustomizationSettings settings;
  settings.m_DefaultDescriptor = &standard;
  settings.m_AttitudeEntries = {{FightAttitude::Friendly, &friendly}};
  settings.m_TeamDescriptors = {&first, &second, &friendly};
  settings.m_UniqueAttitudeFriendlyDescriptor = &friendly;
  settings.m_UniqueAttitudeHostileTeamDescriptors = {&first, &second};

  const struct {
    Mode m_mode;
    uint8_t m_local, m_team;
    const TeamCustomizationDescriptor* m_found;
    const char* m_error;  // the expected error, or null if none is logged
  } cases[] = {
      {Mode::Unique, 0, 1, &second, nullptr},
      {Mode::Unique, 0, 3, &standard, "There is no team customization provided"},
      {Mode::Attitude, 2, 2, &friendly, nullptr},
      {Mode::Attitude, 2, 0, &standard, "There is no entry for attitude Hostile"},
      {Mode::UniqueAttitude, 1, 0, &first, nullptr},  // the local team isn't counted among the hostile teams
      {Mode::UniqueAttitude, 1, 1, &friendly, nullptr},
      {Mode::UniqueAttitude, 1, 2, &second, nullptr},
      {Mode::UniqueAttitude, 0, 3, &standard, "team 3 in the hostile unique settings"},
      {Mode(9), 0, 0, &standard, nullptr},
  };
  for (const auto& [mode, local, team, found, error] : cases) {
    settings.m_SelectedTeamCustomizationMode = mode;
    const LogCapture log;
    EXPECT_EQ(settings.GetTeamCustomizationDescriptor(local, team), found) << int(mode) << " " << int(team);
    if (error) {
      EXPECT_THAT(log.Lines(), HasSubstr(error));
    } else {
      EXPECT_EQ(log.Lines(), "");
    }
  }
  settings.m_DefaultDescriptor = {};
  EXPECT_EQ(settings.GetTeamColor(0, 0, false), (Colour{1, 0, 1, 1}));
}

TEST(SkinTest, ItsMaterialsAreAppliedToTheRightModels) {
  Material old, body, head, left;
  PawnDescriptor descriptor;
  descriptor.m_PawnSkins = {{.m_Name = "Other", .m_HeadMaterials = {&old}},
                            {.m_Name = "Night",
                             .m_BodyMaterials = {&body, &body},
                             .m_HeadMaterials = {&head},
                             .m_LeftHandWeaponMaterials = {&left}}};

  const struct {
    const char* m_name;
    const Material* m_material;
  } parts[] = {{"BodyAndHead", &body}, {"UpperHead", &head}, {"body", &old}, {"Specific", &old}};
  Node pawn("pawn");
  for (const auto& part : parts) pawn.AddChild(part.m_name)->Add<SkinnedModel>()->SetMaterial(&old);
  CustomizationUtilities::ApplySkin(pawn, descriptor, "night");  // there is no skin with this name
  EXPECT_EQ(pawn.Child("UpperHead")->Find<Model>()->GetMaterial(), &old);
  CustomizationUtilities::ApplySkin(pawn, descriptor, "Night");
  for (const auto& part : parts) {
    EXPECT_EQ(pawn.Child(part.m_name)->Find<Model>()->GetMaterial(), part.m_material) << part.m_name;
  }

  Node shield("shield"), sword("sword");
  for (Node* item : {&shield, &sword}) item->AddChild("blade")->Add<Model>()->SetMaterial(&old);
  CustomizationUtilities::ApplyWeaponSkin(&shield, &sword, descriptor, "Night");
  CustomizationUtilities::ApplyWeaponSkin({}, {}, descriptor, "Night");
  EXPECT_EQ(shield.Child("blade")->Find<Model>()->GetMaterial(), &left);
  EXPECT_EQ(sword.Child("blade")->Find<Model>()->GetMaterial(), &old);
}

}  // namespace
