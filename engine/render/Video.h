#pragma once
#include "engine/content/Asset.h"
#include "engine/event/Event.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {

class Texture;
struct Picture;

/// A video clip. `Videos/intro.json` contains `{ "type": "VideoClip" }`, and `Videos/intro.mjpeg` is next to it. This
/// file is a sequence of JPEG images of the same size.
class VideoClip : public Asset {
public:
  float m_framesPerSecond = 25;
  std::string m_sound;  // sound event that starts with the clip; empty: no sound

  int Width() const { return m_width; }
  int Height() const { return m_height; }
  size_t CountFrames() const { return m_frames.size(); }
  /// Returns nullopt if the frame is damaged or has another size.
  std::optional<Picture> Decode(size_t frame) const;
  static void Describe(Schema<VideoClip>&);

private:
  void WhenLoaded() override;

  std::string m_file;
  std::vector<std::string_view> m_frames;  // parts of m_file
  int m_width = 0, m_height = 0;
};

/// Plays a clip on a texture, in real time.
class VideoPlayer : public Component {
public:
  Ref<VideoClip> m_clip;
  Ref<Texture> m_target;  // must have the clip's size
  bool m_playsOnWaking = false, m_loops = false;
  /// Raised after the last frame was shown, also before each repetition.
  Event<> m_ended;

  /// Plays from the beginning.
  void Play();
  void Stop();
  bool IsPlaying() const { return m_isPlaying; }
  static void Describe(Schema<VideoPlayer>&);

private:
  void WhenStarted() override;
  void EachFrame() override;
  void WhenDisabled() override { Stop(); }

  bool m_isPlaying = false;
  double m_began = 0;
  std::optional<size_t> m_shown;
  uint32_t m_sound = 0;  // id of the playing sound
};

}  // namespace Engine
