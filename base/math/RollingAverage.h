#pragma once
#include <limits>

namespace Zanter {

/// Statistics of all samples since the last reset.
class RollingAverage {
public:
  void Update(float value);
  void Reset() { *this = {}; }

  /// Before the first sample, Max is the lowest float and Min the highest.
  float Max() const { return m_Max; }
  float Min() const { return m_Min; }
  float Average() const { return m_Average; }
  float StdDeviation() const { return m_StdDeviation; }
  double Sum() const { return m_Sum; }

private:
  float m_Max = std::numeric_limits<float>::lowest(), m_Min = std::numeric_limits<float>::max();
  float m_Average = 0, m_StdDeviation = 0;
  double m_Sum = 0, m_SqrSum = 0;
  int m_NumSamples = 0;
};

}  // namespace Zanter
