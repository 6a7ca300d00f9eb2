#include "client/game/startup/config/LocalPersistentDataManager.h"

#include "base/logging/Logs.h"
#include "base/settings/ParseValue.h"
#include "engine/content/Files.h"

#include <map>

namespace Zanter {
namespace {

using Data = LocalPersistentDataManager::LocalPersistentData;

constexpr std::string_view HeaderMagicString = "TamskLocalPersistent";
constexpr int Version = 1;
constexpr std::string_view YamlSeparator = ": ";

/// The lines of the file, in this order.
constexpr struct {
  std::string_view m_name;
  std::string (*m_write)(const Data&);
  std::string_view (*m_read)(Data&, std::string_view text);  // returns an error message, or an empty string
} s_fields[] = {
    {"FTUEComplete", [](const Data& data) { return Format("{0}", data.m_FTUEComplete); },
     [](Data& data, std::string_view text) -> std::string_view {
       const auto flag = ParseFlag(text);
       data.m_FTUEComplete = flag.value_or(data.m_FTUEComplete);
       return flag ? "" : "it is neither True nor False";
     }},
    {"clickcount", [](const Data& data) { return Format("{0}", data.m_clickcount); },
     [](Data& data, std::string_view text) -> std::string_view {
       const auto number = ParseNumber<int32_t>(text);
       data.m_clickcount = number.value_or(data.m_clickcount);
       return number ? "" : "it is no integer";
     }},
};

/// Decodes values that are written with URL escapes. Invalid escapes stay unchanged.
std::string UnescapeUrl(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    uint8_t byte = 0;
    const char* digits = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
      plain += char(byte);
      i += 2;
    } else {
      plain += text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

/// Always returns false, so that callers can return the result.
bool ReportFailure() {
  Logs::LogError(Logs::Cat::SYSTEM, "failed to load local persistent data");
  return false;
}

std::string_view TakeLine(std::string_view& text) {
  std::string_view line = text.substr(0, text.find('\n'));
  text.remove_prefix(std::min(line.size() + 1, text.size()));
  if (line.ends_with('\r')) line.remove_suffix(1);
  return line;
}

}  // namespace

std::string LocalPersistentDataManager::WriteText(const LocalPersistentData& data) {
  std::string text = Format("{0}{1}{2}\n", HeaderMagicString, YamlSeparator, Version);
  for (const auto& field : s_fields) text += Format("{0}{1}{2}\n", field.m_name, YamlSeparator, field.m_write(data));
  return text;
}

bool LocalPersistentDataManager::ReadText(std::string_view text, LocalPersistentData& data) {
  if (text.empty()) return ReportFailure();
  if (!TakeLine(text).starts_with(HeaderMagicString)) return false;  // any version is accepted
  std::map<std::string_view, std::string_view> values;
  while (!text.empty()) {
    const std::string_view line = TakeLine(text);
    if (line.find_first_not_of(" \t") == line.npos) continue;
    const size_t separator = line.find(YamlSeparator);
    if (separator == 0 || separator == line.npos) {
      Logs::LogError(Logs::Cat::SYSTEM, "malformed yaml: {0}", line);
    } else if (!values.emplace(line.substr(0, separator), line.substr(separator + YamlSeparator.size())).second) {
      return ReportFailure();
    }
  }
  for (const auto& field : s_fields) {
    const auto found = values.find(field.m_name);
    if (found == values.end()) continue;
    const std::string value = UnescapeUrl(found->second);
    const std::string_view error = field.m_read(data, value);
    if (error.empty()) continue;
    Logs::LogError(Logs::Cat::SYSTEM, "failed to parse key {0} - value {1} - {2}", field.m_name, value, error);
  }
  return true;
}

std::string LocalPersistentDataManager::GetFileName() const { return m_files.PathOf(FileName); }
std::string LocalPersistentDataManager::GetNextFileName() const {
  return GetFileName().append(Files::TemporaryExtension);
}

void LocalPersistentDataManager::OnValueChanged() {
  const std::lock_guard lock(m_lock);
  m_needsToWrite = true;
}

void LocalPersistentDataManager::ReadFromDisk() {
  const Files::Contents file = m_files.Read(FileName);
  if (file.m_isMissing) return;
  const std::lock_guard lock(m_lock);
  m_loadedFromFile = file ? ReadText(file.m_bytes, m_data) : ReportFailure();
  m_isLeftAlone = !m_loadedFromFile && !m_files.PrepareOverwrite(FileName, file);
}

void LocalPersistentDataManager::WriteToDisk() {
  if (m_isLeftAlone) return;
  std::string text;
  {
    const std::lock_guard lock(m_lock);
    text = WriteText(m_data);
  }
  if (const Files::Result written = m_files.WriteAtomically(FileName, text); !written) {
    Logs::LogError(Logs::Cat::SYSTEM, "failed to write local persistent data - {0}", written.m_error);
  }
}

void LocalPersistentDataManager::Update() {
  {
    const std::lock_guard lock(m_lock);
    if (!std::exchange(m_needsToWrite, false)) return;
  }
  WriteToDisk();
}

}  // namespace Zanter
