#pragma once
#include "base/binding/BaseDataManager.h"
#include "base/binding/EventBinders.h"
#include "engine/text/Format.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Small functions for use in bindings, so that a screen doesn't need its own member for conditions such as "at least
/// 3" or "both are checked". Example: `IHelperFunctions.GreaterThanOrEqualInt(IScore.Points, 3)`. Integers wrap around
/// on overflow. Floats outside the range of an integer are clamped to it. Most of the first ten functions have newer
/// equivalents whose names contain the type, such as AddInt for Add.
class IHelperFunctions : public virtual IBaseDataManager {
public:
  using Text = std::string_view;

  bool GreaterThan(int value1, int value2) const { return value1 > value2; }
  bool GreaterThanOrEqual(int value1, int value2) const { return value1 >= value2; }
  bool LessThan(int value1, int value2) const { return value1 < value2; }
  bool LessThanOrEqual(int value1, int value2) const { return value1 <= value2; }
  bool LessAndGreaterThan(int value1, int value2, int value3, int value4) const {
    return value1 < value2 && value3 > value4;
  }
  /// Returns value1 if value2 is 0.
  float Divide(int value1, int value2) const { return value2 == 0 ? float(value1) : float(value1) / float(value2); }
  int Add(int value1, int value2) const { return int(uint32_t(value1) + uint32_t(value2)); }
  int Sub(int value1, int value2) const { return int(uint32_t(value1) - uint32_t(value2)); }
  int Negative(int value) const { return Sub(0, value); }
  int Clamp(int value, int min, int max) const { return value < min ? min : value > max ? max : value; }

  /// Rounds towards zero.
  int LerpInt(int start, int end, float tween) const;
  Colour LerpColor(Colour start, Colour end, float tween) const { return Lerp(start, end, tween); }
  /// Returns OnEnabledTimer::normalizedTime. Binders that use it are updated in every frame.
  float EnabledTime(Ref<OnEnabledTimer> onEnabledTimer) const {
    return onEnabledTimer ? onEnabledTimer->normalizedTime() : 0;
  }
  /// The result has the sign of the sum. If `modulus` is 0, returns the sum.
  int AddModulus(int value1, int value2, int modulus) const;

  bool LogicalAnd(bool value1, bool value2) const { return value1 && value2; }
  bool LogicalAnd3(bool value1, bool value2, bool value3) const { return value1 && value2 && value3; }
  bool LogicalAnd4(bool value1, bool value2, bool value3, bool value4) const {
    return value1 && value2 && value3 && value4;
  }
  bool LogicalOr(bool value1, bool value2) const { return value1 || value2; }
  bool LogicalOr3(bool value1, bool value2, bool value3) const { return value1 || value2 || value3; }
  bool LogicalOr4(bool value1, bool value2, bool value3, bool value4) const {
    return value1 || value2 || value3 || value4;
  }
  bool LogicalNot(bool value) const { return !value; }
  /// Returns the number of UTF-16 code units.
  int GetStringLength(Text text) const;
  LMVoid Noop() const { return {}; }

  bool NotEqualInt(int value1, int value2) const { return value1 != value2; }
  bool NotEqualFloat(float value1, float value2) const { return !EqualFloat(value1, value2); }
  bool NotEqualString(Text value1, Text value2) const { return !EqualString(value1, value2); }
  bool EqualInt(int value1, int value2) const { return value1 == value2; }
  bool EqualFloat(float value1, float value2) const {
    return value1 == value2 || (std::isnan(value1) && std::isnan(value2));
  }
  /// A null string and an empty string are different.
  bool EqualString(Text value1, Text value2) const { return value1 == value2 && !value1.data() == !value2.data(); }

  bool GreaterThanInt(int value1, int value2) const { return value1 > value2; }
  bool GreaterThanFloat(float value1, float value2) const { return value1 > value2; }
  bool GreaterThanOrEqualInt(int value1, int value2) const { return value1 >= value2; }
  bool GreaterThanOrEqualFloat(float value1, float value2) const { return value1 >= value2; }
  bool LessThanInt(int value1, int value2) const { return value1 < value2; }
  bool LessThanFloat(float value1, float value2) const { return value1 < value2; }
  bool LessThanOrEqualInt(int value1, int value2) const { return value1 <= value2; }
  bool LessThanOrEqualFloat(float value1, float value2) const { return value1 <= value2; }

  int AddInt(int value1, int value2) const { return Add(value1, value2); }
  float AddFloat(float value1, float value2) const { return value1 + value2; }
  int MultiplyInt(int value1, int value2) const { return int(uint32_t(value1) * uint32_t(value2)); }
  float MultiplyFloat(float value1, float value2) const { return value1 * value2; }
  int SubInt(int value1, int value2) const { return Sub(value1, value2); }
  float SubFloat(float value1, float value2) const { return value1 - value2; }
  int NegativeInt(int value) const { return Negative(value); }
  float NegativeFloat(float value) const { return -value; }

  /// Halves are rounded to the nearest even number.
  int IntRound(float value) const { return RoundToInt(value); }
  float FloatRound(float value) const { return Round(value); }
  int IntRoundUp(float value) const { return CeilToInt(value); }
  float FloatRoundUp(float value) const { return std::ceil(value); }
  int IntRoundDown(float value) const { return FloorToInt(value); }
  float FloatRoundDown(float value) const { return std::floor(value); }
  int ClampInt(int value, int min, int max) const { return Clamp(value, min, max); }
  float ClampFloat(float value, float min, float max) const { return Engine::Clamp(value, min, max); }

  /// Throws std::invalid_argument if the format is invalid; the binder then receives no text. Markup in the arguments
  /// isn't escaped, so a label that shows players' names must have markup disabled.
  std::string StringFormatInt1(Text format, int value1) const { return Formatted(format, {value1}); }
  std::string StringFormatFloat1(Text format, float value1) const { return Formatted(format, {value1}); }
  std::string StringFormatString1(Text format, Text value1) const { return Formatted(format, {value1}); }
  std::string StringFormatInt2(Text format, int value1, int value2) const {
    return Formatted(format, {value1, value2});
  }
  std::string StringFormatFloat2(Text format, float value1, float value2) const {
    return Formatted(format, {value1, value2});
  }
  std::string StringFormatString2(Text format, Text value1, Text value2) const {
    return Formatted(format, {value1, value2});
  }

  int IntPicker(bool pickFirst, int value1, int value2) const { return pickFirst ? value1 : value2; }
  float FloatPicker(bool pickFirst, float value1, float value2) const { return pickFirst ? value1 : value2; }
  double DoublePicker(bool pickFirst, double value1, double value2) const { return pickFirst ? value1 : value2; }
  Text StringPicker(bool pickFirst, Text value1, Text value2) const { return pickFirst ? value1 : value2; }
  Colour ColorPicker(bool pickFirst, Colour value1, Colour value2) const { return pickFirst ? value1 : value2; }

  static void Describe(Schema<IHelperFunctions>&);

private:
  static std::string Formatted(Text format, std::initializer_list<FormatArgument> arguments);
};

/// The UI manager creates it at the start. Without a UI manager, as in the UI test scene, the dependency injector
/// creates it when a binding first requests it.
class HelperFunctions : public BaseDataManager, public IHelperFunctions {
public:
  explicit HelperFunctions(bool fillParameters = true) : BaseDataManager(fillParameters) {}
  static void Describe(Schema<HelperFunctions>& s) { s.Annotate(LMMock()); }
};

}  // namespace Velk::Corvale::Loomark
