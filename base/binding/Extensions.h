#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Node.h"

#include <algorithm>
#include <map>
#include <span>

namespace Velk::Corvale::Loomark {
using namespace Engine;

struct MiscExtensions {
  /// Returns transparent black if the text isn't a colour.
  static Colour ToColor(std::string_view colorHex) { return Colour::Parse(colorHex).value_or(Colour::Transparent); }
  /// Returns the colour in the form "#RRGGBBAA".
  static std::string ToHEXString(Colour color) { return color.ToText(); }
  /// Swaps keys and values. If several keys have the same value, the last one wins.
  template <class K, class V> static std::map<V, K> InverseDictionary(const std::map<K, V>& dictionary) {
    std::map<V, K> inverse;
    for (const auto& [key, value] : dictionary) inverse.insert_or_assign(value, key);
    return inverse;
  }
};

struct EngineExtensions {
  template <class T> static Ref<T> GetComponentInInactiveParent(const Component& component) {
    return component.GetNode().Find<T>(In::Parents);
  }
  /// Searches the component's own node, then the nodes below it, then those above it.
  template <class T> static Ref<T> TryGetComponent(const Component& component) {
    const Ref<T> below = component.GetNode().Find<T>(In::Children);
    return below ? below : GetComponentInInactiveParent<T>(component);
  }
  static void SetActive(std::span<const Ref<Node>> objects, bool active) {
    for (const Ref<Node>& object : objects) {
      if (object && object->IsSwitchedOn() != active) object->SetActive(active);
    }
  }
  static void SetEnable(std::span<const Ref<Component>> components, bool active) {
    for (const Ref<Component>& component : components) {
      if (component && component->IsEnabled() != active) component->SetEnabled(active);
    }
  }
  static int ActiveChildCount(const Node& transform) {
    return int(std::ranges::count_if(transform.Children(), [](const auto& child) { return child->IsSwitchedOn(); }));
  }
};

struct CollectionUtils {
  template <class T> static std::vector<T> CopyContent(std::span<const T> source) {
    return {source.begin(), source.end()};
  }
  template <class T> static void CopyListContent(const std::vector<T>& source, std::vector<T>& target) {
    target = source;
  }
  template <class T> static bool EqualContent(std::span<const T> a, std::span<const T> b) {
    return std::ranges::equal(a, b);
  }
  template <class T> static bool EqualListContent(const std::vector<T>& a, const std::vector<T>& b) { return a == b; }
};

}  // namespace Velk::Corvale::Loomark
