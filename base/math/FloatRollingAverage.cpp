#include "base/math/FloatRollingAverage.h"

#include "base/debug/UProfile.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Zanter {
namespace {
constexpr float Most = std::numeric_limits<float>::max();
}

void FloatRollingAverageBase::Reset() {
  m_Entries.Clear();
  m_Min = m_Max = m_Average = m_StdDeviation = m_Sum = m_SqrSum = m_Latest = 0;
}

void FloatRollingAverageBase::RecalculateMinMax() const {
  m_Min = Most;
  m_Max = -Most;
  for (int i = 0; i < Count(); ++i) {
    m_Min = std::min(m_Min, m_Entries[i]);
    m_Max = std::max(m_Max, m_Entries[i]);
  }
}

void FloatRollingAverageBase::FullRecalculate() const {
  const UProfile::Scope scope("FloatLazyRollingAverage.LazyRecalculate");
  RecalculateMinMax();
  m_Sum = m_SqrSum = 0;
  for (int i = 0; i < Count(); ++i) {
    m_Sum += m_Entries[i];
    m_SqrSum += m_Entries[i] * m_Entries[i];
  }
  SetMeanAndDeviation();
}

void FloatRollingAverageBase::SetMeanAndDeviation() const {
  const auto count = float(std::max(Count(), 1));
  const float variance = (m_SqrSum - m_Sum * m_Sum / count) / count;
  m_Average = m_Sum / count;
  m_StdDeviation = variance > 0 ? std::sqrt(variance) : 0;  // it may be negative because of rounding
}

void FloatRollingAverage::Update(float value) {
  m_Min = Count() == 0 ? value : std::min(m_Min, value);
  m_Max = Count() == 0 ? value : std::max(m_Max, value);
  if (IsFull()) {
    const float oldest = m_Entries[0];
    Add(value);
    if (oldest == m_Min || oldest == m_Max) {
      const UProfile::Scope scope("FloatRollingAverage.Update.RecalculateMinMax");
      RecalculateMinMax();
    }
    m_Sum -= oldest;
    m_SqrSum -= oldest * oldest;
  } else {
    Add(value);
  }
  m_Sum += value;
  m_SqrSum += value * value;
  SetMeanAndDeviation();
}

}  // namespace Zanter
