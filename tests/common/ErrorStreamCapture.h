#pragma once
#include "engine/log/LogListener.h"

#include <gtest/gtest.h>

/// Collects the text that is written to the error stream, instead of printing it.
class ErrorStreamCapture {
public:
  ErrorStreamCapture() {
    Engine::FlushErrorStream();
    testing::internal::CaptureStderr();
  }
  ErrorStreamCapture(const ErrorStreamCapture&) = delete;
  ~ErrorStreamCapture() {
    if (!m_isTaken) Take();
  }

  /// Ends the capture and returns the text.
  std::string Take() {
    m_isTaken = true;
    Engine::FlushErrorStream();
    return testing::internal::GetCapturedStderr();
  }

private:
  bool m_isTaken = false;
};
