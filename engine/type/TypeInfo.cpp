#include "engine/type/TypeInfo.h"

#include "engine/type/Names.h"
#include "engine/type/TemplateArguments.h"
#include "engine/type/Types.h"

#include <cxxabi.h>

#include <stdexcept>

namespace Engine {
namespace {

/// Calls `each` for the public base classes and their offsets, which the compiler stores for dynamic_cast. Virtual base
/// classes have no constant offset, so they are left out.
template <class F> void EachBase(const std::type_info& type, F each) {
  if (auto* one = dynamic_cast<const abi::__si_class_type_info*>(&type)) {
    each(*one->__base_type, 0);
  } else if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
    for (const auto& base : std::span(several->__base_info, several->__base_count)) {
      if (base.__is_public_p() && !base.__is_virtual_p()) each(*base.__base_type, base.__offset());
    }
  }
}

template <class T> const T* FindNamed(const std::vector<T>& all, std::string_view name) {
  for (const T& one : all) {
    if (one.m_name == name) return &one;
  }
  return nullptr;
}

}  // namespace

struct TypeInfo::Lists {
  std::vector<Base> m_bases;
  std::vector<Field> m_fields;
  std::vector<Member> m_calls, m_members;
  size_t m_registered = 0;                // number of registered classes when the lists were built
  std::unique_ptr<const Lists> m_before;  // kept, as another thread may still use it
};

TypeInfo::TypeInfo(const std::string& name, const std::type_info& id, void* (*make)())
    : m_name(name), m_id(id), m_make(make), m_declared(new Lists) {}

void TypeInfo::AddFields(const char* prettyFunction, const FieldLayout* layouts, std::string_view name) {
  Detail::EachTemplateArgument(prettyFunction, "M = ", [&](std::string_view member) {
    const std::string_view plain = member.starts_with("m_") ? member.substr(2) : member;
    m_declared->m_fields.push_back(
        {std::string(name.empty() ? plain : name), member, layouts->m_type, layouts->m_offset, {}});
    ++layouts;
  });
}

void TypeInfo::AddCalls(const char* prettyFunction, const Member::Function* functions) {
  Detail::EachTemplateArgument(prettyFunction, "M = ", [&](std::string_view name) {
    m_declared->m_calls.push_back({std::string(name), *functions++, 0, {}});
  });
}

void TypeInfo::AddMembers(const char* prettyFunction, const Member::Function* functions) {
  Detail::EachTemplateArgument(prettyFunction, "M = ", [&](std::string_view name) {
    m_declared->m_members.push_back({std::string(name), *functions++, 0, {}});
  });
}

void TypeInfo::AnnotateAll(const char* prettyFunction, const std::function<void(Attributes&)>& mark) {
  std::string_view wanted;
  Detail::EachTemplateArgument(prettyFunction, "M = ", [&](std::string_view name) { wanted = name; });
  bool found = false;
  auto look = [&](auto& list, auto name) {
    for (auto& one : list) {
      if (one.*name != wanted) continue;
      mark(one.m_attributes);
      found = true;
    }
  };
  look(m_declared->m_fields, &Field::m_member);
  look(m_declared->m_calls, &Member::m_name);
  look(m_declared->m_members, &Member::m_name);
  if (!found) throw std::logic_error(m_name + " marks " + std::string(wanted) + " without having listed it");
}

void TypeInfo::AddBases(Lists& to, const std::type_info& id, ptrdiff_t offset, int depth) const {
  EachBase(id, [&](const std::type_info& base, ptrdiff_t at) { AddBases(to, base, offset + at, depth + 1); });
  const TypeInfo* type = id == m_id ? this : g_types.Find(id);
  to.m_bases.push_back({type ? type->m_name : ClassName(id), &id, type, offset, depth == 1});
  if (!type) return;
  auto append = [&](auto& all, const auto& own) {
    for (auto one : own) {
      one.m_offset += offset;
      all.push_back(std::move(one));
    }
  };
  append(to.m_fields, type->m_declared->m_fields);
  append(to.m_calls, type->m_declared->m_calls);
  append(to.m_members, type->m_declared->m_members);
}

const TypeInfo::Lists& TypeInfo::WithInherited() const {
  const Lists* known = m_withInherited.load(std::memory_order_acquire);
  if (known && known->m_registered == g_types.All().size()) return *known;
  auto all = std::make_unique<Lists>();
  all->m_registered = g_types.All().size();
  AddBases(*all, m_id, 0, 0);
  for (const Field& field : all->m_fields) {
    if (FindNamed(all->m_fields, field.m_name) != &field) {
      throw std::logic_error(m_name + " has two fields called " + field.m_name);
    }
  }
  // Another thread has built the lists first.
  if (!m_withInherited.compare_exchange_strong(known, all.get())) return *known;
  all->m_before.reset(known);
  return *all.release();
}

std::span<const TypeInfo::Base> TypeInfo::Bases() const { return WithInherited().m_bases; }
std::span<const Field> TypeInfo::Fields() const { return WithInherited().m_fields; }
std::span<const Member> TypeInfo::Calls() const { return WithInherited().m_calls; }
std::span<const Member> TypeInfo::Members() const { return WithInherited().m_members; }

const Field* TypeInfo::FindField(std::string_view name) const { return FindNamed(WithInherited().m_fields, name); }
const Member* TypeInfo::FindCall(std::string_view name) const { return FindNamed(WithInherited().m_calls, name); }
const Member* TypeInfo::FindMember(std::string_view name) const { return FindNamed(WithInherited().m_members, name); }
const TypeInfo::Base* TypeInfo::FindBase(std::string_view name) const {
  return FindNamed(WithInherited().m_bases, name);
}
const TypeInfo::Base* TypeInfo::FindBase(const std::type_info& id) const {
  for (const Base& base : WithInherited().m_bases) {
    if (*base.m_id == id) return &base;
  }
  return nullptr;
}

}  // namespace Engine
