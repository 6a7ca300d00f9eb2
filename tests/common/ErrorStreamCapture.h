#pragma once
#include "engine/log/LogListener.h"

#include <gtest/gtest.h>

/// Collects what is written to the error stream, and keeps it off the screen.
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

  /// Ends the capture.
  std::string Take() {
    m_isTaken = true;
    Engine::FlushErrorStream();
    return testing::internal::GetCapturedStderr();
  }

private:
  bool m_isTaken = false;
};
