#pragma once
#include "base/binding/BoundValue.h"

#include <memory>

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// Holds one value of one type: a constant of a binding, or a value that a binder passes to an action. BindTypes.h has
/// one class for each type.
class IBindType {
public:
  virtual ~IBindType() = default;
  virtual SuperType GetSuperType() const = 0;
  virtual BoundValue GetValue() const = 0;
  virtual void SetValue(const BoundValue& value) = 0;

  /// True if the value is a reference to an object, which has no text form.
  virtual bool HoldsObject() const { return false; }
  /// Reads the value from JSON such as `{"intValue":5}`. Returns false if the JSON doesn't fit this holder.
  virtual bool FromJson(std::string_view) { return true; }
  virtual std::string ToJson() const { return "{}"; }
};

/// A constant as files store it, together with its holder, which is created on demand.
class FixedType {
public:
  std::string jsonString;   // JSON of the holder
  std::string currentType;  // full name of the value's type
  Ref<Object> engineObject;

  FixedType() = default;
  explicit FixedType(SuperType type) { GenerateIBindType(type); }

  /// Sets the type and creates its holder, unless the type has no holder class. A stored value is kept only if the type
  /// stays the same.
  void GenerateIBindType(SuperType type) { Generate(type.typeString()); }
  IBindType* GetBindType();
  /// Returns the holder as a T, and replaces it if it has another class. Null if the stored JSON doesn't fit a T.
  template <class T> T* GetFastIBindType() {
    if (T* holder = dynamic_cast<T*>(m_bindType.get())) return holder;
    return static_cast<T*>(Replace(std::make_unique<T>()));
  }
  static bool IsObjectType(SuperType type);

  BoundValue GetValue();
  /// Changes the constant. A value of another type is logged and ignored.
  void SetValue(const BoundValue& value);
  void Reset() { GetValue(); }

  static void Describe(Schema<FixedType>&);

private:
  void Generate(std::string_view typeName);
  IBindType* Replace(std::unique_ptr<IBindType> holder);

  std::unique_ptr<IBindType> m_bindType;
};

}  // namespace Velk::Corvale::Loomark
