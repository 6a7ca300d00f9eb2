// A report as it leaves the client: an XML description, then named data elements. docs/bug-reports.md has the format.
#pragma once
#include "client/game/startup/reports/Report.h"
#include "client/game/startup/reports/ReportStreams.h"

namespace Quenridge {

/// Tells stack traces apart, and gives their lines an address. The receiver computes the same.
uint32_t TextHash(std::string_view text);
/// Also drops the control characters that XML forbids.
std::string XmlEncode(std::string_view text);
std::string StackTraceToXML(std::string_view stackTrace, std::string_view projectFolder);

struct ReportNames {
  std::string m_time;      // "20261226T131500"
  std::string m_baseName;  // the time and the hash of the stack
};

/// Throws when the stream fails, or an attached file that exists can't be read whole.
void WriteReportContainer(IReportStream& stream, const Report& report, const ReportOrigin& origin,
                          const ReportNames& names, std::string_view log);

}  // namespace Quenridge
