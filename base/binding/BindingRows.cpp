#include "base/binding/BindingRows.h"

#include "base/binding/DependencyInjector.h"
#include "engine/data/Crypto.h"
#include "engine/type/Types.h"

namespace Velk::Corvale::Loomark {
namespace {

struct Expression {
  SuperType m_valueType, m_interface;
  const Member* m_member = nullptr;  // null: the next constant
  const Signature* m_signature = nullptr;
  std::vector<Expression> m_arguments;
  ResultBuffer m_result;
  DependencyInjector::Dependency m_served;  // valid as long as m_removals is up to date
  uint64_t m_removals = 0;

  DependencyInjector::Dependency Served() {
    if (!m_served.m_manager || m_removals != DependencyInjector::Removals()) {
      m_served = DependencyInjector::instance().GetObject(m_interface, true);
      m_removals = DependencyInjector::Removals();
    }
    return m_served;
  }
};

std::unordered_map<int64_t, Expression>& Rows() {
  static std::unordered_map<int64_t, Expression> rows;
  return rows;
}

Expression Compile(const BoundMember& member) {
  Expression expression{member.methodParameterType()};
  if (!member.isBinderParameter()) return expression;
  const std::string_view name = member.interfaceName();
  const TypeInfo& type = *g_types.Find(name.substr(name.rfind('.') + 1));
  expression.m_interface = type.Id();
  expression.m_member = type.FindMember(member.variableName());
  expression.m_signature = Signature::Of(*expression.m_member);
  for (const BoundMember& parameter : member.parameters()) expression.m_arguments.push_back(Compile(parameter));
  return expression;
}

/// Evaluates a row once.
class Evaluation {
public:
  Evaluation(const BoundMember& member, DynamicData dynamicData) : m_member(member), m_dynamicData(dynamicData) {}

  BoundValue Of(Expression& expression) {
    if (!expression.m_member) return NextConstant();
    const auto served = expression.Served();
    m_isReady = m_isReady && served.m_manager && served.m_manager->initialised();
    Signature::Arguments arguments;
    for (size_t i = 0; i < expression.m_arguments.size() && m_isReady; ++i)
      arguments[i] = Of(expression.m_arguments[i]);
    if (!m_isReady) return {};
    return expression.m_signature->m_invoke(*expression.m_member, served.m_asInterface, arguments.data(),
                                            expression.m_result);
  }

private:
  BoundValue NextConstant() {
    const size_t at = m_constants++;
    if (at < m_dynamicData.size()) return m_dynamicData[at]->GetValue();
    const auto fixed = m_member.recursiveFixedTypes();
    return at < fixed.size() ? fixed[at]->GetValue() : BoundValue();
  }

  const BoundMember& m_member;
  const DynamicData m_dynamicData;
  size_t m_constants = 0;
  bool m_isReady = true;
};

}  // namespace

std::string BindingRows::TextOf(const BoundMember& member) {
  if (!member.isBinderParameter()) return member.methodParameterType().ToString();
  std::string text = member.interfaceName() + '.' + member.variableName();
  std::string_view separator = "(";
  for (const BoundMember& parameter : member.parameters()) {
    text += std::exchange(separator, ", ");
    text += TextOf(parameter);
  }
  return member.HasMethodParameters() ? text + ')' : text;
}

int64_t BindingRows::IdOf(std::string_view text) {
  const auto digest = Md5(BytesOf(text));
  uint64_t id = 0;
  for (int i = 7; i >= 0; --i) id = id << 8 | digest[i];
  return int64_t(id & 0x7FFFFFFFFFFFFFFF);
}

int64_t BindingRows::Add(const BoundMember& member) {
  const int64_t id = IdOf(TextOf(member));
  if (!Rows().contains(id)) Rows().emplace(id, Compile(member));
  return id;
}

BoundValue BindingRows::Read(SuperType valueType, const BoundMember& member, DynamicData dynamicData) {
  const auto row = Rows().find(member.functionGUID);
  if (row == Rows().end() || row->second.m_valueType != valueType) return {};
  return Evaluation(member, dynamicData).Of(row->second);
}

}  // namespace Velk::Corvale::Loomark
