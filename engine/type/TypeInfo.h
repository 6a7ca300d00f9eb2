#pragma once
#include "engine/type/FieldType.h"
#include "engine/type/Member.h"

#include <atomic>
#include <memory>

namespace Engine {

/// A member variable that files can set.
struct Field {
  std::string m_name;         // in files
  std::string_view m_member;  // in C++, such as m_id
  const FieldType* m_type;
  ptrdiff_t m_offset;  // in the complete object, in bytes
  Attributes m_attributes;

  void* In(void* object) const { return static_cast<char*>(object) + m_offset; }
  const void* In(const void* object) const { return static_cast<const char*>(object) + m_offset; }
};

/// The description of a class at run time: the members that its Describe lists, and its base classes.
///
/// Functions that take an object expect the address of the complete object, as `dynamic_cast<void*>` returns it.
/// Fields, calls and members include those of base classes and interfaces, which come first, in the order of
/// declaration.
class TypeInfo {
public:
  /// A base class, an interface or the class itself, and its position in the complete object.
  struct Base {
    std::string m_name;
    const std::type_info* m_id;
    const TypeInfo* m_type;  // null if that class isn't registered
    ptrdiff_t m_offset;
    bool m_direct;  // a direct base of the class

    void* In(void* object) const { return static_cast<char*>(object) + m_offset; }
  };

  TypeInfo(const std::string& name, const std::type_info& id, void* (*make)());

  const std::string& Name() const { return m_name; }
  const std::string& Module() const { return m_module; }
  const std::type_info& Id() const { return m_id; }
  const Attributes& GetAttributes() const { return m_attributes; }

  std::span<const Base> Bases() const;
  std::span<const Field> Fields() const;
  std::span<const Member> Calls() const;    // what files and animations may call
  std::span<const Member> Members() const;  // what data binding may read

  /// These return null if not found.
  const Field* FindField(std::string_view name) const;
  const Member* FindCall(std::string_view name) const;
  const Member* FindMember(std::string_view name) const;
  const Base* FindBase(std::string_view name) const;
  const Base* FindBase(const std::type_info& id) const;

  /// Creates an object. Returns null if the class isn't derived from B or has no default constructor.
  template <class B> std::unique_ptr<B> Make() const {
    const Base* base = m_make ? FindBase(typeid(B)) : nullptr;
    return std::unique_ptr<B>(base ? static_cast<B*>(base->In(m_make())) : nullptr);
  }
  void* Make() const { return m_make ? m_make() : nullptr; }
  bool CanMake() const { return m_make; }

private:
  template <class T> friend class Schema;
  friend class Types;
  struct FieldLayout {
    const FieldType* m_type;
    ptrdiff_t m_offset;
  };
  struct Lists;

  /// `prettyFunction` is the __PRETTY_FUNCTION__ of a template whose arguments are the members.
  void AddFields(const char* prettyFunction, const FieldLayout* layouts, std::string_view name = {});
  void AddCalls(const char* prettyFunction, const Member::Function* functions);
  void AddMembers(const char* prettyFunction, const Member::Function* functions);
  /// Calls `mark` for the attributes of everything that was listed under that name.
  void AnnotateAll(const char* prettyFunction, const std::function<void(Attributes&)>& mark);

  /// Returns the lists including base classes. They are built at the first call, and again after further classes were
  /// registered, since one of them may be a base.
  const Lists& WithInherited() const;
  void AddBases(Lists& to, const std::type_info& id, ptrdiff_t offset, int depth) const;

  std::string m_name, m_module;
  const std::type_info& m_id;
  void* (*m_make)();
  Attributes m_attributes;
  Lists* m_declared;  // never deleted
  mutable std::atomic<const Lists*> m_withInherited = nullptr;
};

}  // namespace Engine
