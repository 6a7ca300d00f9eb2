#pragma once
#include "client/root/devtools/profiling/TimingStatistics.h"
#include "engine/object/Component.h"

namespace Zanter {
using namespace Engine;

/// The real frame rate, in the upper left corner of the screen.
class StatisticsOverlay : public Component {
public:
  enum class Mode : int32_t {
    Full,        // with a graph of the last frames
    Text,        // with the shortest and the longest frame
    Basic,       // the rate and the time of a frame
    Background,  // measured, but not shown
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
