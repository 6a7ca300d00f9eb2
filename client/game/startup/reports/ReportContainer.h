// The format of reports that the client sends: an XML description, followed by named data elements. It is described in
// docs/bug-reports.md.
#pragma once
#include "client/game/startup/reports/Report.h"
#include "client/game/startup/reports/ReportStreams.h"

namespace Quenridge {

/// Returns a hash that identifies a stack trace. The hash of a line is also written as its address. The receiver
/// computes the same hashes.
uint32_t TextHash(std::string_view text);
/// Escapes a text for XML. Also removes control characters that XML doesn't allow.
std::string XmlEncode(std::string_view text);
std::string StackTraceToXML(std::string_view stackTrace, std::string_view projectFolder);

struct ReportNames {
  std::string m_time;      // "20261226T131500"
  std::string m_baseName;  // the time and the hash of the stack
};

/// Throws if writing fails, or if an attached file exists but can't be read completely.
void WriteReportContainer(IReportStream& stream, const Report& report, const ReportOrigin& origin,
                          const ReportNames& names, std::string_view log);

}  // namespace Quenridge
