#pragma once
#include "base/binding/BoundValue.h"

#include <memory>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Holds one value of one type: a constant of a binding, or what a binder hands to an action. BindTypes.h has one for
/// each type.
class IBindType {
public:
  virtual ~IBindType() = default;
  virtual SuperType GetSuperType() const = 0;
  virtual BoundValue GetValue() const = 0;
  virtual void SetValue(const BoundValue& value) = 0;

  /// The value is a reference, which has no text form.
  virtual bool HoldsObject() const { return false; }
  /// `{"intValue":5}`. False when the text isn't one of this holder.
  virtual bool FromJson(std::string_view) { return true; }
  virtual std::string ToJson() const { return "{}"; }
};

/// A constant in the form in which files store it, and its live holder, which is built on demand.
class FixedType {
public:
  std::string jsonString;   // of the holder
  std::string currentType;  // full name of the value's type
  Ref<Object> engineObject;

  FixedType() = default;
  explicit FixedType(SuperType type) { GenerateIBindType(type); }

  /// A stored value survives only while the type stays the same. A type without a holder class gets no holder.
  void GenerateIBindType(SuperType type) { Generate(type.typeString()); }
  IBindType* GetBindType();
  /// The holder as a T, built as one if need be. None when the stored text isn't a T's.
  template <class T> T* GetFastIBindType() {
    if (T* holder = dynamic_cast<T*>(m_bindType.get())) return holder;
    return static_cast<T*>(Replace(std::make_unique<T>()));
  }
  static bool IsObjectType(SuperType type);

  BoundValue GetValue();
  /// A value of another type is logged, and changes nothing.
  void SetValue(const BoundValue& value);
  void Reset() { GetValue(); }

  static void Describe(Schema<FixedType>&);

private:
  void Generate(std::string_view typeName);
  IBindType* Replace(std::unique_ptr<IBindType> holder);

  std::unique_ptr<IBindType> m_bindType;
};

}  // namespace Velk::Corvale::Loomark
