#pragma once
#include "engine/content/Asset.h"
#include "engine/data/NameId.h"
#include "engine/math/Vec2.h"

#include <map>
#include <vector>

namespace Engine {

class AnimationClip;

/// A state machine that selects the clips to play. It has layers of states, and transitions that depend on parameters.
///
///     { "type": "AnimationGraph",
///       "parameters": [ { "name": "attack", "kind": "Integer" }, { "name": "hit", "kind": "Trigger" } ],
///       "layers": [ { "name": "Actions", "start": "Idle",
///         "states": {
///           "Idle":  { "clip": "Animations/Idle", "loops": true, "to": [ { "state": "Swing", "if": "attack > 0" } ] },
///           "Swing": { "clip": "Animations/Swing", "to": [ { "state": "Idle", "exitTime": 1, "fade": 0.1 } ] } },
///         "fromAny": [ { "state": "Hit", "if": "hit" } ] } ] }
///
/// Later layers override earlier ones, but only for the bones and fields that their clips animate. So a layer can swing
/// the arms without affecting the legs.
class AnimationGraph : public Asset {
public:
  /// A trigger is a flag that is reset by the transition that uses it.
  enum class Kind : uint8_t { Float, Integer, Bool, Trigger };
  struct Parameter {
    std::string m_name;
    Kind m_kind = Kind::Float;
    float m_value = 0;  // initial value
    static void Describe(Schema<Parameter>&);
  };

  struct State;
  struct Transition {
    std::string m_state;
    /// Condition such as "attack > 0 and not grounded". Empty: always true.
    std::string m_if;
    /// Earliest time of the transition, as a multiple of the current state's length. Nullopt: at any time.
    std::optional<float> m_exitTime;
    float m_fade = 0;  // duration of the cross-fade in seconds

    struct Condition {
      enum class Is : uint8_t { Equal, NotEqual, Less, Greater, GreaterOrEqual, LessOrEqual };
      size_t m_parameter = 0;
      Is m_is = Is::NotEqual;
      float m_value = 0;
      bool Holds(float parameter) const;
    };
    std::vector<Condition> m_conditions;  // parsed from m_if
    const State* m_target = nullptr;
    static void Describe(Schema<Transition>&);
  };

  /// One of several clips of a state, and the values of its parameters m_x and m_y at which only this clip plays.
  struct Point {
    Ref<AnimationClip> m_clip;
    Vec2 m_position;
    static void Describe(Schema<Point>&);
  };
  struct State {
    /// Contains either one clip, or several that are blended by one or two parameters (a blend tree). A state without
    /// clips has no effect, so the layers below stay visible.
    Ref<AnimationClip> m_clip;
    std::vector<Point> m_blend;
    std::string m_x, m_y;  // names of the parameters that blend the clips
    bool m_loops = false;
    float m_speed = 1;
    std::vector<Transition> m_to;

    NameId m_id{0u};
    std::vector<size_t> m_clips;         // indices in AnimationGraph::Clips, in the order of m_blend
    std::optional<size_t> m_byX, m_byY;  // indices of the parameters m_x and m_y
    /// Computes the weight of each clip. The sum of all weights is 1.
    void UpdateWeights(const std::vector<float>& parameters, std::vector<float>& weights) const;
    static void Describe(Schema<State>&);
  };
  struct Layer {
    std::string m_name;
    std::string m_start;  // initial state; empty: the first one in alphabetical order
    float m_weight = 1;
    std::map<std::string, State> m_states;
    std::vector<Transition> m_fromAny;  // from any state; they take precedence over State::m_to

    const State* Find(NameId state) const;
    static void Describe(Schema<Layer>&);
  };

  std::vector<Parameter> m_parameters;
  std::vector<Layer> m_layers;

  /// A clip that at least one state uses. Its bones and fields are indices in the graph's lists of names.
  struct UsedClip {
    Ref<AnimationClip> m_clip;
    std::vector<size_t> m_bones, m_fields;
  };
  const std::vector<UsedClip>& Clips() const { return m_clips; }
  const std::vector<std::string>& Bones() const { return m_bones; }
  const std::vector<std::string>& Fields() const { return m_fields; }
  /// Returns nullopt if there is no such parameter.
  std::optional<size_t> FindParameter(NameId name) const;

  /// Resolves all names. Names that aren't found are logged and have no effect.
  void WhenLoaded() override;
  static void Describe(Schema<AnimationGraph>&);

private:
  void Prepare(Layer& layer);
  void Prepare(Transition& transition, const Layer& layer);
  std::optional<size_t> Find(const std::string& parameter, std::string_view user);
  size_t Use(const Ref<AnimationClip>& clip);
  void Report(std::string_view problem) const;

  std::vector<UsedClip> m_clips;
  std::vector<std::string> m_bones, m_fields;
};

}  // namespace Engine
