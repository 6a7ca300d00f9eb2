#include "engine/shots/TimelineClips.h"

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/FindBelow.h"
#include "engine/log/Log.h"
#include "engine/shots/VirtualCamera.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

namespace Engine {
namespace {

class MotionPlayable final : public Playable {
public:
  MotionPlayable(const Ref<AnimationClip>& clip, const Ref<Node>& root) : m_clip(clip), m_root(root) {
    for (const auto& bone : clip->m_bones) m_bones.push_back(FindBelow(*root, bone.m_bone));
    for (const auto& field : clip->m_fields) {
      if (!m_fields.emplace_back(*root, field.m_field)) Warn(field.m_field);
    }
  }

private:
  void OnPlay() override { m_isPlaying = true; }
  void OnPause() override { m_isPlaying = false; }

  void ProcessFrame(float time, float previous) override {
    for (size_t i = 0; i < m_bones.size(); ++i) {
      if (!m_bones[i]) continue;
      Pose pose = m_bones[i]->LocalPose();
      m_clip->m_bones[i].Apply(time, pose);
      m_bones[i]->SetLocalPose(pose);
    }
    for (size_t i = 0; i < m_fields.size(); ++i) {
      if (m_fields[i]) m_fields[i].Write(m_clip->m_fields[i].At(time, m_fields[i].IsBool()));
    }
    for (const AnimationClip::TimedCall& call : m_clip->m_calls) {
      const bool isDue = previous < call.m_time && call.m_time <= time;
      if (isDue && m_isPlaying && m_root && !call.Run(*m_root)) Warn(call.m_call);
    }
  }

  void Warn(const std::string& missing) const {
    Log(LogKind::Warning, Format("{0}: below {1} there is no \"{2}\"", m_clip->Path(), m_root->Path(), missing));
  }

  const Ref<AnimationClip> m_clip;
  const Ref<Node> m_root;
  std::vector<Ref<Node>> m_bones;  // in the order of the clip's list
  std::vector<FieldBinding> m_fields;
  bool m_isPlaying = false;  // false if a timed call has stopped the timeline
};

class ActivationPlayable final : public Playable {
public:
  explicit ActivationPlayable(const Ref<Node>& node) : m_node(node) {}

private:
  void OnGraphStart() override { Switch(false); }
  void OnPlay() override { Switch(true); }
  void OnPause() override { Switch(false); }
  void Switch(bool active) {
    if (m_node) m_node->SetActive(active);
  }

  const Ref<Node> m_node;
};

class ShotPlayable final : public Playable {
public:
  ShotPlayable(const Ref<CameraBrain>& brain, const Ref<VirtualCamera>& camera, float blend)
      : m_brain(brain), m_camera(camera), m_blend(blend) {}

private:
  void OnPlay() override {
    if (m_brain) m_brain->SetOverride(m_camera, m_blend);
  }
  void OnPause() override {
    if (m_brain && m_brain->Override() == m_camera) m_brain->SetOverride(nullptr);
  }

  const Ref<CameraBrain> m_brain;
  const Ref<VirtualCamera> m_camera;
  const float m_blend;
};

}  // namespace

std::unique_ptr<Playable> MotionClip::CreatePlayable(const TimelineContext& context) const {
  return m_clip && context.m_bound ? std::make_unique<MotionPlayable>(m_clip, context.m_bound) : nullptr;
}

std::unique_ptr<Playable> ActivationClip::CreatePlayable(const TimelineContext& context) const {
  return std::make_unique<ActivationPlayable>(context.m_bound);
}

std::unique_ptr<Playable> ShotClip::CreatePlayable(const TimelineContext& context) const {
  const Ref<Node> camera = context.m_player.Binding(m_camera);
  if (!camera) return nullptr;
  return std::make_unique<ShotPlayable>(context.Bound<CameraBrain>(), camera->Find<VirtualCamera>(), m_blend);
}

void MotionClip::Describe(Schema<MotionClip>& s) { s.Fields<&MotionClip::m_clip>(); }
void ShotClip::Describe(Schema<ShotClip>& s) { s.Fields<&ShotClip::m_camera, &ShotClip::m_blend>(); }

}  // namespace Engine
