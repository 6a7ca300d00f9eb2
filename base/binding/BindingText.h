#pragma once
#include "base/binding/BoundMember.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Reads a binding as templates write it, checks it against the data interfaces, and gives it its row in the compiled
/// table.
///
/// | text                                     | means                                                         |
/// |------------------------------------------|---------------------------------------------------------------|
/// | `IScore.Points`, `IScore.TeamName(1)`    | a member; each argument is a binding again                    |
/// | `3` `0.5` `true` `'Go'` `#FFC933` `none` | a constant. In a text `''` is a quote; `none` is no action    |
/// | `key`                                    | the key of the KeyBoundModelView; 0 or empty until it has one |
/// | `bool` `int` `string`                    | what a toggle, slider or input box hands to its action        |
/// | `$0`                                     | the first of the binder's `objects`                           |
class BindingText {
public:
  /// Throws std::invalid_argument, which tells the author what is wrong.
  static BoundMember Parse(std::string_view text, const TypeDefinition& slot,
                           std::span<const Ref<Object>> objects = {});

private:
  BindingText(std::string_view text, const TypeDefinition& slot, std::span<const Ref<Object>> objects)
      : m_rest(text), m_slot(slot), m_objects(objects) {}

  /// An empty `wanted` takes any type.
  BoundMember Read(SuperType wanted);
  BoundMember ReadMember(std::string_view word);
  BoundMember ReadConstant(std::string_view word, SuperType wanted);
  BoundMember ReadObject(std::string_view index, SuperType wanted) const;
  BoundMember ReadHandedValue(SuperType type) const;
  std::string ReadQuoted();
  std::string_view ReadWord();
  bool Take(char sign);
  BoundMember Constant(SuperType type, const BoundValue& value = {}) const;

  std::string_view m_rest;
  const TypeDefinition& m_slot;
  std::span<const Ref<Object>> m_objects;
  int m_constants = 0;  // read so far
};

}  // namespace Velk::Corvale::Loomark
