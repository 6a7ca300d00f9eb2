#pragma once
#include "base/binding/AssemblyManager.h"
#include "base/binding/BindTypes.h"
#include "engine/canvas/text/Font.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

using namespace Loomark;

// Types of values that this library adds to those of the bindings (base/binding/BindTypes.h)
struct FontBindType final : ObjectBindType<Font> {};
struct Vector2BindType final : ValueBindType<Vec2> {
  Vector2BindType() : ValueBindType("vectorValue") {}
};

struct IFontAssetReturn : ITypedReturn {
  virtual Ref<Font> GetFontAssetValue(const BoundMember&, DynamicData) = 0;
};
struct IVector2Return : ITypedReturn {
  virtual Vec2 GetVector2Value(const BoundMember&, DynamicData) = 0;
};

/// Adds this library to the modules in which bindings search for types.
struct AssemblyData : IDefaultAssemblies {
  std::vector<std::string> GetAssemblies() const override { return {"Velk.Corvale.Orvix"}; }
};

struct CustomStyleSheetEntry {
  std::string propertyName;
  FixedType fixedType;
  static void Describe(Schema<CustomStyleSheetEntry>& s) {
    s.Fields<&CustomStyleSheetEntry::propertyName, &CustomStyleSheetEntry::fixedType>();
  }
};

/// A list of named constants.
class CustomStyleSheet : public Asset {
public:
  std::string interfaceName = "NewCustomStyleSheet";
  std::vector<CustomStyleSheetEntry> styleSheetEntries;

  /// Returns the value of the first entry with this name, or nullopt if there is no entry or no value. Throws if the
  /// value isn't a T.
  template <class T> std::optional<T> FindEntry(std::string_view propertyName) {
    const auto entry = std::ranges::find(styleSheetEntries, propertyName, &CustomStyleSheetEntry::propertyName);
    const IBindType* holder = entry == styleSheetEntries.end() ? nullptr : entry->fixedType.GetBindType();
    if (!holder || IsNull(holder->GetValue())) return {};
    if (holder->GetSuperType() != SuperType::Create<T>()) throw std::bad_cast();
    return Unbox<T>(holder->GetValue());
  }
  static void Describe(Schema<CustomStyleSheet>& s) {
    s.Fields<&CustomStyleSheet::interfaceName, &CustomStyleSheet::styleSheetEntries>();
  }
};

}  // namespace Velk::Corvale::Orvix
