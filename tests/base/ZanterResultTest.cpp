#include "base/results/ScopedErrorCollector.h"
#include "base/results/ZanterException.h"

#include <gtest/gtest.h>

#include <vector>

using namespace Zanter;
using Code = ZanterResult::Code;

namespace {

TEST(ZanterResultTest, FormatsCodeReasonAndDescription) {
  const struct {
    ZanterResult m_result;
    bool m_success;
    std::string m_text;
    int m_line;
  } table[] = {
      {{}, true, "0", -1},
      {{Code::Success, 7}, true, "7", -1},
      {Code::NetworkFlow_ConnectionTimeout, false, "611000", 603},
      {{Code::Http_Error, 404, "no {0}"}, false, "500404, no {0}", 601},
      {{Code::Http_Error, 404, "no {0}", "answer"}, false, "500404, no answer", 601},
      {Code::Bundle_Error, false, "900000", -1},
      {Code::Module_PlayerSlot_InitTimeout, false, "1399000", 613},
      {Code(2), false, "2000", -1},
  };
  for (const auto& [result, success, text, line] : table) {
    EXPECT_EQ(result.IsSuccess(), success) << text;
    EXPECT_EQ(result.IsFailed(), !success) << text;
    EXPECT_EQ(result.ToString(), text);
    EXPECT_EQ(result.TevraId(), line) << text;
  }
}

/// Writes values to a list, or reads them back from it.
struct ResultPacket {
  std::vector<int32_t> m_values;
  size_t m_read = 0;
  bool m_reads = false;
  void SerializeInt(int32_t& value) { m_reads ? void(value = m_values[m_read++]) : m_values.push_back(value); }
};

TEST(ZanterResultTest, IsSentWithoutItsDescription) {
  ResultPacket packet;
  ZanterResult sent(Code::Http_Error, -5, "sent"), received(Code::Success, 0, "received");
  sent.Serialize(packet);
  packet.m_reads = true;
  received.Serialize(packet);
  EXPECT_EQ(packet.m_values, (std::vector<int32_t>{500, -5}));
  EXPECT_EQ(received.ResultCode(), Code::Http_Error);
  EXPECT_EQ(received.Reason(), -5);
  EXPECT_EQ(received.Description(), "received");
}

TEST(ScopedErrorCollectorTest, KeepsErrorsAndExceptionsUntilItIsDisposed) {
  ScopedErrorCollector collector;
  Log(LogKind::Error, "one");
  Log(LogKind::Warning, "careful");
  try {
    throw ZanterException(ZanterResult(Code::Bundle_Error, 0, "cannot load part"));
  } catch (...) { LogCurrentException(); }
  collector.Dispose();
  Log(LogKind::Error, "too late");
  EXPECT_EQ(collector.Errors(), (std::vector<std::string>{"one", "900000, cannot load part"}));
}

}  // namespace
