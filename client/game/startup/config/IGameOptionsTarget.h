#pragma once

namespace Zanter {

/// What the player's options act on, beside the screen itself. Main connects them to sound, graphics and UI.
class IGameOptionsTarget {
public:
  enum class Volume { Main, Ambiance, Music, Voice, SFX };

  virtual ~IGameOptionsTarget() = default;
  /// From 0 to 100, at once.
  virtual void SetVolume(Volume which, float percent) = 0;
  virtual void SetQualityLevel(int level) = 0;
  /// A picture lasts so many refreshes of the screen; 0: as short as it can.
  virtual void SetVSync(int refreshes) = 0;
  virtual void SetMotionBlur(bool on) = 0;
  virtual bool IsInMatch() const = 0;
  virtual void ShowSubtitles(bool show) = 0;
};

}  // namespace Zanter
