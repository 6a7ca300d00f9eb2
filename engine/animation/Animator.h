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

/// What a skeleton names, so that code finds it in any.
enum class BodyPart : uint8_t { Hips, LeftHand, RightHand, LeftFoot, RightFoot };

/// Moves the nodes below its own as a graph says.
///
///     constexpr NameId Attack = "attack";
///     animator->Set(Attack, 2);
///     if (animator->Now().m_id == NameId("Swing")) …
///
/// In each frame, at Moment::Animation: transitions; then the listeners of entered and left states; then the timed
/// calls of clips, each once, however long the frame was; then bones and fields get their values; then limbs reach for
/// their goals. What the late frame does to a bone stays until the next frame. A disabled animator keeps its state.
/// Without a skeleton it runs the same.
class Animator : public Component {
public:
  Animator();
  ~Animator() override;

  float m_speed = 1;
  /// Also moves while the game stands still.
  bool m_usesRealTime = false;

  Ref<AnimationGraph> Graph() const { return m_graph; }
  /// Begins it anew.
  void SetGraph(Ref<AnimationGraph> graph);
  /// Takes the graph of another one, and the names of its body parts.
  void SetUpLike(const Animator& other) {
    m_body = other.m_body;
    SetGraph(other.m_graph);
  }
  /// Looks for the bones again, for who has changed the skeleton.
  void Rebind();
  /// Moves on by hand, at once. An animator that is on does so in each frame.
  void Step(float seconds);

  // Parameters -------------------------------------------------------------------------------------------------------

  /// Flags and triggers are 0 or 1. A parameter that the graph doesn't have is 0, and setting it does nothing.
  bool Has(NameId parameter) const;
  float Get(NameId parameter) const;
  void Set(NameId parameter, float value);

  // States -----------------------------------------------------------------------------------------------------------

  /// False when there is no such state. Without a layer, the first one that has it. `at` is in lengths of the state.
  bool Play(NameId state, float fade = 0, float at = 0, std::optional<int> layer = {});
  AnimationState Now(int layer = 0) const;
  /// The state into which the layer fades at present.
  std::optional<AnimationState> Next(int layer = 0) const;
  int LayerCount() const;
  void SetLayerWeight(int layer, float weight);
  /// Everything else about what is being played. None without a graph.
  const GraphPlayer* Player() const { return m_player.get(); }

  /// A state is entered when its fade begins, and left when the fade from it is over.
  Event<const AnimationState&> m_entered, m_left;
  /// During a timed call, the state that makes it.
  const AnimationState& Calling() const { return m_calling; }

  // Body -------------------------------------------------------------------------------------------------------------

  Ref<Node> Find(BodyPart part) const;
  /// Lets a hand or foot reach for a place in the world, with its arm or leg, until it is set anew. 0 lets go, 1 goes
  /// all the way. The weights of place and turn are apart.
  struct Goal {
    Vec3 m_place;
    float m_weight = 0;
    Quat m_turn;
    float m_turnWeight = 0;
  };
  void SetGoal(BodyPart limb, const Goal& goal) { m_goals[size_t(limb)] = goal; }
  /// The bones are at their places and the limbs about to reach: the last chance to set goals.
  Event<> m_reaching;

  static void Describe(Schema<Animator>&);

private:
  struct Bone {
    Ref<Node> m_node;
    Animated<Pose> m_pose;
  };
  struct Field {
    FieldPlace m_place;
    Animated<Vec4> m_value;
  };

  void WhenWoken() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void EachAnimation();
  void RaiseChanges();
  void MakeCalls();
  /// What all layers together make of the bones.
  void Sample();
  void Add(size_t clip, float seconds, float weight);
  void Write();
  void Reach();

  Ref<AnimationGraph> m_graph;
  std::map<std::string, float> m_parameters;  // that begin with another value than the graph's
  std::map<BodyPart, std::string> m_body;
  std::unique_ptr<GraphPlayer> m_player;
  std::vector<float> m_layerWeights;
  std::vector<Bone> m_bones;             // as the graph lists them
  std::vector<Field> m_fields;           // the same
  std::array<Goal, 5> m_goals;           // by body part
  std::array<Ref<Node>, 5> m_bodyNodes;  // the same, as found with the bones
  AnimationState m_calling;
};

/// All classes of this folder that files may name.
void AddAnimationTypes(Types& types);

}  // namespace Engine
