#pragma once
#include "client/game/startup/config/IGameOptionsTarget.h"

namespace Zanter {

/// Applies the player's options to the managers that Main owns.
class GameOptionsTarget : public IGameOptionsTarget {
public:
  void SetVolume(Volume which, float percent) override;
  void SetQualityLevel(int level) override;
  void SetVSync(int refreshes) override;
  void SetMotionBlur(bool on) override;
  bool IsInMatch() const override;
  void ShowSubtitles(bool show) override;
};

}  // namespace Zanter
