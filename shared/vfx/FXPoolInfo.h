#pragma once
#include "engine/object/Object.h"

namespace Zanter {

using namespace Engine;

class ZanterFXBase;

/// An effect, and the number of instances that a match creates in advance.
struct FXPoolInfo {
  Ref<ZanterFXBase> m_ZanterFxTemplate;
  int32_t m_PoolSize = 0;
  static void Describe(Schema<FXPoolInfo>& schema);
};

}  // namespace Zanter
