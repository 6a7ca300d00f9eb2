#include "engine/render/Video.h"

#include "engine/data/Picture.h"
#include "engine/log/Log.h"
#include "engine/render/Texture.h"
#include "engine/sound/Sounds.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Engine {

void VideoClip::WhenLoaded() {
  constexpr std::string_view boundary = "\xFF\xD9\xFF\xD8";  // end marker of a JPEG image, start marker of the next
  m_file = LoadBeside(".mjpeg").value_or("");
  const std::optional<Picture> first = ReadPictureSize(BytesOf(m_file));
  if (!first) return Log(LogKind::Warning, Path() + ": the .mjpeg file next to this video is missing or damaged");
  m_width = first->m_width;
  m_height = first->m_height;
  for (std::string_view rest = m_file; !rest.empty(); rest.remove_prefix(m_frames.back().size())) {
    const size_t end = rest.find(boundary);
    m_frames.push_back(end == rest.npos ? rest : rest.substr(0, end + 2));
  }
}

std::optional<Picture> VideoClip::Decode(size_t frame) const {
  std::optional<Picture> picture = ReadPicture(BytesOf(m_frames.at(frame)));
  if (picture && (picture->m_width != m_width || picture->m_height != m_height)) picture.reset();
  return picture;
}

void VideoClip::Describe(Schema<VideoClip>& s) { s.Fields<&VideoClip::m_framesPerSecond, &VideoClip::m_sound>(); }

void VideoPlayer::WhenStarted() {
  if (m_playsOnWaking && !m_isPlaying) Play();
}

void VideoPlayer::Play() {
  Stop();
  if (!m_clip) return;
  m_isPlaying = true;
  m_began = GetWorld().GetTime().RealTotal();
  m_shown.reset();
  Sounds* sounds = GetWorld().Get<Sounds>();
  if (!sounds || m_clip->m_sound.empty()) return;
  sounds->Add(&GetNode(), GetNode().Name());
  m_sound = sounds->Post(m_clip->m_sound, &GetNode());
}

void VideoPlayer::Stop() {
  m_isPlaying = false;
  if (m_sound) GetWorld().Get<Sounds>()->Stop(std::exchange(m_sound, 0));
}

void VideoPlayer::EachFrame() {
  if (!m_isPlaying || !m_clip) return;
  const auto frame = size_t((GetWorld().GetTime().RealTotal() - m_began) * Max(m_clip->m_framesPerSecond, 0));
  if (frame >= m_clip->CountFrames()) {
    m_loops ? Play() : Stop();
    return m_ended.Raise();
  }
  if (!m_target || std::exchange(m_shown, frame) == frame) return;
  std::optional<Picture> picture = m_clip->Decode(frame);
  if (!picture) return;
  m_target->Resize(picture->m_width, picture->m_height);
  m_target->SetPixels(std::move(picture->m_pixels));
}

void VideoPlayer::Describe(Schema<VideoPlayer>& s) {
  using T = VideoPlayer;
  s.Fields<&T::m_clip, &T::m_target, &T::m_playsOnWaking, &T::m_loops, &T::m_ended>();
  s.Calls<&T::Play, &T::Stop>();
}

}  // namespace Engine
