#pragma once

namespace Tessaryn::Utilities {

/// Smooths a noisy measurement of a value that hardly changes.
struct KalmanFilter {
  float Q = 0.000001f;  // process noise: how much the value itself changes between two measurements
  float R = 0.01f;      // measurement noise
  float P = 1;          // uncertainty of the estimate
  float X = 0;          // the estimate
  float K = 0;          // gain: weight of the last measurement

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
