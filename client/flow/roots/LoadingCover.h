#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"

namespace Zanter {
using namespace Engine;

/// Covers the screen while the client starts, and long enough to be seen.
class LoadingCover : public Component {
public:
  /// Called once the cover has been shown for its minimum time; at once if it has.
  void AddCompletionCallback(const Call<void()>& callback) { m_Complete ? callback() : OnComplete.Add(callback); }

  static void Describe(Schema<LoadingCover>& schema);

private:
  void EachFrame() override;

  Event<> OnComplete;
  float m_MinimumShowTime = 0;  // seconds, whatever the game's time does
  float m_ElapsedSeconds = 0;
  bool m_Complete = false;
};

}  // namespace Zanter
