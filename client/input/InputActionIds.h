#pragma once

/// The numbers of what Input/InputMap.json lists. Players' own bindings are stored with them, so they never change.
namespace Zanter::InputActionIds {

enum Action : int {
  MoveX = 0,
  MoveY = 1,
  LookX = 3,
  LookY = 4,
  MenuHorizontal = 15,
  MenuVertical = 16,
  Cancel = 17,
  MenuA = 18,
  MenuB = 19,
  MenuY = 20,
  MenuX = 21,
  MenuStart = 22,
  MenuR3 = 23,
  GameStart = 24,
  Select = 26,
  MenuRB = 27,
  MenuLB = 28,
  MenuRT = 29,
  MenuLT = 30,
  IronSights = 31,
  Dodge = 32,
  RightStickModifier = 76,
  FovY = 83,
  TiltLeft = 85,
  TiltRight = 86,
  MoveSpeedUp = 87,
  MoveSpeedDown = 88,
  RotationSpeedUp = 89,
  RotationSpeedDown = 90,
  FovUpdateMode = 92,
  FreeCamMoveX = 93,
  FreeCamMoveY = 94,
  Power1 = 95,
  Power2 = 96,
  Power3 = 97,
  CancelPrimaryAbility = 98,
  Sprint = 99,
  Block = 100,
  TargetLock = 101,
  Attack = 106,
  SpectateMoveUp = 107,
  SpectateMoveDown = 108,
};

enum Category : int { Default = 0, UI = 1, FreeCam = 2 };
enum MapEnablerRuleSet : int { DefaultRuleSet = 0, FreeCamRuleSet = 1 };

}  // namespace Zanter::InputActionIds
