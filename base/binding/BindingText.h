#pragma once
#include "base/binding/BoundMember.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Parses a binding as templates write it, checks it against the data interfaces, and adds its row to the compiled
/// table.
///
/// | text                                     | means                                                         |
/// |------------------------------------------|---------------------------------------------------------------|
/// | `IScore.Points`, `IScore.TeamName(1)`    | a member; each argument is a binding too                      |
/// | `3` `0.5` `true` `'Go'` `#FFC933` `none` | a constant. `''` in a text is a quote; `none`: no action      |
/// | `key`                                    | the key of the KeyBoundModelView; 0 or empty until it has one |
/// | `bool` `int` `string`                    | the value that a toggle, slider or input box passes on        |
/// | `$0`                                     | the first of the binder's `objects`                           |
class BindingText {
public:
  /// Throws std::invalid_argument with a message that explains the mistake to the author of the template.
  static BoundMember Parse(std::string_view text, const TypeDefinition& slot,
                           std::span<const Ref<Object>> objects = {});

private:
  BindingText(std::string_view text, const TypeDefinition& slot, std::span<const Ref<Object>> objects)
      : m_rest(text), m_slot(slot), m_objects(objects) {}

  /// Reads a member or a constant of type `wanted`. If `wanted` is empty, any type is accepted.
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
  int m_constants = 0;  // number of constants read so far
};

}  // namespace Velk::Corvale::Loomark
