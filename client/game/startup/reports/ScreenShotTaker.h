#pragma once
#include "engine/data/Picture.h"

#include <condition_variable>
#include <mutex>

namespace Quenridge::Helpers {

using namespace Engine;

struct TextureScaler {
  /// Scales by taking the nearest pixel of the source.
  static Picture Naive(const Picture& picture, int newWidth, int newHeight);
};

/// Passes a screenshot from the main thread, which captures it, to the thread that sends reports. All reports that are
/// sent together share one screenshot. Thread-safe.
class ScreenShotTaker {
public:
  enum class State : int32_t { Empty, DataAvailable, Capturing, CapturingButShouldDiscard };

  /// Returns true if the caller must capture the screen and pass it to FinishCapture.
  [[nodiscard]] bool StartCapture();
  void FinishCapture(Buffer jpeg);
  /// Returns an empty buffer if there is no screenshot, or if it isn't ready in time.
  Buffer GetScreenShot(int maxMillisecondsToWait);
  void Clear();

private:
  std::mutex m_lock;
  std::condition_variable m_changed;
  State m_state = State::Empty;
  Buffer m_screenShotBytes;
};

}  // namespace Quenridge::Helpers
