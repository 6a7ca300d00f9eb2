#pragma once
#include "engine/content/Asset.h"
#include "engine/event/Event.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {

class Texture;
struct Picture;

/// A film. `Videos/intro.json` says `{ "type": "VideoClip" }`, and `Videos/intro.mjpeg` lies beside it: JPEG pictures
/// of one size, one after the other.
class VideoClip : public Asset {
public:
  float m_framesPerSecond = 25;
  std::string m_sound;  // an event that begins with it; empty: none

  int Width() const { return m_width; }
  int Height() const { return m_height; }
  size_t CountFrames() const { return m_frames.size(); }
  /// None when that picture is damaged, or of another size.
  std::optional<Picture> Decode(size_t frame) const;
  static void Describe(Schema<VideoClip>&);

private:
  void WhenLoaded() override;

  std::string m_file;
  std::vector<std::string_view> m_frames;  // in the file
  int m_width = 0, m_height = 0;
};

/// Plays a clip into a texture, in real time.
class VideoPlayer : public Component {
public:
  Ref<VideoClip> m_clip;
  Ref<Texture> m_target;  // as large as the clip
  bool m_playsOnWaking = false, m_loops = false;
  /// The last picture has had its time; also before each new round.
  Event<> m_ended;

  /// From the beginning.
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
  uint32_t m_sound = 0;  // what plays
};

}  // namespace Engine
