#pragma once
#include "base/results/ZanterResult.h"

namespace Zanter {

/// What the client does to recover from an error.
enum class ErrorSeverity : int32_t { Normal, Signout, Critical, Shutdown };

/// An error that a subsystem passes to the error state of the client flow. `ErrorInfo()` means that there is no error.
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
