#include "base/logging/ClientLogLevels.h"

#include "base/settings/ParseValue.h"

namespace Zanter {
namespace {

/// Returns whether this has changed anything.
bool Change(Logs::Cat category, std::string_view value) {
  const bool wasActive = Logs::IsLogCatActive(category);
  if (EqualsIgnoringCase(value, "off")) {
    Logs::SetLogCatActive(category, false);
    return wasActive;
  }
  const auto level =
      EqualsIgnoringCase(value, "default") ? Logs::GetDefaultLevel(category) : ParseEnum<Logs::Level>(value);
  if (!level || (wasActive && *level == Logs::GetLogLevel(category))) return false;
  Logs::SetLogCatActive(category, true);
  Logs::SetLogLevel(category, *level);
  return true;
}

}  // namespace

void ClientLogLevels::Apply(const Quillon::JsonValue& values,
                            std::span<const std::pair<Logs::Cat, Logs::Level>> launchOverrides) {
  bool hasChanged = false;
  for (const auto& entry : EnumNamesOf<Logs::Cat>()) {
    if (Change(Logs::Cat(entry.m_value), values[entry.m_name].AsString())) hasChanged = true;
  }
  if (!hasChanged) return;
  Logs::ApplyOverrides(launchOverrides);
  Logs::LogAlways(Logs::Cat::ONLINE,
                  "[LoggerModule] - Log category activations and/or levels have been changed by the online "
                  "configuration.");
}

}  // namespace Zanter
