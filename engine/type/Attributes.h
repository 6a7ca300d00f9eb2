#pragma once
#include <memory>
#include <typeinfo>
#include <utility>
#include <vector>

namespace Engine {

/// Additional data of a type or member: any small structs, at most one of each type.
class Attributes {
public:
  template <class M> void Put(M mark) { m_all.emplace_back(&typeid(M), std::make_shared<M>(std::move(mark))); }

  /// Returns null if there is no M.
  template <class M> const M* Find() const {
    for (const auto& [type, mark] : m_all) {
      if (*type == typeid(M)) return static_cast<const M*>(mark.get());
    }
    return nullptr;
  }

private:
  std::vector<std::pair<const std::type_info*, std::shared_ptr<const void>>> m_all;
};

/// Marks a reference field that may be left empty.
struct MayBeEmpty {};

}  // namespace Engine
