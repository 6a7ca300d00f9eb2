#pragma once
#include "client/root/devtools/profiling/TimingStatistics.h"
#include "engine/object/Component.h"

namespace Zanter {
using namespace Engine;

/// Displays the frame rate, measured in real time, in the upper left corner of the screen.
class StatisticsOverlay : public Component {
public:
  enum class Mode : int32_t {
    Full,        // frame rate, shortest and longest frame, and a graph of the last frames
    Text,        // frame rate, shortest and longest frame
    Basic,       // frame rate and average frame time
    Background,  // measures without displaying anything
    Off,
  };
  Mode m_frameRateMode = Mode::Off;

  static void Describe(Schema<StatisticsOverlay>& schema);

private:
  void EachFrame() override;
  void Draw() const;

  TimingStatistics m_frames;
};

}  // namespace Zanter
