#pragma once
#include "engine/net/Transport.h"

namespace Engine {

/// A transport whose remote side is simulated by the test: the test passes in bytes as if a remote peer had sent them.
class ScriptedWire : public Transport {
public:
  explicit ScriptedWire(const Clock& clock) : Transport(clock) {}

  void Link(uint32_t link) { m_next.Add(Arrivals::Linked, link), Deliver(); }
  void Receive(uint32_t link, Bytes frame) { m_next.Add(Arrivals::Received, link, frame), Deliver(); }
  void Receive(uint32_t link, uint16_t group, Bytes bytes) {
    Buffer frame(Frame::HeaderSize + bytes.size());
    Frame{0, group, bytes}.Write(frame.data());
    Receive(link, frame);
  }

  Address Local() const override { return {}; }
  void SimulateLoss(double) override {}

private:
  bool Bind(Address, bool) override { return true; }
  void Dial(Address, double, int) override {}
  void SendFrame(Transport::Link, const Frame&, Delivery, bool) override {}
  void CloseLink(Transport::Link) override {}
  bool Receive(Arrivals& to) override {
    std::swap(to, m_next);
    return !to.IsEmpty();
  }
  void Measure(Transport::Link, NetStatistics&) const override {}

  Arrivals m_next;
};

}  // namespace Engine
