#pragma once
#include "base/binding/BoundValue.h"
#include "base/binding/EventBinders.h"
#include "engine/canvas/drawing/Sprite.h"
#include "engine/object/Node.h"
#include "engine/render/Texture.h"
#include "engine/type/FieldTypeOf.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// These read and write a value as a JSON object with one key, such as `{"intValue":5}`. ReadHeldValue returns false if
/// the JSON has no such value.
bool ReadHeldValue(std::string_view json, std::string_view key, const FieldType& type, void* value);
std::string WriteHeldValue(std::string_view key, const FieldType& type, const void* value);

/// Base of the holders, which hold one value of a binding (see IBindType). Each type of value has its own holder class.
template <class T> class BindType : public IBindType {
public:
  const T& GetActualValue() const { return m_value; }
  void SetActualValue(const T& value) { m_value = value; }
  SuperType GetSuperType() const override { return SuperType::Create<T>(); }

protected:
  T m_value{};
};

/// SetValue throws if the value has another type. A null text becomes an empty one.
template <class T> class ValueBindType : public BindType<T> {
public:
  BoundValue GetValue() const override { return Boxed(this->m_value); }
  void SetValue(const BoundValue& value) override {
    const bool isNoText = std::same_as<T, std::string> && IsNull(value);
    isNoText ? this->m_value = T() : this->m_value = std::get<Boxed>(value);
  }
  bool FromJson(std::string_view json) override { return ReadHeldValue(json, m_key, FieldTypeOf<T>, &this->m_value); }
  std::string ToJson() const override { return WriteHeldValue(m_key, FieldTypeOf<T>, &this->m_value); }

protected:
  explicit ValueBindType(std::string_view key) : m_key(key) {}

private:
  using Boxed = std::conditional_t<std::same_as<T, std::string>, std::string_view, T>;
  std::string_view m_key;
};

template <class T> class ObjectBindType : public BindType<Ref<T>> {
public:
  bool HoldsObject() const override { return true; }
  BoundValue GetValue() const override { return Ref<Object>(this->m_value); }
  void SetValue(const BoundValue& value) override {
    this->m_value = IsNull(value) ? nullptr : &dynamic_cast<T&>(*std::get<Ref<Object>>(value));
  }
};

/// Holds no value. For slots of binders whose value always comes from a data manager, such as events and actions.
template <class T> class EmptyBindType : public IBindType {
public:
  T GetActualValue() const { return {}; }
  SuperType GetSuperType() const override { return SuperType::Create<T>(); }
  BoundValue GetValue() const override { return {}; }
  void SetValue(const BoundValue&) override {}
};

struct BoolBindType final : ValueBindType<bool> {
  BoolBindType() : ValueBindType("boolValue") {}
};
struct IntBindType final : ValueBindType<int32_t> {
  IntBindType() : ValueBindType("intValue") {}
};
struct FloatBindType final : ValueBindType<float> {
  FloatBindType() : ValueBindType("floatValue") {}
};
struct ColorBindType final : ValueBindType<Colour> {
  ColorBindType() : ValueBindType("colorValue") {}
};
struct StringBindType final : ValueBindType<std::string> {
  StringBindType() : ValueBindType("stringValue") {}
};

struct SpriteBindType final : ObjectBindType<Sprite> {
  /// Stores the value, or null if it isn't a sprite.
  void SetValue(const BoundValue& value) override { m_value = Unbox<Ref<Sprite>>(value); }
};
struct TextureBindType final : ObjectBindType<Texture> {};
struct EngineObjectBindType final : ObjectBindType<Object> {};
struct EngineTransformBindType final : ObjectBindType<Node> {};
struct OnEnableTimerBindType final : ObjectBindType<OnEnabledTimer> {};

struct LMVoidBindType final : EmptyBindType<LMVoid> {};
struct LMEventRegisterBindType final : EmptyBindType<Ref<LMEventRegister>> {};
struct NullBindType final : EmptyBindType<LMVoid> {
  SuperType GetSuperType() const override { return {}; }
};

}  // namespace Velk::Corvale::Loomark
