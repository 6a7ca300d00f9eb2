#pragma once
#include "engine/animation/Animated.h"
#include "engine/animation/AnimationState.h"
#include "engine/event/Event.h"

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Engine {

class AnimationGraph;
class GraphPlayer;
class Types;

/// Parts of a skeleton that code needs to find, whatever their names in the skeleton are.
enum class BodyPart : uint8_t { Hips, LeftHand, RightHand, LeftFoot, RightFoot };

/// Animates the nodes below its own node, as described by an AnimationGraph.
///
///     constexpr NameId Attack = "attack";
///     animator->Set(Attack, 2);
///     if (animator->Now().m_id == NameId("Swing")) …
///
/// In each frame, it does the following in FramePhase::Animation: it follows transitions; raises m_entered and m_left;
/// runs the timed calls of clips, each once, however long the frame was; sets bones and fields; and moves limbs to
/// their goals. Changes that EachLateFrame makes to a bone stay until the next frame. A disabled animator keeps its
/// state. All of this works without a skeleton, too.
class Animator : public Component {
public:
  Animator();
  ~Animator() override;

  float m_speed = 1;
  /// Continues while the game is paused.
  bool m_usesRealTime = false;

  Ref<AnimationGraph> Graph() const { return m_graph; }
  /// Sets the graph and starts it from the beginning.
  void SetGraph(Ref<AnimationGraph> graph);
  /// Copies the graph and the names of body parts from another animator.
  void SetUpLike(const Animator& other) {
    m_body = other.m_body;
    SetGraph(other.m_graph);
  }
  /// Searches the bones again. Call this after changing the skeleton.
  void Rebind();
  /// Advances the animation immediately. An enabled animator does this automatically in each frame.
  void Step(float seconds);

  // Parameters

  /// Flags and triggers have the value 0 or 1. If the graph doesn't have the parameter, Get returns 0 and Set does
  /// nothing.
  bool Has(NameId parameter) const;
  float Get(NameId parameter) const;
  void Set(NameId parameter, float value);

  // States

  /// Starts a state, cross-fading for `fade` seconds. `at` is the start time, as a multiple of the state's length. If
  /// `layer` is nullopt, uses the first layer that has the state. Returns false if the state isn't found.
  bool Play(NameId state, float fade = 0, float at = 0, std::optional<int> layer = {});
  /// Returns the current state. During a cross-fade, it is the one that fades out.
  AnimationState Now(int layer = 0) const;
  /// Returns the state to which the layer is cross-fading. Nullopt outside a cross-fade.
  std::optional<AnimationState> Next(int layer = 0) const;
  int LayerCount() const;
  void SetLayerWeight(int layer, float weight);
  /// Returns the player, for details of what is playing. Null without a graph.
  const GraphPlayer* Player() const { return m_player.get(); }

  /// Raised for states that begin and end. A state is entered when its cross-fade begins, and left when the cross-fade
  /// to the next one has ended.
  Event<const AnimationState&> m_entered, m_left;
  /// Returns the state whose clip is making the current timed call.
  const AnimationState& Calling() const { return m_calling; }

  // Body

  Ref<Node> Find(BodyPart part) const;
  /// Moves a hand or foot to a position and rotation in world space, by bending its arm or leg (inverse kinematics).
  /// Stays until it is set again. The two weights are independent: 0 has no effect, 1 reaches the goal completely.
  struct Goal {
    Vec3 m_position;
    float m_weight = 0;
    Quat m_rotation;
    float m_rotationWeight = 0;
  };
  void SetGoal(BodyPart limb, const Goal& goal) { m_goals[size_t(limb)] = goal; }
  /// Raised after the bones were set and before the limbs move to their goals. This is the last chance to set goals.
  Event<> m_beforeIk;

  static void Describe(Schema<Animator>&);

private:
  struct Bone {
    Ref<Node> m_node;
    Animated<Pose> m_pose;
  };
  struct Field {
    FieldBinding m_binding;
    Animated<Vec4> m_value;
  };

  void WhenWoken() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachAnimation();
  void RaiseChanges();
  void MakeCalls();
  /// Computes the values of all bones and fields from all layers.
  void Sample();
  void Add(size_t clip, float seconds, float weight);
  void Write();
  void SolveIk();

  Ref<AnimationGraph> m_graph;
  std::map<std::string, float> m_parameters;  // initial values that differ from the graph's
  std::map<BodyPart, std::string> m_body;
  std::unique_ptr<GraphPlayer> m_player;
  std::vector<float> m_layerWeights;
  std::vector<Bone> m_bones;             // in the order of the graph's list
  std::vector<Field> m_fields;           // in the order of the graph's list
  std::array<Goal, 5> m_goals;           // indexed by BodyPart
  std::array<Ref<Node>, 5> m_bodyNodes;  // indexed by BodyPart; found together with the bones
  AnimationState m_calling;
};

/// Registers the components and assets of this folder, so that content files can use them.
void AddAnimationTypes(Types& types);

}  // namespace Engine
