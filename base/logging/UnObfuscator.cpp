#include "base/logging/UnObfuscator.h"

#include "engine/text/Format.h"

#include <atomic>
#include <fstream>
#include <iterator>
#include <memory>
#include <stdexcept>
#include <unordered_map>
#include <vector>

namespace Zanter {
namespace {

constexpr std::string_view TRANSLATION_SEPARATOR = "⇨";
constexpr char SYMBOL_DELIMITER = '^', SYMBOL_MIN = 'A', SYMBOL_MAX = 'P';
constexpr size_t SYMBOL_LENGTH = 13;

struct Translation {
  std::string m_text;  // the tokens and names that m_names refers to
  std::unordered_map<std::string_view, std::string_view> m_names;
};

// Replaced maps are kept, because other threads may still read them.
std::vector<std::unique_ptr<const Translation>>& Translations() {
  static auto& all = *new std::vector<std::unique_ptr<const Translation>>;
  return all;
}
std::atomic<const Translation*> s_translation = nullptr;

/// Returns a delimiter, the letters after it, and the character that ends them, which can be any.
std::string_view PossibleToken(std::string_view text) {
  size_t length = 1;
  while (length < SYMBOL_LENGTH - 1 && length < text.size() && text[length] >= SYMBOL_MIN &&
         text[length] <= SYMBOL_MAX) {
    ++length;
  }
  return text.substr(0, length + 1);
}

}  // namespace

void UnObfuscator::Init(const std::string& file) {
  std::ifstream stream(file, std::ios::binary);
  if (stream) InitFromText({std::istreambuf_iterator<char>(stream), {}});
}

void UnObfuscator::InitFromText(std::string text) {
  s_translation = nullptr;
  auto translation = std::make_unique<Translation>();
  translation->m_text = std::move(text);
  std::string_view rest = translation->m_text;
  while (!rest.empty()) {
    const std::string_view line = rest.substr(0, rest.find_first_of("\r\n"));
    rest.remove_prefix(std::min(line.size() + 1, rest.size()));
    const size_t separator = line.find(TRANSLATION_SEPARATOR);
    if (separator == line.npos) continue;
    const std::string_view token = line.substr(0, separator);
    const std::string_view name = line.substr(separator + TRANSLATION_SEPARATOR.size());
    if (!translation->m_names.emplace(token, name).second) {
      throw std::runtime_error(Engine::Format("The log-name map has {0} twice", token));
    }
  }
  s_translation = translation.get();
  Translations().push_back(std::move(translation));
}

bool UnObfuscator::Initialized() { return s_translation != nullptr; }

void UnObfuscator::Translate(std::string_view text, std::string& to) {
  const Translation* translation = s_translation;
  while (translation) {
    const size_t delimiter = text.find(SYMBOL_DELIMITER);
    if (delimiter == text.npos) break;
    to += text.substr(0, delimiter);
    text.remove_prefix(delimiter);
    const std::string_view token = PossibleToken(text);
    const bool isToken = token.size() == SYMBOL_LENGTH && token.back() == SYMBOL_DELIMITER;
    const auto found = isToken ? translation->m_names.find(token) : translation->m_names.end();
    to += found != translation->m_names.end() ? found->second : token;
    text.remove_prefix(token.size());
  }
  to += text;
}

std::optional<std::string_view> UnObfuscator::GetSymbol(std::string_view token) {
  const Translation* translation = s_translation;
  if (!translation) return token;
  const auto found = translation->m_names.find(token);
  return found != translation->m_names.end() ? std::optional(found->second) : std::nullopt;
}

void UnObfuscator::TranslateFile(const std::string& input, const std::string& output) {
  if (!Initialized()) return;
  std::ifstream from(input);
  if (!from) throw std::runtime_error("can't read " + input);
  std::string translated;
  for (std::string line; std::getline(from, line); translated += '\n') Translate(line, translated);
  if (!(std::ofstream(output) << translated << std::flush)) throw std::runtime_error("can't write " + output);
}

}  // namespace Zanter
