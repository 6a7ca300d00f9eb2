#include "engine/animation/AnimationClip.h"

#include "engine/animation/FindBelow.h"
#include "engine/log/Log.h"
#include "engine/type/Types.h"

#include <algorithm>

namespace Engine {
namespace {

constexpr auto IsBefore = [](const Vec4& a, const Vec4& b) { return a.x < b.x; };

/// The two keys around a time, and the fraction of the way between them.
struct Span {
  Span(const std::vector<Vec4>& keys, float time) {
    const auto after = std::upper_bound(keys.begin(), keys.end(), Vec4{time, 0, 0, 0}, IsBefore);
    m_to = size_t(std::min(after, keys.end() - 1) - keys.begin());
    m_from = after == keys.begin() ? 0 : size_t(after - keys.begin()) - 1;
    m_fraction = InverseLerp(keys[m_from].x, keys[m_to].x, time);
  }
  Vec3 Between(const std::vector<Vec4>& keys) const {
    const Vec4 &a = keys[m_from], &b = keys[m_to];
    return Lerp(Vec3{a.y, a.z, a.w}, {b.y, b.z, b.w}, m_fraction);
  }

  size_t m_from, m_to;
  float m_fraction;
};

/// Samples the smooth curve through the keys. The new keys are so close together that linear interpolation between them
/// is sufficient.
std::vector<Vec4> Rounded(const std::vector<Vec4>& keys, AnimationClip::Interpolation interpolation) {
  constexpr float perSecond = 30;
  const size_t count = keys.size();
  if (interpolation == AnimationClip::Interpolation::Linear || count < 2) return keys;
  const auto slopeBetween = [](Vec4 before, Vec4 after) {
    return after.x > before.x ? (after - before) / (after.x - before.x) : Vec4();
  };
  std::vector<Vec4> slopes(count);
  for (size_t i = 1; i + 1 < count; ++i) slopes[i] = slopeBetween(keys[i - 1], keys[i + 1]);
  if (interpolation == AnimationClip::Interpolation::Loop) {
    const Vec4 roundBefore{keys.back().x - keys.front().x, 0, 0, 0};
    slopes.front() = slopes.back() = slopeBetween(keys[count - 2] - roundBefore, keys[1]);
  }

  std::vector<Vec4> close;
  for (size_t i = 0; i + 1 < count; ++i) {
    const float seconds = keys[i + 1].x - keys[i].x;
    const int steps = Max(1, float(CeilToInt(seconds * perSecond)));
    for (int step = 0; step < steps; ++step) {
      const float t = float(step) / float(steps), u = 1 - t;
      Vec4 key = keys[i] * (u * u * (1 + 2 * t)) + keys[i + 1] * (t * t * (3 - 2 * t)) +
                 (slopes[i] * u - slopes[i + 1] * t) * (seconds * t * u);
      key.x = keys[i].x + seconds * t;
      close.push_back(key);
    }
  }
  close.push_back(keys.back());
  return close;
}

}  // namespace

void AnimationClip::Bone::Apply(float time, Pose& pose) const {
  if (!m_positions.empty()) pose.m_position = Span(m_positions, time).Between(m_positions);
  if (!m_scales.empty()) pose.m_scale = Span(m_scales, time).Between(m_scales);
  if (m_quaternions.empty()) return;
  const Span span(m_rotations, time);
  pose.m_rotation = FastSlerp(m_quaternions[span.m_from], m_quaternions[span.m_to], span.m_fraction);
}

Vec4 AnimationClip::Field::At(float time, bool isBool) const {
  if (!m_colours.empty()) {
    const auto after = std::ranges::upper_bound(m_colours, time, {}, &ColourKey::m_time);
    const ColourKey& to = after == m_colours.end() ? m_colours.back() : *after;
    const ColourKey& from = after == m_colours.begin() ? to : *(after - 1);
    const float fraction = InverseLerp(from.m_time, to.m_time, time);
    const Colour a = from.m_colour, b = to.m_colour;
    return Lerp(Vec4{a.r, a.g, a.b, a.a}, {b.r, b.g, b.b, b.a}, fraction);
  }
  if (m_numbers.empty()) return {};
  if (!isBool) return {Span(m_keys, time).Between(m_keys).x, 0, 0, 0};
  const auto after = std::ranges::upper_bound(m_numbers, time, {}, &Vec2::x);
  return {after == m_numbers.begin() ? after->y : (after - 1)->y, 0, 0, 0};
}

bool AnimationClip::TimedCall::Run(const Node& animator) const {
  const std::string_view call = m_call;
  const size_t cut = call.rfind(':');
  const std::string_view function = call.substr(cut == call.npos ? 0 : cut + 1);
  const std::string_view address = call.substr(0, cut == call.npos ? 0 : cut);
  const std::string_view path = address.substr(0, address.find(':'));
  const std::string_view owner = address.substr(std::min(path.size() + 1, address.size()));

  std::array<Value, 3> arguments;
  size_t count = 0;
  if (m_asset) arguments[count++] = m_asset;
  if (m_number) arguments[count++] = *m_number;
  if (m_text) arguments[count++] = *m_text;

  const Node* node = FindBelow(animator, path);
  return node && node->Walk(In::Self, With::Inactive, [&](Component& component) {
    const TypeInfo* type = g_types.Find(typeid(component));
    const Member* member = type && (owner.empty() || type->FindBase(owner)) ? type->FindCall(function) : nullptr;
    if (!member) return false;
    try {
      member->Call(dynamic_cast<void*>(&component), std::span(arguments).first(count));
    } catch (...) { LogCurrentException(); }
    return true;
  });
}

void AnimationClip::WhenLoaded() {
  for (Bone& bone : m_bones) {
    for (std::vector<Vec4>* keys : {&bone.m_positions, &bone.m_rotations, &bone.m_scales}) {
      std::ranges::stable_sort(*keys, IsBefore);
      *keys = Rounded(*keys, m_interpolation);
    }
    bone.m_quaternions.clear();
    for (const Vec4& turn : bone.m_rotations) bone.m_quaternions.push_back(Quat::FromEuler(turn.y, turn.z, turn.w));
  }
  for (Field& field : m_fields) {
    std::ranges::stable_sort(field.m_numbers, {}, &Vec2::x);
    std::ranges::stable_sort(field.m_colours, {}, &Field::ColourKey::m_time);
    field.m_keys.clear();
    for (const Vec2& key : field.m_numbers) field.m_keys.push_back({key.x, key.y, 0, 0});
    field.m_keys = Rounded(field.m_keys, m_interpolation);
  }
  std::ranges::stable_sort(m_calls, {}, &TimedCall::m_time);
}

void AnimationClip::Bone::Describe(Schema<Bone>& s) {
  s.Fields<&Bone::m_bone, &Bone::m_positions, &Bone::m_rotations, &Bone::m_scales>();
}
void AnimationClip::Field::ColourKey::Describe(Schema<ColourKey>& s) {
  s.Fields<&ColourKey::m_time, &ColourKey::m_colour>();
}
void AnimationClip::Field::Describe(Schema<Field>& s) {
  s.Fields<&Field::m_field, &Field::m_numbers, &Field::m_colours>();
}
void AnimationClip::TimedCall::Describe(Schema<TimedCall>& s) {
  s.Fields<&TimedCall::m_time, &TimedCall::m_call, &TimedCall::m_number, &TimedCall::m_text>();
  s.Optional<&TimedCall::m_asset>();
}
void AnimationClip::Describe(Schema<AnimationClip>& s) {
  s.Fields<&AnimationClip::m_length, &AnimationClip::m_interpolation, &AnimationClip::m_bones, &AnimationClip::m_fields,
           &AnimationClip::m_calls>();
}

}  // namespace Engine
