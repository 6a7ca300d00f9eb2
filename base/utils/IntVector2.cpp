#include "base/utils/IntVector2.h"
#include "base/utils/Helpers.h"

#include <charconv>
#include <stdexcept>

namespace Tessaryn::Utilities {
namespace {

int ToInt(std::string_view text) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error == std::errc() && end == text.data() + text.size()) return number;
  throw std::invalid_argument("\"" + std::string(text) + "\" isn't an integer");
}

}  // namespace

IntVector2 IntVector2::ConvertToIntVector2(std::string_view configValue) {
  const size_t cut = configValue.find('x');
  if (cut == configValue.npos || cut != configValue.rfind('x')) return {};
  return {ToInt(configValue.substr(0, cut)), ToInt(configValue.substr(cut + 1))};
}

void IntVector2::Describe(Engine::Schema<IntVector2>& schema) {
  schema.Fields<&IntVector2::x, &IntVector2::y>().Annotate(
      TypeConverterAttribute::Of<IntVector2, IntVector2Converter>());
}

}  // namespace Tessaryn::Utilities
