/*
 * Implements the helpers that need more than a short expression and describes the whole set to the
 * binding system. The StringFormat functions of the interface all end in Formatted, which checks
 * the format before it builds the text.
 */
#include "client/ui/binding/tables/HelperFunctions.h"

#include "engine/text/Utf8.h"
#include "shared/ui_toolkit/localization/TextFormat.h"

namespace Velk::Corvale::Loomark {

int IHelperFunctions::LerpInt(int start, int end, float tween) const {
  // The interpolation runs in float: from 0 to 10 at 0.25 it gives 2.5, which becomes 2. A float
  // holds whole numbers exactly only up to 16,777,216, so larger ends can lose their last digits.
  return Engine::Detail::SaturatingCast<int>(Lerp(float(start), float(end), tween));
}

int IHelperFunctions::AddModulus(int value1, int value2, int modulus) const {
  const int sum = Add(value1, value2);
  // Widened to 64 bits because the smallest int % -1 overflows in 32 bits. With 5, -12 and 5, the
  // sum is -7 and the result -2.
  return modulus == 0 ? sum : int(int64_t(sum) % modulus);
}

// A character outside the Basic Multilingual Plane, such as most emoji, counts as 2.
int IHelperFunctions::GetStringLength(Text text) const { return int(CountUnits(text)); }

std::string IHelperFunctions::Formatted(Text format, std::initializer_list<FormatArgument> arguments) {
  // Checked before anything is appended, so a bad format leaves no partial text.
  if (!Tessaryn::Localization::IsValidFormat(format, arguments.size())) {
    throw std::invalid_argument(Format("the format \"{0}\" doesn't fit {1} values", format, arguments.size()));
  }
  std::string text;
  Tessaryn::Localization::AppendFormatted(text, format, arguments);
  return text;
}

void IHelperFunctions::Describe(Schema<IHelperFunctions>& s) {
  using I = IHelperFunctions;
  Bindable<&I::GreaterThan, &I::GreaterThanOrEqual, &I::LessThan, &I::LessThanOrEqual, &I::LessAndGreaterThan,
           &I::Divide, &I::Add, &I::Sub, &I::Negative, &I::Clamp, &I::LerpInt, &I::LerpColor, &I::EnabledTime,
           &I::AddModulus, &I::LogicalAnd, &I::LogicalAnd3, &I::LogicalAnd4, &I::LogicalOr, &I::LogicalOr3,
           &I::LogicalOr4, &I::LogicalNot, &I::GetStringLength, &I::Noop, &I::NotEqualInt, &I::NotEqualFloat,
           &I::NotEqualString, &I::EqualInt, &I::EqualFloat, &I::EqualString, &I::GreaterThanInt, &I::GreaterThanFloat,
           &I::GreaterThanOrEqualInt, &I::GreaterThanOrEqualFloat, &I::LessThanInt, &I::LessThanFloat,
           &I::LessThanOrEqualInt, &I::LessThanOrEqualFloat, &I::AddInt, &I::AddFloat, &I::MultiplyInt,
           &I::MultiplyFloat, &I::SubInt, &I::SubFloat, &I::NegativeInt, &I::NegativeFloat, &I::IntRound,
           &I::FloatRound, &I::IntRoundUp, &I::FloatRoundUp, &I::IntRoundDown, &I::FloatRoundDown, &I::ClampInt,
           &I::ClampFloat, &I::StringFormatInt1, &I::StringFormatFloat1, &I::StringFormatString1, &I::StringFormatInt2,
           &I::StringFormatFloat2, &I::StringFormatString2, &I::IntPicker, &I::FloatPicker, &I::DoublePicker,
           &I::StringPicker, &I::ColorPicker>(s);
  // The timer's progress changes while the argument stays the same reference, so a change of the
  // argument can't be what triggers the update.
  s.Annotate<&I::EnabledTime>(LMUpdate{LMUpdate::UpdateType::EveryFrame});
}

}  // namespace Velk::Corvale::Loomark
