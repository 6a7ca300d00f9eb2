#include "base/json/JsonValue.h"

#include "engine/type/Value.h"

#include <algorithm>
#include <bit>
#include <memory>
#include <stdexcept>

namespace Quillon {
namespace {

template <class T> T* MakeRoom(size_t count) { return std::allocator<T>().allocate(std::bit_ceil(count)); }

template <class T> T* Copy(const T* all, uint32_t size) {
  return size > 0 ? std::uninitialized_copy_n(all, size, MakeRoom<T>(size)) - size : nullptr;
}

template <class T> void End(T* all, uint32_t size) {
  if (size == 0) return;
  std::destroy_n(all, size);
  std::allocator<T>().deallocate(all, std::bit_ceil(size));
}

}  // namespace

JsonValue::JsonValue(std::string_view text) : m_size(uint32_t(text.size())), m_kind(Kind::String) {
  if (text.size() > UINT32_MAX) throw std::length_error("a JSON text is too long");
  char* room = IsShortString() ? m_held.m_shortString : m_held.m_text = MakeRoom<char>(m_size);
  std::copy(text.begin(), text.end(), room);
}

/// Moves the values by copying their bytes.
template <class T> T* JsonValue::Take(std::span<JsonValue> values) {
  if (values.empty()) return nullptr;
  T* room = MakeRoom<T>(values.size_bytes() / sizeof(T));
  std::memcpy(static_cast<void*>(room), values.data(), values.size_bytes());
  for (JsonValue& value : values) value.m_kind = Kind::Null;
  return room;
}

JsonValue JsonValue::ArrayOf(std::span<JsonValue> items) {
  JsonValue list = Array();
  list.m_held.m_items = Take<JsonValue>(items);
  list.m_size = uint32_t(items.size());
  return list;
}

JsonValue JsonValue::ObjectOf(std::span<JsonValue> namesAndValues) {
  JsonValue object = Object();
  object.m_held.m_members = Take<Member>(namesAndValues);
  object.m_size = uint32_t(namesAndValues.size() / 2);
  return object;
}

JsonValue::JsonValue(const JsonValue& other) : m_held(other.m_held), m_size(other.m_size) {
  if (other.m_kind == Kind::String && !IsShortString()) m_held.m_text = Copy(other.m_held.m_text, m_size);
  if (other.m_kind == Kind::Array) m_held.m_items = Copy(other.m_held.m_items, m_size);
  if (other.m_kind == Kind::Object) m_held.m_members = Copy(other.m_held.m_members, m_size);
  m_kind = other.m_kind;
}

void JsonValue::Release() {
  if (m_kind == Kind::String && !IsShortString()) End(m_held.m_text, m_size);
  if (m_kind == Kind::Array) End(m_held.m_items, m_size);
  if (m_kind == Kind::Object) End(m_held.m_members, m_size);
}

int64_t JsonValue::AsInteger() const {
  if (m_kind == Kind::Integer || m_kind == Kind::Unsigned) return m_held.m_integer;
  return m_kind == Kind::Float || m_kind == Kind::Double ? Engine::Detail::SaturatingCast<int64_t>(m_held.m_real) : 0;
}

double JsonValue::AsNumber() const {
  if (m_kind == Kind::Integer) return double(m_held.m_integer);
  if (m_kind == Kind::Unsigned) return double(uint64_t(m_held.m_integer));
  return m_kind == Kind::Float || m_kind == Kind::Double ? m_held.m_real : 0;
}

template <class T> T& JsonValue::Append(T*& all, T item) {
  if (m_size == 0 || std::has_single_bit(m_size)) {  // there is no room left
    T* larger = MakeRoom<T>(m_size + 1);
    std::uninitialized_move_n(all, m_size, larger);
    End(all, m_size);
    all = larger;
  }
  return *std::construct_at(all + m_size++, std::move(item));
}

JsonValue& JsonValue::Add(JsonValue item) {
  if (m_kind != Kind::Array) *this = Array();
  return Append(m_held.m_items, std::move(item));
}

JsonValue& JsonValue::operator[](std::string_view name) {
  if (const JsonValue* found = Find(name)) return const_cast<JsonValue&>(*found);
  if (m_kind != Kind::Object) *this = Object();
  return Append(m_held.m_members, Member{name, {}}).m_value;
}

const JsonValue& JsonValue::operator[](std::string_view name) const {
  static const JsonValue none;
  const JsonValue* found = Find(name);
  return found ? *found : none;
}

const JsonValue* JsonValue::Find(std::string_view name) const {
  for (const Member& member : Members()) {
    if (member.m_name.AsString() == name) return &member.m_value;
  }
  return nullptr;
}

void JsonValue::RemoveIf(bool (*predicate)(const JsonValue& value)) {
  JsonValue kept(m_kind);
  for (JsonValue& item : Items()) {
    if (!predicate(item)) kept.Append(kept.m_held.m_items, std::move(item));
  }
  for (Member& member : Members()) {
    if (!predicate(member.m_value)) kept.Append(kept.m_held.m_members, std::move(member));
  }
  if (m_kind >= Kind::Array) *this = std::move(kept);
}

}  // namespace Quillon
