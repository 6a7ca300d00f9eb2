#include "base/binding/BindingText.h"

#include "base/binding/BindingRows.h"
#include "base/settings/ParseValue.h"
#include "engine/text/Format.h"
#include "engine/type/Types.h"

namespace Velk::Corvale::Loomark {
namespace {

template <class... A> [[noreturn]] void Fail(std::string_view reason, const A&... arguments) {
  throw std::invalid_argument(Format(reason, arguments...));
}

SuperType HandedTypeNamed(std::string_view word) {
  if (word == "bool") return SuperType::Create<bool>();
  if (word == "int") return SuperType::Create<int32_t>();
  return word == "string" ? SuperType::Create<std::string>() : SuperType();
}

}  // namespace

BoundMember BindingText::Parse(std::string_view text, const TypeDefinition& slot,
                               std::span<const Ref<Object>> objects) {
  BindingText reader(text, slot, objects);
  BoundMember member = reader.Read(slot.type);
  if (reader.m_rest.find_first_not_of(' ') != text.npos) Fail("\"{0}\" is left over", reader.m_rest);
  member.functionGUID = BindingRows::Add(member);
  return member;
}

BoundMember BindingText::Read(SuperType wanted) {
  BoundMember member;
  if (Take('\'')) {
    const std::string text = ReadQuoted();
    member = Constant(SuperType::Create<std::string>(), std::string_view(text));
  } else {
    const std::string_view word = ReadWord();
    const bool isMember = std::isalpha(uint8_t(word.front())) && word.find('.') != word.npos;
    member = isMember ? ReadMember(word) : ReadConstant(word, wanted);
  }
  m_constants += !member.m_isBinderParameter;
  if (wanted && member.m_methodParameterType != wanted) {
    Fail("{0} is a {1}, where a {2} is needed", member.m_isBinderParameter ? member.m_variableName : "a constant",
         member.m_methodParameterType.ShortName(), wanted.ShortName());
  }
  return member;
}

BoundMember BindingText::ReadMember(std::string_view word) {
  const std::string_view owner = word.substr(0, word.rfind('.')), name = word.substr(owner.size() + 1);
  const TypeInfo* type = g_types.Find(owner.substr(owner.rfind('.') + 1));
  if (!IsDataInterface(type)) Fail("there is no data interface called {0}", owner);
  const Member* found = type->FindMember(name);
  const Signature* signature = found ? Signature::Of(*found) : nullptr;
  if (!signature) Fail("{0} has no member called {1}", owner, name);

  BoundMember member;
  member.Setup(SuperType(type->Id()).typeString(), name, nullptr);
  member.m_methodParameterType = signature->m_result;
  const auto expect = [&](char sign) {
    if (!Take(sign)) Fail("{0} takes {1} arguments", name, signature->m_parameters.size());
  };
  for (const SuperType parameter : signature->m_parameters) {
    expect(member.HasMethodParameters() ? ',' : '(');
    member.m_parameters.push_back(Read(parameter));
  }
  if (member.HasMethodParameters() || Take('(')) expect(')');
  return member;
}

BoundMember BindingText::ReadConstant(std::string_view word, SuperType wanted) {
  const SuperType integer = SuperType::Create<int32_t>(), real = SuperType::Create<float>();
  if (word == "key") {
    BoundMember key = Constant(wanted == SuperType::Create<std::string>() ? wanted : integer);
    key.m_isKey = true;
    return key;
  }
  if (word == "none") return Constant(SuperType::Create<LMVoid>());
  if (word.front() == '$') return ReadObject(word.substr(1), wanted);
  if (const SuperType handed = HandedTypeNamed(word)) return ReadHandedValue(handed);
  if (const auto flag = Zanter::ParseFlag(word)) return Constant(SuperType::Create<bool>(), *flag);
  if (const auto colour = Colour::Parse(word)) return Constant(SuperType::Create<Colour>(), *colour);
  if (const auto number = Zanter::ParseNumber<int32_t>(word); number && wanted != real)
    return Constant(integer, *number);
  if (const auto number = Zanter::ParseNumber<float>(word)) return Constant(real, *number);
  Fail("\"{0}\" is neither a constant nor Interface.Member", word);
}

BoundMember BindingText::ReadObject(std::string_view index, SuperType wanted) const {
  const size_t at = Zanter::ParseNumber<size_t>(index).value_or(m_objects.size());
  const Ref<Object> object = at < m_objects.size() ? m_objects[at] : nullptr;
  if (!object) Fail("there is no object {0}", index);
  const SuperType type = typeid(*object);
  const bool fits = wanted && type.Descriptor() && type.Descriptor()->FindBase(*wanted.type());
  return Constant(fits ? wanted : type, object);
}

BoundMember BindingText::ReadHandedValue(SuperType type) const {
  if (type != m_slot.forceParameterType) Fail("this slot hands over no {0}", type.ShortName());
  if (m_constants > 0) Fail("what the slot hands over has to come before all constants");
  return Constant(type);
}

BoundMember BindingText::Constant(SuperType type, const BoundValue& value) const {
  BoundMember member;
  member.m_isBinderParameter = false;
  member.m_methodParameterType = type;
  member.m_fixedType->GenerateIBindType(type);
  if (!member.m_fixedType->GetBindType()) Fail("a {0} can't be a constant", type.ShortName());
  if (!IsNull(value)) member.SetValue(value);
  return member;
}

std::string BindingText::ReadQuoted() {
  std::string text;
  while (true) {
    const size_t end = m_rest.find('\'');
    if (end == m_rest.npos) Fail("a text has no end");
    const bool isDoubled = m_rest.substr(end).starts_with("''");
    text += m_rest.substr(0, end + isDoubled);
    m_rest.remove_prefix(end + 1 + isDoubled);
    if (!isDoubled) return text;
  }
}

std::string_view BindingText::ReadWord() {
  const std::string_view word = m_rest.substr(0, m_rest.find_first_of(" (),"));
  if (word.empty()) Fail("a value is missing");
  m_rest.remove_prefix(word.size());
  return word;
}

bool BindingText::Take(char sign) {
  while (m_rest.starts_with(' ')) m_rest.remove_prefix(1);
  const bool isThere = m_rest.starts_with(sign);
  m_rest.remove_prefix(isThere);
  return isThere;
}

}  // namespace Velk::Corvale::Loomark
