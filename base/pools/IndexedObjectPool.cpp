#include "base/pools/IndexedObjectPool.h"

#include "base/logging/Logs.h"

namespace Zanter {

void IndexedPoolBase::LogErroneousValues(std::string_view text) const {
  Logs::LogError(Logs::Cat::SYSTEM, text, m_Name);
}

void IndexedPoolBase::LogGrowth() {
  const int newSize = Size() + m_ReallocAmount;
  if (++m_ReallocCount == ReallocCountErrorThreshold || s_StrictPoolValidation) {
    Logs::LogWarning(Logs::Cat::GAMEPLAY, "Error in {0} Pool. Initial size: {1}. Resized from {2} to {3}", m_Name,
                     m_InitSize, Size(), newSize);
  } else {
    Logs::LogWarning(Logs::Cat::GAMEPLAY, "Warning Pool {0} was expanded from  From: {1} To: {2}", m_Name, Size(),
                     newSize);
  }
}

void IndexedPoolBase::LogUnknownIndex(std::string_view what) const {
  Logs::LogWarning(Logs::Cat::GAMEPLAY, "Error in {0} Pool, you tried to {1}", m_Name, what);
}

}  // namespace Zanter
