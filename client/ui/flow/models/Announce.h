#pragma once
#include "base/binding/BaseDataManager.h"

namespace Zanter {

/// Notifies the bindings of the given members of a data interface, in this order.
template <auto... Members> void AnnounceEach(Loomark::IBaseDataManager& manager) {
  (manager.CallOnChanged<Members>(), ...);
}

}  // namespace Zanter
