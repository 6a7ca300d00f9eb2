#pragma once
#include "engine/content/Asset.h"
#include "engine/data/NameId.h"
#include "engine/math/Vec2.h"

#include <map>
#include <vector>

namespace Engine {

class AnimationClip;

/// Which clips play when: layers of states, with transitions that ask parameters.
///
///     { "type": "AnimationGraph",
///       "parameters": [ { "name": "attack", "kind": "Integer" }, { "name": "hit", "kind": "Trigger" } ],
///       "layers": [ { "name": "Actions", "start": "Idle",
///         "states": {
///           "Idle":  { "clip": "Animations/Idle", "loops": true, "to": [ { "state": "Swing", "if": "attack > 0" } ] },
///           "Swing": { "clip": "Animations/Swing", "to": [ { "state": "Idle", "at": 1, "fade": 0.1 } ] } },
///         "fromAny": [ { "state": "Hit", "if": "hit" } ] } ] }
///
/// Later layers go over earlier ones, for the bones and fields that their clips know: a swing of the arms leaves the
/// legs alone.
class AnimationGraph : public Asset {
public:
  /// A trigger is a flag that lasts until a transition uses it.
  enum class Kind : uint8_t { Float, Integer, Flag, Trigger };
  struct Parameter {
    std::string m_name;
    Kind m_kind = Kind::Float;
    float m_value = 0;  // at first
    static void Describe(Schema<Parameter>&);
  };

  struct State;
  struct Transition {
    std::string m_state;
    /// "attack > 0 and not grounded". Without it, the time alone decides.
    std::string m_if;
    /// From when on, in lengths of the state that is left. Without it, at any time.
    std::optional<float> m_at;
    float m_fade = 0;  // seconds

    struct Condition {
      enum class Is : uint8_t { Equal, Different, Less, More, AtLeast, AtMost };
      size_t m_parameter = 0;
      Is m_is = Is::Different;
      float m_value = 0;
      bool Holds(float parameter) const;
    };
    std::vector<Condition> m_conditions;  // what `m_if` says
    const State* m_target = nullptr;
    static void Describe(Schema<Transition>&);
  };

  /// One of the clips between which a state blends, and for which values of its parameters it is the right one.
  struct Point {
    Ref<AnimationClip> m_clip;
    Vec2 m_at;
    static void Describe(Schema<Point>&);
  };
  struct State {
    /// Either one clip, or several, blended by one or two parameters. Without any the state shows nothing: what lies
    /// below its layer stays as it is.
    Ref<AnimationClip> m_clip;
    std::vector<Point> m_blend;
    std::string m_x, m_y;
    bool m_loops = false;
    float m_speed = 1;
    std::vector<Transition> m_to;

    NameId m_id{0u};
    std::vector<size_t> m_clips;         // in the graph's list, as m_blend has them
    std::optional<size_t> m_byX, m_byY;  // parameters
    /// How much each clip has to say, 1 in all.
    void Weigh(const std::vector<float>& parameters, std::vector<float>& weights) const;
    static void Describe(Schema<State>&);
  };
  struct Layer {
    std::string m_name;
    std::string m_start;  // without it, the first by name
    float m_weight = 1;
    std::map<std::string, State> m_states;
    std::vector<Transition> m_fromAny;

    const State* Find(NameId state) const;
    static void Describe(Schema<Layer>&);
  };

  std::vector<Parameter> m_parameters;
  std::vector<Layer> m_layers;

  /// A clip that some state plays. What it moves are places in the graph's lists of names.
  struct UsedClip {
    Ref<AnimationClip> m_clip;
    std::vector<size_t> m_bones, m_fields;
  };
  const std::vector<UsedClip>& Clips() const { return m_clips; }
  const std::vector<std::string>& Bones() const { return m_bones; }
  const std::vector<std::string>& Fields() const { return m_fields; }
  /// None when there is no such parameter.
  std::optional<size_t> FindParameter(NameId name) const;

  /// Looks up what is named. What can't be found is logged, and does nothing.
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
