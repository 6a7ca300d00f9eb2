#pragma once
#include "base/containers/CircularList.h"

namespace Zanter {

/// Minimum, maximum, average and standard deviation of the last samples of a signal.
class FloatRollingAverageBase {
public:
  virtual ~FloatRollingAverageBase() = default;

  virtual float latest() const { return m_Latest; }
  virtual float max() const { return m_Max; }
  virtual float average() const { return m_Average; }
  virtual float min() const { return m_Min; }
  virtual float stdDeviation() const { return m_StdDeviation; }
  virtual void Reset();

  int Count() const { return m_Entries.Count(); }
  bool IsFull() const { return Count() == m_Entries.Capacity(); }
  /// The samples, oldest first.
  CircularList<float>& GetData() { return m_Entries; }

protected:
  explicit FloatRollingAverageBase(int windowSize) : m_Entries(windowSize) {}

  void Add(float value) {
    m_Entries.Add(value);
    m_Latest = value;
  }
  void RecalculateMinMax() const;
  void FullRecalculate() const;
  void SetMeanAndDeviation() const;

  // The lazy version calculates some of these only when they are read.
  mutable float m_Min = 0, m_Max = 0, m_Average = 0, m_StdDeviation = 0;
  mutable float m_Sum = 0, m_SqrSum = 0;
  float m_Latest = 0;
  CircularList<float> m_Entries;
};

/// Updates all values with every sample. For signals that are read as often as they change.
class FloatRollingAverage : public FloatRollingAverageBase {
public:
  explicit FloatRollingAverage(int windowSize = 64) : FloatRollingAverageBase(windowSize) {}

  void Update(float value);
};

/// Calculates the values only when they are read. For signals that are rarely read: adding a sample is cheap, but
/// reading goes through all of them.
class FloatLazyRollingAverage : public FloatRollingAverageBase {
public:
  explicit FloatLazyRollingAverage(int windowSize = 64) : FloatRollingAverageBase(windowSize) {}

  void Update(float value) {
    Add(value);
    m_Dirty = true;
  }
  void Reset() override {
    FloatRollingAverageBase::Reset();
    m_Dirty = true;
  }
  float max() const override { return UpToDate(m_Max); }
  float average() const override { return UpToDate(m_Average); }
  float min() const override { return UpToDate(m_Min); }
  float stdDeviation() const override { return UpToDate(m_StdDeviation); }

private:
  float UpToDate(const float& figure) const {
    if (m_Dirty) FullRecalculate();
    m_Dirty = false;
    return figure;
  }

  mutable bool m_Dirty = false;
};

}  // namespace Zanter
