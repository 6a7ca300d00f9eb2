#include "base/math/RollingAverage.h"

#include <algorithm>
#include <cmath>

namespace Zanter {

void RollingAverage::Update(float value) {
  m_Max = std::max(m_Max, value);
  m_Min = std::min(m_Min, value);
  ++m_NumSamples;
  m_Sum += double(value);
  m_SqrSum += double(value * value);
  m_Average = float(m_Sum / m_NumSamples);
  const auto variance = float((m_SqrSum - m_Sum * m_Sum / m_NumSamples) / m_NumSamples);
  m_StdDeviation = variance > 0 ? std::sqrt(variance) : 0;  // it may be negative because of rounding
}

}  // namespace Zanter
