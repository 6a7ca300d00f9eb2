#pragma once
#include "engine/log/Log.h"
#include "engine/object/Node.h"

#include <algorithm>
#include <vector>

namespace Engine {

/// Calls a handler, and logs what it throws, so that a failing callback doesn't affect others.
template <class I, class... A> void Dispatch(I& handler, void (I::*callback)(A...), std::type_identity_t<A>... about) {
  try {
    (handler.*callback)(about...);
  } catch (...) { LogCurrentException(); }
}

/// Visits the active handlers of a node in the order of its components. A handler may add or remove components, or
/// destroy the node.
template <class I, class F> void EachHandler(Node* node, F visit) {
  const Ref<Node> living = node;
  for (size_t i = 0; living && i < living->Components().size(); ++i) {
    Component& component = *living->Components()[i];
    I* handler = component.IsActive() ? dynamic_cast<I*>(&component) : nullptr;
    if (handler) visit(*handler);
  }
}
template <class I, class... A>
void DispatchAll(Node* node, void (I::*callback)(A...), std::type_identity_t<A>... about) {
  EachHandler<I>(node, [&](I& handler) { Dispatch(handler, callback, about...); });
}

/// Returns the node itself or the nearest one above it that has an enabled handler of this type. Null if not found.
template <class I> Node* NearestWith(Node* node) {
  const auto isHandler = [](const std::unique_ptr<Component>& component) {
    return component->IsEnabled() && dynamic_cast<I*>(component.get());
  };
  while (node && std::none_of(node->Components().begin(), node->Components().end(), isHandler)) node = node->Parent();
  return node;
}

/// The handlers of one node that were notified of a beginning, such as a press. Each is notified of the end exactly
/// once, even if handlers change the node in between.
template <class I> class HandlerSet {
public:
  const Ref<Node>& GetNode() const { return m_node; }

  template <class... A> void Begin(Node* node, void (I::*callback)(A...), std::type_identity_t<A>... about) {
    m_node = node;
    EachHandler<I>(node, [&](I& handler) {
      m_handlers.push_back(&handler);
      Dispatch(handler, callback, about...);
    });
  }
  template <class... A> void Each(void (I::*callback)(A...), std::type_identity_t<A>... about) {
    for (size_t i = 0; i < m_handlers.size(); ++i) {
      if (const Ref<I> handler = m_handlers[i]) Dispatch(*handler, callback, about...);
    }
  }
  template <class... A> void End(void (I::*callback)(A...), std::type_identity_t<A>... about) {
    m_node = {};
    while (!m_handlers.empty()) {
      const Ref<I> handler = m_handlers.front();
      m_handlers.erase(m_handlers.begin());
      if (handler) Dispatch(*handler, callback, about...);
    }
  }
  /// Notifies only this component of the end. Returns false if it wasn't notified of a beginning.
  template <class... A> bool EndFor(Component& component, void (I::*callback)(A...), std::type_identity_t<A>... about) {
    for (size_t i = 0; i < m_handlers.size(); ++i) {
      if (m_handlers[i].Id() != component.Id()) continue;
      const Ref<I> handler = m_handlers[i];
      m_handlers.erase(m_handlers.begin() + ptrdiff_t(i));
      if (m_handlers.empty()) m_node = {};
      Dispatch(*handler, callback, about...);
      return true;
    }
    return false;
  }

private:
  Ref<Node> m_node;
  std::vector<Ref<I>> m_handlers;
};

}  // namespace Engine
