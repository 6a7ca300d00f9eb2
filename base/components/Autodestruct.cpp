#include "base/components/Autodestruct.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void Autodestruct::Describe(Schema<Autodestruct>& schema) { schema.Fields<&Autodestruct::m_lifetime>(); }

void Autodestruct::OnUpdate(float deltatime) {
  m_CountDown -= deltatime;
  if (m_CountDown <= 0) Destroy(GetNode());
}

}  // namespace Zanter
