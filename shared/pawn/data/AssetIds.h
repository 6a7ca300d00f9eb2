#pragma once
#include "engine/object/Object.h"

#include <algorithm>
#include <cstdint>
#include <vector>

namespace Zanter {
using namespace Engine;

/// Ids for all assets of one type. Messages refer to an asset by its index in this list. Client and server must
/// therefore create it from the same files, in the order of Content::LoadAll.
template <class T> class AssetIds {
public:
  static constexpr int32_t InvalidID = -1;

  AssetIds() = default;
  explicit AssetIds(std::vector<Ref<T>> assets) : m_assets(std::move(assets)) {}

  int32_t Count() const { return int32_t(m_assets.size()); }
  /// Returns null for an unknown id, which can occur in received messages.
  T* Resolve(int32_t id) const { return id >= 0 && id < Count() ? m_assets[size_t(id)].Get() : nullptr; }
  int32_t ResolveID(const T* asset) const {
    const auto at = std::find(m_assets.begin(), m_assets.end(), asset);
    return asset && at != m_assets.end() ? int32_t(at - m_assets.begin()) : InvalidID;
  }
  auto begin() const { return m_assets.begin(); }
  auto end() const { return m_assets.end(); }

private:
  std::vector<Ref<T>> m_assets;
};

}  // namespace Zanter
