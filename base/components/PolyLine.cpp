#include "base/components/PolyLine.h"

#include "engine/log/Log.h"
#include "engine/object/Node.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

namespace Zanter {

void PolyLineData::Describe(Schema<PolyLineData>& schema) { schema.Fields<&PolyLineData::m_points>(); }

void PolyLine::Describe(Schema<PolyLine>& schema) {
  schema.Fields<&PolyLine::m_lineDataContainer, &PolyLine::m_offset>().Optional<&PolyLine::m_refTransform>();
}

void PolyLine::WhenWoken() {
  if (!m_refTransform) m_refTransform = &GetNode();
  const std::string& name = GetNode().Name();
  if (!m_lineDataContainer) return Log(LogKind::Error, Format("Polyline on {0} : Line Data is MISSING!", name));
  m_nodes = m_lineDataContainer->m_points;
  Log(LogKind::Message, Format("Polyline on {0} : {1} nodes loaded. Length = {2}", name, m_nodes.size(), CalcLength()));
}

Vec3 PolyLine::NodeAt(int64_t index) const {
  const auto count = int64_t(m_nodes.size());
  return count ? m_nodes[size_t((index % count + count) % count)] : Vec3();
}

Vec3 PolyLine::ToWorld(Vec3 point) const {
  return m_refTransform ? m_refTransform->WorldPose().TransformPoint(point) : point;
}
Vec3 PolyLine::GetWrappedNodeWS(int node) const { return ToWorld(NodeAt(node)); }

float PolyLine::CalcLength() const {
  float length = 0;
  for (int i = 0; i < int(m_nodes.size()); ++i) length += Distance(GetWrappedNodeWS(i), GetWrappedNodeWS(i + 1));
  return length;
}

Vec3 PolyLine::GetPoint(float percentage, bool Reversed) const {
  if (m_nodes.empty()) return {};
  const float distance = Abs(std::fmod(percentage, 1.f)) * CalcLength();
  Vec3 from = ToWorld(GetNodeWithOffset(0));
  if (distance == 0) return from;
  float walked = 0;
  for (int i = 1; i <= int(m_nodes.size()); ++i) {
    const Vec3 to = ToWorld(GetNodeWithOffset(Reversed ? -i : i));
    const float segment = Distance(from, to);
    walked += segment;
    if (distance <= walked) return Lerp(to, from, (walked - distance) / segment);
    from = to;
  }
  Log(LogKind::Error, Format("Polyline on {0}SOMETHING WENT WRONG WITH THE POLYLINE!", GetNode().Name()));
  return {};
}

}  // namespace Zanter
