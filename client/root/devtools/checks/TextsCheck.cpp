#include "client/root/devtools/checks/TextsCheck.h"

#include "base/results/ZanterResult.h"
#include "base/settings/ParseValue.h"
#include "engine/text/Pattern.h"
#include "engine/type/Types.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"
#include "shared/ui_toolkit/localization/LocalizationDBData.h"

#include <set>

namespace Zanter {
namespace {

constexpr std::string_view TextsFolder = "Texts/";

/// Recognises the fields that contain ids of localized lines, by their annotation or by their name.
class LineFields {
public:
  LineFields() {
    for (const TypeInfo* type : g_types.All()) {
      for (const Field& field : type->Fields()) {
        if (field.m_attributes.Find<Tessaryn::Localization::TevraIDAttribute>()) m_marked.insert(field.m_name);
      }
    }
  }
  bool Has(std::string_view name) const { return m_marked.contains(name) || m_called.IsIn(name); }

private:
  std::set<std::string, std::less<>> m_marked;
  const Pattern m_called{"(?i)(tevra(string)?ids?|locid|localizationkey)$"};
};

/// Returns the digits of the placeholders, such as "01" for "{1} took {0}".
std::set<char> ArgumentsOf(std::string_view text) {
  std::set<char> digits;
  for (size_t at = 0; (at = text.find('{', at)) < text.size() - 1 && !text.empty(); ++at) {
    if (std::isdigit(uint8_t(text[at + 1]))) digits.insert(text[at + 1]);
  }
  return digits;
}

class LinesChecking {
public:
  void ReadLanguageFile(const std::string& path, const JsonDocument& file) {
    const size_t slash = path.find('/', TextsFolder.size());
    if (slash == path.npos) return Fail("{0}.json: texts stand in the folder of their language", path);
    if (!file.Error().empty()) Fail("{0}.json: {1}", path, file.Error());
    auto& lines = m_languages[path.substr(0, slash + 1)];
    for (const auto [key, text] : file.Root().Entries()) {
      const std::optional<int32_t> id = ParseNumber<int32_t>(key);
      if (!id || text.GetKind() != Json::String) {
        Fail("{0}.json: {1} is no line number with a text", path, key);
      } else if (!lines.insert(*id).second) {
        Fail("{0}.json: this language has line {1} already", path, *id);
      } else {
        Want(*id, path + ".json");
        const std::set<char> arguments = ArgumentsOf(text.AsString());
        if (m_arguments.try_emplace(*id, arguments).first->second == arguments) continue;
        Fail("{0}.json: line {1} has other arguments than in another language", path, *id);
      }
    }
  }

  void WantLinesIn(const Json& json, const std::string& path, bool isLine = false) {
    if (isLine && json.IsNumber()) Want(int32_t(json.AsInteger()), path + ".json");
    for (const Json& item : json.Items()) WantLinesIn(item, path, isLine);
    for (const auto [key, value] : json.Entries()) WantLinesIn(value, path, m_fields.Has(key));
  }

  void WantLinesOfCode() {
    for (const auto& code : EnumNamesOf<ZanterResult::Code>()) {
      Want(ZanterResult::GetTevraId(ZanterResult::Code(code.m_value)), code.m_name);
    }
    for (const auto& key : EnumNamesOf<LocalizationKeys::Key>()) Want(int32_t(key.m_value), key.m_name);
    for (const int32_t id : LocalizationKeys::LOADING_HINTS_TUTORIAL) Want(id, "the loading screen");
    for (const int32_t id : LocalizationKeys::LOADING_HINTS_DOMINATION) Want(id, "the loading screen");
  }

  std::vector<std::string> Finish() {
    for (const auto& [folder, lines] : m_languages) {
      for (const auto& [id, user] : m_wanted) {
        if (!lines.contains(id)) Fail("{0}: line {1} is missing (see {2})", folder, id, user);
      }
    }
    return m_faults;
  }

private:
  void Want(int32_t id, std::string_view user) {
    if (id >= 0) m_wanted.try_emplace(id, user);
  }
  template <class... A> void Fail(std::string_view format, const A&... arguments) {
    m_faults.push_back(Format(format, arguments...));
  }

  const LineFields m_fields;
  std::map<std::string, std::set<int32_t>> m_languages;  // the key is the folder
  // The key is the id of a line, the value describes where it is used.
  std::map<int32_t, std::string> m_wanted;
  std::map<int32_t, std::set<char>> m_arguments;
  std::vector<std::string> m_faults;
};

}  // namespace

std::vector<std::string> CheckLines(const std::map<std::string, JsonDocument>& files) {
  LinesChecking checking;
  checking.WantLinesOfCode();
  for (const auto& [path, file] : files) {
    path.starts_with(TextsFolder) ? checking.ReadLanguageFile(path, file) : checking.WantLinesIn(file.Root(), path);
  }
  return checking.Finish();
}

}  // namespace Zanter
