// Tests the launch tables and abilities of the game's own characters as they run on a server.
#include "tests/common/ServerContent.h"
#include "tests/shared/abilities/AbilityFixture.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct Press {
  ButtonType m_button;
  int m_first, m_ticks;
};

/// Returns the names of the abilities that these presses start within two seconds, and of those that still run at the
/// end.
std::string PlayPresses(const PawnUtils& tables, WeaponClass character, const std::vector<Press>& presses) {
  AbilityFixture skater(AbilityFixture::Role::Server, tables, character);
  skater.Tick();
  std::string names;
  skater.System().Events().m_AbilityUsed.Add(
      Bind(&skater, [&](const BaseAbilityData& data) { names += Format("{0} ", data.Name()); }));
  for (int tick = 0; tick < 120; ++tick) {
    skater.m_pawn->m_ControlInput.ResetButtons();
    for (const auto& [button, first, ticks] : presses) {
      if (tick >= first && tick < first + ticks) skater.m_pawn->m_ControlInput.SetButtonPressed(button, true);
    }
    skater.Tick();
  }
  names += "|";
  skater.System().ForEachActiveAbility([&](const BaseAbility& ability) {
    if (ability.AbilityData()->GetPoolID() != AbilityPoolID::Resource)
      names += Format(" {0}", ability.AbilityData()->Name());
  });
  return names;
}

TEST(CharactersTest, ButtonsStartWhatPlayersExpect) {
  using enum ButtonType;
  using enum WeaponClass;
  const struct {
    WeaponClass m_character;
    std::vector<Press> m_presses;
    std::string_view m_names;
  } cases[] = {
      {SwordAndShield, {{Attack, 0, 5}}, "sword1 |"},
      {SwordAndShield, {{Attack, 0, 60}}, "sword1 sword2 sword3 |"},
      {SwordAndShield, {{Attack, 0, 5}, {Attack, 30, 5}, {Attack, 80, 5}}, "sword1 sword2 sword1 |"},
      {SwordAndShield, {{Block, 0, 120}}, "shieldblock | shieldblock"},
      {SwordAndShield, {{Block, 0, 40}, {Attack, 10, 5}}, "shieldblock sword1 shieldblock |"},
      {SwordAndShield, {{Block, 0, 120}, {Dodge, 10, 1}}, "shieldblock dodge shieldblock | shieldblock"},
      {SwordAndShield, {{Dodge, 0, 3}}, "dodge |"},  // on a slow machine, a press can last for several ticks
      // A gamepad sends a short press for sprinting, a keyboard holds the button.
      {SwordAndShield, {{Sprint, 0, 3}}, "sprint | sprint"},
      {SwordAndShield, {{Sprint, 0, 1}, {Sprint, 60, 3}}, "sprint |"},
      {SwordAndShield, {{Sprint, 0, 120}}, "sprint sprintheld | sprintheld"},
      {SwordAndShield, {{Sprint, 0, 60}}, "sprint sprintheld |"},
      {SwordAndShield, {{Sprint, 0, 120}, {Attack, 30, 5}}, "sprint sprintheld sword1 sprint sprintheld | sprintheld"},
      {SwordAndShield, {{Power1, 0, 120}, {Power2, 40, 5}, {Power3, 80, 5}}, "swordthrow rockwall shieldbash |"},
      // Only the bash is played, so the throw isn't on cooldown.
      {SwordAndShield, {{Power1, 0, 5}, {Power3, 0, 5}, {Power1, 60, 5}}, "swordthrow shieldbash swordthrow |"},
      {Archer, {{Attack, 0, 120}}, "bowshot | bowshot"},
      {Archer, {{Attack, 0, 120}, {Dodge, 30, 1}}, "bowshot dodge bowshot | bowshot"},
      {Archer, {{Power1, 0, 5}, {Power2, 40, 5}, {Power3, 80, 5}}, "traparrow explosivearrow rapidfire |"},
      {LongSword, {{Attack, 0, 30}, {Block, 70, 5}}, "longswing parry |"},
      {LongSword, {{Power1, 0, 5}, {Power2, 40, 5}, {Power3, 80, 5}}, "firepull teleport whirl | whirl"},
      {Alchemist, {{Attack, 0, 70}}, "flaskthrow |"},
      {Alchemist, {{Power3, 0, 5}, {Power1, 30, 5}, {Power2, 70, 5}}, "guard healingflask acidtrail | guard acidtrail"},
  };
  ServerContent content;
  const PawnUtils tables = GameTables(content);
  for (const auto& [character, presses, names] : cases) EXPECT_EQ(PlayPresses(tables, character, presses), names);
}

}  // namespace
