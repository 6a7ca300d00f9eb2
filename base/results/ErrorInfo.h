#pragma once
#include "base/results/ZanterResult.h"

namespace Zanter {

/// How the client gets out of an error.
enum class ErrorSeverity : int32_t { Normal, Signout, Critical, Shutdown };

/// What a subsystem that failed hands to the client flow's error state. `ErrorInfo()` is no error.
class ErrorInfo {
public:
  ErrorInfo() = default;
  ErrorInfo(ZanterResult error, ErrorSeverity severity) : m_error(std::move(error)), m_severity(severity) {}

  const ZanterResult& Error() const { return m_error; }
  ErrorSeverity Severity() const { return m_severity; }

  static const ErrorInfo None;

private:
  ZanterResult m_error;
  ErrorSeverity m_severity = ErrorSeverity::Normal;
};

inline const ErrorInfo ErrorInfo::None;

}  // namespace Zanter
