#pragma once
#include "base/binding/BoundMember.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// What a binder hands to an action, in place of the binding's first constants.
using DynamicData = std::span<IBindType* const>;

/// The rows of the compiled table: one for each distinct expression, with its members resolved. A row is added when a
/// template first uses it. Constants aren't part of an expression, so `TeamName(0)` and `TeamName(key)` share one.
class BindingRows {
public:
  /// "IGameModeDataManager.TeamName(System.Int32)"
  static std::string TextOf(const BoundMember& member);
  /// The first 8 bytes of the text's MD5, little-endian, without the top bit.
  static int64_t IdOf(std::string_view text);
  /// For a member that BindingText has checked. Gives the id.
  static int64_t Add(const BoundMember& member);

  /// None when no row of that value type has the member's id, or when a manager is missing or not initialised: then
  /// nothing is called. A text lasts until the row is read again.
  static BoundValue Read(SuperType valueType, const BoundMember& member, DynamicData dynamicData);
};

}  // namespace Velk::Corvale::Loomark
