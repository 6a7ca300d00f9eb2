#pragma once
#include <limits>

namespace Zanter {

/// Figures over all samples since the last reset.
class RollingAverage {
public:
  void Update(float value);
  void Reset() { *this = {}; }

  /// The lowest float until there is a sample; Min is the highest.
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
