#pragma once
#include "engine/event/Event.h"
#include "engine/object/Component.h"

namespace Zanter {
using namespace Engine;

/// Covers the screen while the client starts, for at least a certain time.
class LoadingCover : public Component {
public:
  /// Raised once, when the cover has been shown for its minimum time.
  Event<> OnComplete;
  /// Calls the callback immediately if OnComplete has been raised already.
  void AddCompletionCallback(const Callback<void()>& callback) { m_Complete ? callback() : OnComplete.Add(callback); }

protected:
  virtual bool HasShownMinimum() const = 0;
  void EachFrame() override;

private:
  bool m_Complete = false;
};

class LoadingCover_Basic : public LoadingCover {
public:
  static void Describe(Schema<LoadingCover_Basic>& schema);

private:
  bool HasShownMinimum() const override { return m_MinimumShowTime <= m_ElapsedSeconds; }
  void EachFrame() override;

  float m_MinimumShowTime = 0;  // seconds of real time
  float m_ElapsedSeconds = 0;
};

}  // namespace Zanter
