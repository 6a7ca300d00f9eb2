#pragma once
#include "engine/device/Element.h"

/// Ids of the actions in Input/InputMap.json. They are stored with the players' own key bindings, so never change them.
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

/// Elements set by the on-screen touch controls. Bindings use them like any other element.
namespace CustomController::CustomController0 {
using Engine::Element;
inline constexpr Element LeftRegionTouchJoystickX = Element::Control0, LeftRegionTouchJoystickY = Element::Control1;
inline constexpr Element RightRegionTouchPadX = Element::Control2, RightRegionTouchPadY = Element::Control3;
inline constexpr Element TouchButtonDodge = Element::Control4, TouchButtonBlock = Element::Control5,
                         TouchButtonIronSights = Element::Control7, TouchButtonAttack = Element::Control16;
inline constexpr Element Button4 = Element::Control8, Button5 = Element::Control9, Button6 = Element::Control10,
                         Button7 = Element::Control11;
inline constexpr Element Power1 = Element::Control12, Power2 = Element::Control13, Power3 = Element::Control14,
                         CancelPrimaryAbility = Element::Control15;
}  // namespace CustomController::CustomController0

}  // namespace Zanter::InputActionIds
