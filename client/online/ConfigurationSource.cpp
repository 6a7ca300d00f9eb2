#include "client/online/ConfigurationSource.h"

#include "client/startup/config/ParseValue.h"
#include "engine/text/Format.h"

#include <cmath>
#include <limits>

namespace Zanter {

using namespace Engine;

template <class T> std::optional<T> ConvertTo(const ConfigurationValue& value) {
  const std::string* text = std::get_if<std::string>(&value);
  const bool* flag = std::get_if<bool>(&value);
  if constexpr (std::same_as<T, std::string>) {
    return std::visit([](const auto& any) { return Format("{0}", any); }, value);
  } else if constexpr (std::same_as<T, bool>) {
    if (flag) return *flag;
    return text ? ParseFlag(*text) : std::nullopt;
  } else {
    if (text) return ParseNumber<T>(*text);
    if (flag) return {};
    const int64_t* whole = std::get_if<int64_t>(&value);
    double number = whole ? double(*whole) : std::get<double>(value);
    if (std::is_integral_v<T>) number = std::nearbyint(number);
    const bool fits =
        number >= double(std::numeric_limits<T>::lowest()) && number <= double(std::numeric_limits<T>::max());
    return fits ? std::optional(T(number)) : std::nullopt;
  }
}
template std::optional<bool> ConvertTo(const ConfigurationValue&);
template std::optional<int> ConvertTo(const ConfigurationValue&);
template std::optional<uint32_t> ConvertTo(const ConfigurationValue&);
template std::optional<float> ConvertTo(const ConfigurationValue&);
template std::optional<std::string> ConvertTo(const ConfigurationValue&);

void ConfigurationSource::SetRunning(bool running) {
  if (running) s_running = this;
  if (!running && s_running == this) s_running = nullptr;
}

const ConfigurationValue* ConfigurationSource::GetValue(std::string_view name) const {
  const auto found = m_values.find(name);
  return found == m_values.end() ? nullptr : &found->second;
}

}  // namespace Zanter
