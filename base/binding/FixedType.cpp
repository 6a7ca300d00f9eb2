#include "base/binding/FixedType.h"

#include "base/binding/AssemblyManager.h"
#include "engine/log/Log.h"
#include "engine/object/Node.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Loomark {
namespace {

std::unique_ptr<IBindType> MakeHolderOf(std::string_view typeName) {
  // Searches all modules, because a binding may be read before the list of modules is loaded.
  for (const TypeInfo* type :
       AssemblyManager::GetTypesThatImplementAnInterface(SuperType::Create<IBindType>(), false)) {
    std::unique_ptr<IBindType> holder = type->Make<IBindType>();
    if (holder && holder->GetSuperType().typeString() == typeName) return holder;
  }
  return nullptr;
}

}  // namespace

void FixedType::Generate(std::string_view typeName) {
  if (typeName.empty() || (m_bindType && m_bindType->GetSuperType().typeString() == typeName)) return;
  m_bindType = MakeHolderOf(typeName);
  if (!m_bindType) return;
  if (m_bindType->HoldsObject()) {
    m_bindType->SetValue(engineObject);
  } else if (jsonString.empty() || currentType != typeName || !m_bindType->FromJson(jsonString)) {
    jsonString = m_bindType->ToJson();
  }
  currentType = m_bindType->GetSuperType().typeString();
}

IBindType* FixedType::GetBindType() {
  if (!m_bindType) Generate(currentType);
  return m_bindType.get();
}

IBindType* FixedType::Replace(std::unique_ptr<IBindType> holder) {
  if (m_bindType) {
    Log(LogKind::Error, Format("m_BindType was of type {0} - GetFastIBindType expected type {1}",
                               ClassName(*m_bindType), ClassName(*holder)));
  }
  if (holder->HoldsObject()) {
    holder->SetValue(engineObject);
  } else if (!jsonString.empty() && !holder->FromJson(jsonString)) {
    holder.reset();
  }
  m_bindType = std::move(holder);
  return m_bindType.get();
}

bool FixedType::IsObjectType(SuperType type) {
  const TypeInfo* described = type.Descriptor();
  return type == typeid(Object) || type == typeid(Node) || (described && described->FindBase(typeid(Object)));
}

BoundValue FixedType::GetValue() {
  const IBindType* holder = GetBindType();
  return holder ? holder->GetValue() : BoundValue();
}

void FixedType::SetValue(const BoundValue& value) try {
  IBindType* holder = GetBindType();
  if (!holder) throw std::logic_error("there is no holder for a fixed value of the type '" + currentType + "'");
  holder->SetValue(value);
  if (holder->HoldsObject()) {
    engineObject = Unbox<Ref<Object>>(holder->GetValue());
  } else {
    jsonString = holder->ToJson();
  }
} catch (...) { LogCurrentException(); }

void FixedType::Describe(Schema<FixedType>& s) {
  s.Fields<&FixedType::jsonString, &FixedType::currentType, &FixedType::engineObject>();
}

}  // namespace Velk::Corvale::Loomark
