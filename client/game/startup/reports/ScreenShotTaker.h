#pragma once
#include "engine/data/Picture.h"

#include <condition_variable>
#include <mutex>

namespace Quenridge::Helpers {

using namespace Engine;

struct TextureScaler {
  /// Each pixel is the nearest one of the source.
  static Picture Naive(const Picture& picture, int newWidth, int newHeight);
};

/// Carries one picture from the main thread, which captures it, to the thread that sends reports. One serves all the
/// reports that are sent in one pass. Any thread.
class ScreenShotTaker {
public:
  enum class State : int32_t { Empty, DataAvailable, Capturing, CapturingButShouldDiscard };

  /// True when the caller is to capture the screen and hand it to FinishCapture.
  [[nodiscard]] bool StartCapture();
  void FinishCapture(Buffer jpeg);
  /// Empty when there is none, or it didn't come in time.
  Buffer GetScreenShot(int maxMillisecondsToWait);
  void Clear();

private:
  std::mutex m_lock;
  std::condition_variable m_changed;
  State m_state = State::Empty;
  Buffer m_screenShotBytes;
};

}  // namespace Quenridge::Helpers
