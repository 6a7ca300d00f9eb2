#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"
#include "engine/math/Pose.h"
#include "engine/math/Vec2.h"
#include "engine/math/Vec4.h"

#include <optional>
#include <vector>

namespace Engine {

class Node;

/// One animation: keyframes of bones and fields, and functions to call at certain times (animation events). Times are
/// in seconds. For example:
///
///     { "type": "AnimationClip", "length": 0.5,
///       "bones": [ { "bone": "B_Head", "rotations": [[0, 0, 0, 0], [0.25, 20, 0, 0], [0.5, 0, 0, 0]] } ],
///       "calls": [ { "time": 0.25, "call": "Voice:Say", "text": "yes" } ] }
///
/// Bones are nodes anywhere below the animator, found by their name. A position, rotation or scale without keyframes
/// keeps the value from the graph's earlier layers, or else its original value.
class AnimationClip : public Asset {
public:
  /// Keyframes of a bone. Each key consists of a time and three numbers: the position in the parent, the rotation in
  /// degrees, or the scale.
  struct Bone {
    std::string m_bone;
    std::vector<Vec4> m_positions, m_rotations, m_scales;
    std::vector<Quat> m_quaternions;  // converted from m_rotations

    /// Sets the properties of `pose` that have keys.
    void Apply(float time, Pose& pose) const;
    static void Describe(Schema<Bone>&);
  };

  /// Keyframes of a component's number, flag or colour, or of one part of a colour or vector, such as
  /// "title:Image.tint.a". Numbers are interpolated like bones. A flag changes at its keys, where 0 means off.
  struct Field {
    struct ColourKey {
      float m_time = 0;
      Colour m_colour;
      static void Describe(Schema<ColourKey>&);
    };
    std::string m_field;
    std::vector<Vec2> m_numbers;  // each is a time and a value
    std::vector<ColourKey> m_colours;
    std::vector<Vec4> m_keys;  // m_numbers converted to the format of bone keys

    /// Returns the value as FieldBinding::Write expects it.
    Vec4 At(float time, bool isBool) const;
    static void Describe(Schema<Field>&);
  };

  /// Calls a function at a time. The function must be listed in its class with Schema::Calls. m_call has the form
  /// "node:Component:Function", "node:Function" or "Function". Without a component, the first one that has the function
  /// is used; without a node, the animator's.
  struct TimedCall {
    float m_time = 0;
    std::string m_call;
    /// Arguments, passed in this order. Those that aren't set are left out.
    Ref<Asset> m_asset;
    std::optional<float> m_number;
    std::optional<std::string> m_text;

    /// Returns false if the function wasn't found.
    bool Run(const Node& animator) const;
    static void Describe(Schema<TimedCall>&);
  };

  /// Interpolation between keys, except for colours, which always change linearly. Smooth: a curve whose speed is 0 at
  /// the first and last key. Loop: a curve that continues from the last key to the first one.
  enum class Interpolation : uint8_t { Linear, Smooth, Loop };

  float m_length = 0;
  Interpolation m_interpolation = Interpolation::Linear;
  std::vector<Bone> m_bones;
  std::vector<Field> m_fields;
  std::vector<TimedCall> m_calls;

  void WhenLoaded() override;
  static void Describe(Schema<AnimationClip>&);
};

}  // namespace Engine
