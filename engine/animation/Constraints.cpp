#include "engine/animation/Constraints.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Engine {
namespace {

/// Calls `visit(node, fraction)` for each source that exists. Interpolating to each one by `fraction` results in the
/// weighted mean. Returns false if there is no source.
template <class F> bool EachSource(const Constraint& constraint, F visit) {
  float sum = 0;
  for (const Constraint::Source& source : constraint.m_sources) {
    if (!source.m_node || source.m_weight <= 0) continue;
    sum += source.m_weight;
    visit(*source.m_node, source.m_weight / sum);
  }
  return sum > 0;
}

bool FindMeanPosition(const Constraint& constraint, Vec3& mean) {
  return EachSource(constraint,
                    [&](const Node& node, float fraction) { mean = Lerp(mean, node.Position(), fraction); });
}

}  // namespace

void PositionConstraint::EachLateFrame() {
  Vec3 position;
  if (FindMeanPosition(*this, position))
    GetNode().SetPosition(Lerp(GetNode().Position(), position + m_offset, m_weight));
}

void RotationConstraint::EachLateFrame() {
  Quat rotation;
  const auto add = [&](const Node& node, float fraction) { rotation = Slerp(rotation, node.Rotation(), fraction); };
  if (!EachSource(*this, add)) return;
  GetNode().SetRotation(Slerp(GetNode().Rotation(), rotation * Quat::FromEuler(m_offset), m_weight));
}

void AimConstraint::EachLateFrame() {
  Vec3 target;
  if (!FindMeanPosition(*this, target)) return;
  const Vec3 position = GetNode().Position();
  const Quat look = Quat::LookRotation(target - position, m_upNode ? m_upNode->Position() - position : m_up);
  const Quat aim = look * Quat::FromTo(m_axis, Vec3::Forward) * Quat::FromEuler(m_offset);
  GetNode().SetRotation(Slerp(GetNode().Rotation(), aim, m_weight));
}

void Constraint::Source::Describe(Schema<Source>& s) { s.Fields<&Source::m_node, &Source::m_weight>(); }
void Constraint::Describe(Schema<Constraint>& s) { s.Fields<&Constraint::m_sources, &Constraint::m_weight>(); }
void PositionConstraint::Describe(Schema<PositionConstraint>& s) { s.Fields<&PositionConstraint::m_offset>(); }
void RotationConstraint::Describe(Schema<RotationConstraint>& s) { s.Fields<&RotationConstraint::m_offset>(); }
void AimConstraint::Describe(Schema<AimConstraint>& s) {
  s.Fields<&AimConstraint::m_axis, &AimConstraint::m_offset, &AimConstraint::m_up>();
  s.Optional<&AimConstraint::m_upNode>();
}

}  // namespace Engine
