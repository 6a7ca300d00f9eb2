#pragma once
#include "base/binding/BoundMember.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Values that a binder passes to an action, such as a slider's position. They replace the binding's first constants.
using DynamicData = std::span<IBindType* const>;

/// The rows of the compiled table. Each row is one distinct expression with its members resolved, and is added when a
/// template first uses it. Constants aren't part of an expression, so `TeamName(0)` and `TeamName(key)` share a row.
class BindingRows {
public:
  /// Returns the expression of a member, such as "IGameModeDataManager.TeamName(System.Int32)".
  static std::string TextOf(const BoundMember& member);
  /// Returns the id of an expression: the first 8 bytes of its MD5, little-endian, without the top bit.
  static int64_t IdOf(std::string_view text);
  /// Adds a row for a member that BindingText has checked, and returns its id.
  static int64_t Add(const BoundMember& member);

  /// Returns the value of a member. Calls nothing and returns an empty value if no row of that value type has the
  /// member's id, or if a manager is missing or not initialised. A returned text is valid until the row is read again.
  static BoundValue Read(SuperType valueType, const BoundMember& member, DynamicData dynamicData);
};

}  // namespace Velk::Corvale::Loomark
