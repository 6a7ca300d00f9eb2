#pragma once
#include "base/binding/BaseDataManager.h"

namespace Zanter {

/// Announces these members of a data interface, in this order.
template <auto... Members> void AnnounceEach(Loomark::IBaseDataManager& manager) {
  (manager.CallOnChanged<Members>(), ...);
}

}  // namespace Zanter
