#pragma once

namespace Tessaryn::Utilities {

/// Smooths a noisy measurement of something that hardly changes.
struct KalmanFilter {
  float Q = 0.000001f;  // how much the thing itself changes from one measurement to the next
  float R = 0.01f;      // how noisy measurements are
  float P = 1;          // how uncertain the estimate is
  float X = 0;          // the estimate
  float K = 0;          // how much the last measurement counted

  float update(float measurement) {
    MeasurementUpdate();
    return X += K * (measurement - X);
  }

private:
  void MeasurementUpdate() {
    const float uncertainty = P + Q;
    K = uncertainty / (uncertainty + R);
    P = R * uncertainty / (uncertainty + R);
  }
};

}  // namespace Tessaryn::Utilities
