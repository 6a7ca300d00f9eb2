#pragma once

namespace Zanter {

/// The systems that the player's options act on, apart from the screen. Main connects them to sound, graphics and UI.
class IGameOptionsTarget {
public:
  enum class Volume { Main, Ambiance, Music, Voice, SFX };

  virtual ~IGameOptionsTarget() = default;
  /// `percent` goes from 0 to 100 and takes effect immediately.
  virtual void SetVolume(Volume which, float percent) = 0;
  virtual void SetQualityLevel(int level) = 0;
  /// `refreshes` is the number of screen refreshes for each frame; 0 disables vertical synchronisation.
  virtual void SetVSync(int refreshes) = 0;
  virtual void SetMotionBlur(bool on) = 0;
  virtual bool IsInMatch() const = 0;
  virtual void ShowSubtitles(bool show) = 0;
};

}  // namespace Zanter
