#include "client/ui/widgets/DynamicObject.h"

#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {

void DynamicObject::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this);
  SetOption(0);
}

void DynamicObject::SetOption(int index) {
  for (size_t i = 0; i < Options.size(); ++i) Options[i]->SetActive(int(i) == index);
}

void DynamicObject::Describe(Schema<DynamicObject>& schema) {
  schema.Fields<&DynamicObject::Options>().Calls<&DynamicObject::SetOption>();
}

}  // namespace Zanter
