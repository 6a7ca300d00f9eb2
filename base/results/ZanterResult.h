#pragma once
#include "base/logging/Logs.h"
#include "engine/type/Enum.h"

#include <string>
#include <string_view>

namespace Zanter {

/// The result of an operation that may fail: a code, a number that specifies the reason, and a text for logs. Most
/// functions return only a code: `return ZanterResult::Code::Bundle_Error;`.
class [[nodiscard]] ZanterResult {
public:
  enum class Code : int32_t {
#define CODE(name, value, line) name = (value),
#include "base/results/ResultCodes.def"
#undef CODE
  };

  ZanterResult() = default;
  ZanterResult(Code code, int32_t reason = 0) : m_resultCode(code), m_reason(reason) {}
  /// Without arguments the description is used unchanged, including braces.
  template <class... A>
  ZanterResult(Code code, int32_t reason, std::string_view description, const A&... arguments)
      : m_resultCode(code), m_reason(reason), m_description(TextOf(description, arguments...)) {}

  Code ResultCode() const { return m_resultCode; }
  int32_t Reason() const { return m_reason; }
  const std::string& Description() const { return m_description; }
  void SetResultCode(Code code) { m_resultCode = code; }
  void SetReason(int32_t reason) { m_reason = reason; }
  void SetDescription(std::string description) { m_description = std::move(description); }

  /// Only the code decides whether an operation was successful, and not the reason.
  bool IsSuccess() const { return m_resultCode == Code::Success; }
  bool IsFailed() const { return !IsSuccess(); }

  /// The number that players report to support: the digits of the code, followed by three digits for the reason.
  int32_t Id() const { return int32_t(uint32_t(m_resultCode) * 1000 + uint32_t(m_reason)); }
  /// Returns the id and the description, if there is one: "611000" or "611000, the description".
  std::string ToString() const;

  /// Index of the localized text that explains the error to the player, or -1 if there is none.
  int32_t TevraId() const { return GetTevraId(m_resultCode); }
  static int32_t GetTevraId(Code code);

  /// Writes or reads the code and the reason, depending on the direction of the packet. The description isn't sent.
  template <class Packet> void Serialize(Packet& packet) {
    int32_t code = int32_t(m_resultCode);
    packet.SerializeInt(code);
    packet.SerializeInt(m_reason);
    m_resultCode = Code(code);
  }

  /// Logs "text - Code: id, name" and the description. The line is logged by a function that is named after the code,
  /// so that the logged stack also identifies the error.
  template <class... A> void LogError(Logs::Cat category, std::string_view text, const A&... arguments) const {
    if (Logs::IsLogLevelActive(category, Logs::Level::ERROR)) LogErrorText(category, TextOf(text, arguments...));
  }

private:
  template <class... A> static std::string TextOf(std::string_view text, const A&... arguments) {
    if constexpr (sizeof...(A) == 0) {
      return std::string(text);
    } else {
      return Format(text, arguments...);
    }
  }
  void LogErrorText(Logs::Cat category, std::string text) const;

  struct Entry;
  static const Entry* Find(Code code);

  // These functions log an error. There is one for each code, with its name.
#define CODE(name, value, line) static void name(Logs::Cat category, std::string_view text);
#include "base/results/ResultCodes.def"
#undef CODE
  static void UnknownResultCode(Logs::Cat category, std::string_view text);

  Code m_resultCode = Code::Success;
  int32_t m_reason = 0;
  std::string m_description;
};

constexpr EnumSpan SpanOf(ZanterResult::Code) { return {0, 1399}; }

}  // namespace Zanter
