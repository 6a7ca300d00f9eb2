#pragma once
#include <memory>
#include <typeinfo>
#include <utility>
#include <vector>

namespace Engine {

/// Remarks on a type or member: any small structs, each found again by its own type.
class Attributes {
public:
  template <class M> void Put(M mark) { m_all.emplace_back(&typeid(M), std::make_shared<M>(std::move(mark))); }

  /// None when there is no such remark.
  template <class M> const M* Find() const {
    for (const auto& [type, mark] : m_all) {
      if (*type == typeid(M)) return static_cast<const M*>(mark.get());
    }
    return nullptr;
  }

private:
  std::vector<std::pair<const std::type_info*, std::shared_ptr<const void>>> m_all;
};

/// On a reference that nobody has to fill.
struct MayBeEmpty {};

}  // namespace Engine
