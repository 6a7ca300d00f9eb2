#pragma once
#include "engine/math/Vec2.h"

#include <cstdint>

namespace Zanter {

using namespace Engine;
struct ControlInputClass;

/// A fixed input that can be written into a command in place of the player's input.
class BaseInputModel {
public:
  virtual ~BaseInputModel() = default;
  virtual void ApplyInputModel(ControlInputClass& command) const = 0;
};

class DirectionPadInputModel : public BaseInputModel {
public:
  enum class InputArchetypes : int32_t { FullLeft, FullForward, FullRight, FullBack };

  explicit DirectionPadInputModel(Vec2 input) : m_DPadInput(input) {}
  void ApplyInputModel(ControlInputClass& command) const override;

private:
  Vec2 m_DPadInput;
};

class SwipePadInputModel : public BaseInputModel {
public:
  /// Each name contains the start point and the end point of the swipe.
  enum class InputArchetypes : int32_t {
    // clang-format off
    TopLeft_TopRight, MidLeft_MidRight, BotLeft_BotRight, TopRight_TopLeft, MidRight_MidLeft, BotRight_BotLeft,
    TopLeft_BotLeft, TopMid_BotMid, TopRight_BotRight, BotLeft_TopLeft, BotMid_TopMid, BotRight_TopRight,
    TopLeft_BotRight, BotRight_TopLeft, TopRight_BotLeft, BotLeft_TopRight,
    // clang-format on
  };

  SwipePadInputModel(Vec2 start, Vec2 end) : m_Start(start), m_End(end) {}
  void ApplyInputModel(ControlInputClass& command) const override;

private:
  Vec2 m_Start, m_End;
};

/// Contains a model for each archetype.
struct InputModelRegistry {
  static const SwipePadInputModel* GetSwipePadInputModel(SwipePadInputModel::InputArchetypes archetype);
  static const DirectionPadInputModel* GetDirectionPadInputModel(DirectionPadInputModel::InputArchetypes archetype);
  /// Checks that every archetype has a model. Otherwise logs an error and returns false.
  static bool Validate();
};

}  // namespace Zanter
