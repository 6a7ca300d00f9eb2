#include "engine/animation/Animated.h"

#include "engine/animation/FindBelow.h"
#include "engine/type/IntegerAccess.h"
#include "engine/type/Types.h"

namespace Engine {
namespace {

/// Removes the text before the separator, and the separator itself, and returns that text. Without a separator, returns
/// the whole text.
std::string_view TakeUpTo(char separator, std::string_view& text) {
  const std::string_view part = text.substr(0, text.find(separator));
  text.remove_prefix(std::min(part.size() + 1, text.size()));
  return part;
}

constexpr std::string_view Parts[] = {"xr", "yg", "zb", "wa"};

}  // namespace

FieldBinding::FieldBinding(const Node& animator, std::string_view address) {
  const std::string_view path = address.find(':') == address.npos ? "" : TakeUpTo(':', address);
  const std::string_view owner = TakeUpTo('.', address), name = TakeUpTo('.', address), part = address;
  const Node* node = FindBelow(animator, path);
  if (!node) return;
  node->Walk(In::Self, With::Inactive, [&](Component& component) {
    const TypeInfo* type = g_types.Find(typeid(component));
    const Field* field = type && type->FindBase(owner) ? type->FindField(name) : nullptr;
    if (!field) return false;
    m_type = field->m_type;
    m_target = field->In(dynamic_cast<void*>(&component));
    m_component = &component;
    return true;
  });
  if (!m_type) return;

  const bool isColour = m_type->m_kind == FieldType::Colour, isVector = m_type->m_kind == FieldType::Vector;
  const bool isReal = m_type->m_kind == FieldType::Float && m_type->m_size == sizeof(float);
  m_floats = isColour ? 4 : isVector ? m_type->m_size : isReal ? 1 : 0;
  const auto found = std::ranges::find_if(
      Parts, [&](std::string_view letters) { return part.size() == 1 && letters.find(part[0]) != letters.npos; });
  const auto index = size_t(found - std::begin(Parts));
  const bool isWhole = part.empty() && (m_floats || IsBool() || m_type->m_kind == FieldType::Integer);
  const bool isPart = (isColour || isVector) && index < m_floats;
  if (isPart) {
    m_target = static_cast<float*>(m_target) + index;
    m_floats = 1;
  }
  if (!isWhole && !isPart) m_target = nullptr;
}

bool FieldBinding::IsBool() const { return m_type && m_type->m_kind == FieldType::Bool; }

Vec4 FieldBinding::Read() const {
  Vec4 value;
  if (IsBool()) {
    value.x = *static_cast<const bool*>(m_target);
  } else if (m_floats) {
    for (size_t i = 0; i < m_floats; ++i) value[int(i)] = static_cast<const float*>(m_target)[i];
  } else {
    value.x = float(Detail::LoadInteger(*m_type, m_target));
  }
  return value;
}

void FieldBinding::Write(Vec4 value) const {
  if (IsBool()) {
    *static_cast<bool*>(m_target) = value.x > 0.5f;
  } else if (m_floats) {
    for (size_t i = 0; i < m_floats; ++i) static_cast<float*>(m_target)[i] = value[int(i)];
  } else {
    Detail::StoreInteger(*m_type, m_target, RoundToInt(value.x));
  }
}

}  // namespace Engine
