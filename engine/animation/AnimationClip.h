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

/// One movement: how bones and fields go, and what is called meanwhile. Times are in seconds.
///
///     { "type": "AnimationClip", "length": 0.5,
///       "bones": [ { "bone": "B_Head", "turns": [[0, 0, 0, 0], [0.25, 20, 0, 0], [0.5, 0, 0, 0]] } ],
///       "calls": [ { "time": 0.25, "call": "Voice:Say", "text": "yes" } ] }
///
/// Bones are nodes anywhere below the animator, by name. What a clip doesn't tell about a bone stays as it is at rest.
class AnimationClip : public Asset {
public:
  /// Keys hold their time and three numbers: a place within the parent, angles in degrees, a size.
  struct Bone {
    std::string m_bone;
    std::vector<Vec4> m_moves, m_turns, m_sizes;
    std::vector<Quat> m_rotations;  // made of the turns

    /// Changes what it has keys for.
    void Apply(float time, Pose& pose) const;
    static void Describe(Schema<Bone>&);
  };

  /// How a number, a flag or a colour of a component goes, or one part of a colour or vector: "title:Image.tint.a".
  /// Numbers go between keys as bones do. A flag changes at its keys, where 0 means off.
  struct Field {
    struct ColourKey {
      float m_time = 0;
      Colour m_colour;
      static void Describe(Schema<ColourKey>&);
    };
    std::string m_field;
    std::vector<Vec2> m_numbers;  // time and value
    std::vector<ColourKey> m_colours;
    std::vector<Vec4> m_way;  // made of the numbers

    Vec4 At(float time, bool isFlag) const;
    static void Describe(Schema<Field>&);
  };

  /// Something that happens at a time: a function that its class lists for files. "node:Component:Function" tells
  /// whose; without a component the first one that has it, without a node that of the animator.
  struct TimedCall {
    float m_time = 0;
    std::string m_call;
    /// What it is given, in this order; what is missing here is left out.
    Ref<Asset> m_asset;
    std::optional<float> m_number;
    std::optional<std::string> m_text;

    /// False when there is no such function.
    bool Run(const Node& animator) const;
    static void Describe(Schema<TimedCall>&);
  };

  /// Between keys: straight on; or round, in a curve that begins and ends at rest; or round without an end, for loops.
  enum class Way : uint8_t { Straight, Smooth, Round };

  float m_length = 0;
  Way m_way = Way::Straight;
  std::vector<Bone> m_bones;
  std::vector<Field> m_fields;
  std::vector<TimedCall> m_calls;

  void WhenLoaded() override;
  static void Describe(Schema<AnimationClip>&);
};

}  // namespace Engine
