#include "client/game/startup/reports/ScreenShotTaker.h"

#include "engine/log/Log.h"
#include "engine/text/Format.h"

#include <algorithm>

namespace Quenridge::Helpers {

Picture TextureScaler::Naive(const Picture& picture, int newWidth, int newHeight) {
  Picture scaled{newWidth, newHeight, {}};
  scaled.m_pixels.reserve(4 * size_t(newWidth) * size_t(newHeight));
  const auto nearest = [](int at, int from, int to) { return size_t((2 * int64_t(at) + 1) * from / (2 * to)); };
  for (int y = 0; y < newHeight; ++y) {
    const size_t row = nearest(y, picture.m_height, newHeight) * size_t(picture.m_width);
    for (int x = 0; x < newWidth; ++x) {
      const uint8_t* pixel = &picture.m_pixels[4 * (row + nearest(x, picture.m_width, newWidth))];
      scaled.m_pixels.insert(scaled.m_pixels.end(), pixel, pixel + 4);
    }
  }
  return scaled;
}

bool ScreenShotTaker::StartCapture() {
  const std::lock_guard lock(m_lock);
  if (m_state != State::Empty) return false;
  m_state = State::Capturing;
  return true;
}

void ScreenShotTaker::FinishCapture(Buffer jpeg) {
  std::unique_lock lock(m_lock);
  const State before = m_state;
  if (before == State::Capturing) {
    m_screenShotBytes = std::move(jpeg);
    m_state = State::DataAvailable;
  } else if (before == State::CapturingButShouldDiscard) {
    m_state = State::Empty;
  } else {
    lock.unlock();
    Log(LogKind::Warning, Format("Unexpected state {0} in CoCaptureScreenshotTexture", before));
  }
  m_changed.notify_all();
}

Buffer ScreenShotTaker::GetScreenShot(int maxMillisecondsToWait) {
  std::unique_lock lock(m_lock);
  m_changed.wait_for(lock, std::chrono::milliseconds(maxMillisecondsToWait),
                     [this] { return m_state != State::Capturing; });
  return m_screenShotBytes;
}

void ScreenShotTaker::Clear() {
  const std::lock_guard lock(m_lock);
  if (m_state == State::DataAvailable) m_state = State::Empty;
  if (m_state == State::Capturing) m_state = State::CapturingButShouldDiscard;
  m_screenShotBytes.clear();
  m_changed.notify_all();
}

}  // namespace Quenridge::Helpers
