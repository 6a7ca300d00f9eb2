#include "client/game/startup/reports/ReportContainer.h"

#include "engine/text/Format.h"
#include "engine/text/Utf8.h"

#include <strings.h>

#include <algorithm>
#include <fstream>
#include <functional>

namespace Quenridge {
namespace {

enum Marker : uint32_t {
  MESSAGE_START_MARKER = 0x5E71C461,
  XML_START_MARKER,
  FILE_CONTENT_START_MARKER,
  DATA_ELEMENT_LIST_START_MARKER,
  DATA_ELEMENT_START_MARKER,
  DATA_ELEMENT_ATTRIBUTE_START_MARKER,
  MESSAGE_END_MARKER = 0x5E71D0F1,
  XML_END_MARKER,
  FILE_CONTENT_END_MARKER,
  DATA_ELEMENT_LIST_END_MARKER,
  DATA_ELEMENT_END_MARKER,
  DATA_ELEMENT_ATTRIBUTE_END_MARKER,
};

// The receiver groups reports by these values.
constexpr std::string_view PLATFORM_NAME = "Android", CONFIG_NAME = "Retail";

/// Used for flags and for crashes. The three placeholders that begin with __PART_ are replaced by parts that only one
/// of them has.
constexpr std::string_view XML_TEMPLATE = R"(<?xml version="1.0" encoding="__VAR_STRING_ENCODING__"?>
<Message quenridgeVersion="2.2"
         messageVersion="2.2">__PART_ROUTING__
    <Header>
        <TypeInfo type="__VAR_REPORT_TYPE__"
                  subType="Default"/>
        <UserInfo name="__VAR_REPORTER_NAME__"__PART_GROUP__/>
        <ExecutableInfo name="__VAR_PROJECT_NAME__"
                        exeName="__VAR_EXE_NAME__"
                        target="__VAR_TARGET__"
                        context="__VAR_PROJECT_NAME__">
            <VersionInfo name="__VAR_VERSION__"
                         branchname="__VAR_BRANCH_NAME__">
                <ChangelistInfos>
                    <ChangelistInfo changelist="__VAR_CHANGELIST__"
                                    type="Code"
                                    perforce_server="__VAR_PERFORCE_SERVER__"
                                    branch_root="__VAR_BRANCH_ROOT__">
                        <Type>Code</Type>
                    </ChangelistInfo>
                </ChangelistInfos>
            </VersionInfo>
        </ExecutableInfo>
        <MachineInfo platform="__VAR_PLATFORM__"
                     name="__VAR_MACHINE_NAME__"/>
        <ReporterInfo setMeAsReporter="false"
                      processToKill=""
                      quiet="false"
                      hostName="__VAR_MACHINE_NAME__"
                      reporterConsoleOutputDir=""
                      reporterConnected="false"
                      username="__VAR_REPORTER_NAME__"/>
    </Header>
    <CrashInfo reason="__VAR_CRASH_REASON__"
               line=""
               reboot="false"
               minidump="false"
               minidumpflags="0"
               mixedCallstack="false"/>__PART_CALLSTACK__
    <IssueInfoRetrieved>false</IssueInfoRetrieved>
    <CreatedByReporter>false</CreatedByReporter>
</Message>
)";
constexpr std::string_view FlagRouting = R"(
    <RoutingPath routeFinished="false"/>)";
constexpr std::string_view CrashGroup = R"(
                  isGroup="false")";
constexpr std::string_view CrashCallstack = R"(
    <Modules>
        <Module name="DummyEngineModule"
                baseAddress="0xe0000000"
                originalPdb="DummyEngineModule.pdb"
                guid="00000000000000000000000000000000"
                size="268435455"
                version="0"
                age="0"
                pdbsignature="0"/>
    </Modules>
    <Callstack callstackWasCollected="true"
               groupingSuffix="">__VAR_STACK_TRACE__
    </Callstack>)";
constexpr std::string_view STACK_TRACE_ENTRY_TEMPLATE = R"(
        <Entry
             address="__ADDRESS__"
             function="__FUNCTION__"
             module="DummyEngineModule"
             repeatCount="1"
             functionOffset="__OFFSET__"
             exceptionDepth="0"
             __SOURCE_FILE__
             __SOURCE_LINE__
             callstackEntryResolved="true">
        </Entry>)";

/// Replaces all placeholders in one pass, so that inserted values aren't searched for placeholders. Line breaks of the
/// template become CR LF.
std::string FillTemplate(std::string_view text,
                         std::initializer_list<std::pair<std::string_view, std::string_view>> values) {
  std::string filled;
  while (!text.empty()) {
    const auto value = std::ranges::find_if(values, [&](const auto& each) { return text.starts_with(each.first); });
    const bool isPlaceholder = value != values.end();
    filled += isPlaceholder ? value->second : text.front() == '\n' ? "\r\n" : text.substr(0, 1);
    text.remove_prefix(isPlaceholder ? value->first.size() : 1);
  }
  return filled;
}

std::string ReportXml(const Report& report, const ReportOrigin& origin) {
  const bool isFlag = report.m_type == ReportType::Flag;
  const std::string stack = StackTraceToXML(report.m_stackTrace, origin.m_projectFolder);
  return FillTemplate(XML_TEMPLATE, {{"__PART_ROUTING__", isFlag ? FillTemplate(FlagRouting, {}) : ""},
                                     {"__PART_GROUP__", isFlag ? "" : FillTemplate(CrashGroup, {})},
                                     {"__PART_CALLSTACK__",
                                      isFlag ? "" : FillTemplate(CrashCallstack, {{"__VAR_STACK_TRACE__", stack}})},
                                     {"__VAR_STRING_ENCODING__", "iso-8859-1"},
                                     {"__VAR_REPORT_TYPE__", NameOf(report.m_type)},
                                     {"__VAR_PROJECT_NAME__", XmlEncode(origin.m_projectName)},
                                     {"__VAR_EXE_NAME__", XmlEncode(origin.m_projectName)},
                                     {"__VAR_TARGET__", CONFIG_NAME},
                                     {"__VAR_VERSION__", XmlEncode(origin.m_gameVersion)},
                                     {"__VAR_BRANCH_NAME__", XmlEncode(origin.m_branch)},
                                     {"__VAR_BRANCH_ROOT__", XmlEncode(origin.m_branchRoot)},
                                     {"__VAR_CHANGELIST__", std::to_string(origin.m_perforceChangelist)},
                                     {"__VAR_PERFORCE_SERVER__", XmlEncode(origin.m_perforceServer)},
                                     {"__VAR_PLATFORM__", PLATFORM_NAME},
                                     {"__VAR_MACHINE_NAME__", XmlEncode(origin.m_deviceName)},
                                     {"__VAR_REPORTER_NAME__", XmlEncode(origin.m_jiraUser)},
                                     {"__VAR_CRASH_REASON__", XmlEncode(report.m_message)}});
}

std::string SourcePath(std::string_view path, std::string_view projectFolder) {
  std::string fullPath(path);
  std::ranges::replace(fullPath, '/', '\\');
  const auto beginsWith = [&](std::string_view start) {
    return !strncasecmp(fullPath.c_str(), start.data(), start.size());
  };
  if (projectFolder.empty() || !(beginsWith("Assets\\") || beginsWith("Packages\\"))) return fullPath;
  const std::string folder = SourcePath(projectFolder, "");
  return folder + (folder.ends_with('\\') ? "" : "\\") + fullPath;
}

std::string StackEntry(std::string_view line, std::string_view projectFolder) {
  constexpr std::string_view at = " (at ";
  std::string_view location = line.find(at) == line.npos ? "" : line.substr(line.rfind(at) + at.size());
  if (location.ends_with(')')) location.remove_suffix(1);
  std::string file, number;
  if (const size_t colon = location.rfind(':'); colon != location.npos) {
    file = "sourceFileName =\"" + XmlEncode(SourcePath(location.substr(0, colon), projectFolder)) + '"';
    number = "sourceFileLine =\"" + XmlEncode(location.substr(colon + 1)) + '"';
  }
  const uint32_t offset = TextHash(line) % 0x0FFFFFFF;
  return FillTemplate(STACK_TRACE_ENTRY_TEMPLATE, {{"__ADDRESS__", Format("0x{0:X}", offset | 0xE0000000)},
                                                   {"__FUNCTION__", XmlEncode(line.substr(0, line.find(at)))},
                                                   {"__OFFSET__", Format("0x{0:X}", offset)},
                                                   {"__SOURCE_FILE__", file},
                                                   {"__SOURCE_LINE__", number}});
}

// The container

std::string ToLatin1(std::string_view text) {
  std::string latin;
  while (!text.empty()) {
    const char32_t character = TakeCharacter(text);
    latin += character <= 0xFF ? char(character) : '?';
  }
  return latin;
}

/// Data that needn't be completely in memory.
struct LargeDataSource {
  uint32_t m_size = 0;
  std::function<void(IReportStream&)> m_ForwardDataToStream;  // writes exactly m_size bytes

  static LargeDataSource Of(Bytes bytes) {
    return {uint32_t(bytes.size()), [bytes](IReportStream& stream) { stream.Write(bytes); }};
  }
};

struct DataElement {
  std::string m_name, m_extension, m_fileName;
  std::vector<std::pair<std::string, std::string>> m_attributes;

  static DataElement OfFile(const std::filesystem::path& file) {
    return {file.stem(), file.extension(), file.filename()};
  }
};

void AppendString(IReportStream& stream, std::string_view text) {
  const std::string latin = ToLatin1(text);
  stream.WriteWord(uint32_t(latin.size()));
  stream.Write(BytesOf(latin));
}

void AppendFileContent(IReportStream& stream, const LargeDataSource& source) {
  stream.WriteWord(FILE_CONTENT_START_MARKER);
  if (source.m_size > 0) {
    stream.WriteWord(source.m_size);
    source.m_ForwardDataToStream(stream);
  }
  stream.WriteWord(0);
  stream.WriteWord(FILE_CONTENT_END_MARKER);
}

void AppendMetaEntry(IReportStream& stream, const DataElement& element, const LargeDataSource& source) {
  stream.WriteWord(DATA_ELEMENT_START_MARKER);
  for (const std::string& text : {element.m_name, element.m_extension, element.m_fileName, std::string()})
    AppendString(stream, text);
  stream.WriteWord(true);
  stream.WriteWord(true);
  stream.WriteWord(DATA_ELEMENT_ATTRIBUTE_START_MARKER);
  for (const auto& [key, value] : element.m_attributes) {
    AppendString(stream, key);
    AppendString(stream, value);
  }
  stream.WriteWord(DATA_ELEMENT_ATTRIBUTE_END_MARKER);
  AppendFileContent(stream, source);
  stream.WriteWord(DATA_ELEMENT_END_MARKER);
}

/// Appends the file with its current size, even if it grows during that time.
void AppendAttachedFile(IReportStream& stream, const std::filesystem::path& path) {
  if (!std::filesystem::is_regular_file(path)) return;
  const auto size = uint32_t(std::filesystem::file_size(path));
  std::ifstream file(path, std::ios::binary);
  const auto copy = [&](IReportStream& to) {
    std::array<char, 16384> piece;
    for (size_t left = size, count = 0; left > 0; left -= count) {
      count = std::min(left, piece.size());
      if (!file.read(piece.data(), std::streamsize(count)))
        throw std::runtime_error(path.string() + " can't be read completely.");
      to.Write(BytesOf({piece.data(), count}));
    }
  };
  AppendMetaEntry(stream, DataElement::OfFile(path), {size, copy});
}

void AppendDataElements(IReportStream& stream, const Report& report, const ReportNames& names, std::string_view log) {
  const std::string latinLog = ToLatin1(log);
  const auto writeLog = [&](IReportStream& to) {
    to.Write(BytesOf(latinLog));
    to.Flush();
  };
  AppendMetaEntry(stream,
                  {"MetaData",
                   ".log",
                   "Log_" + names.m_time + ".log",
                   {{"Summary", XmlEncode(report.m_message)}, {"Description", report.m_description.value_or("None")}}},
                  {uint32_t(latinLog.size()), writeLog});

  const ReportAdditions& additions = report.m_additions;
  DataElement custom{"CustomMetaData", "", "", {additions.m_customData.begin(), additions.m_customData.end()}};
  if (report.m_type == ReportType::Flag)
    custom.m_attributes.emplace_back("ReproRate", Format("{0}/5", report.m_reproRate));
  AppendMetaEntry(stream, custom, {});

  for (const auto& [name, path] : additions.m_customFilePaths) AppendAttachedFile(stream, path);
  for (const auto& [name, bytes] : additions.m_customFileData) {
    AppendMetaEntry(stream, DataElement::OfFile(name),
                    LargeDataSource::Of({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}));
  }
  if (report.m_screenshot.empty()) return;
  AppendMetaEntry(stream, {"Screenshot", ".jpg", "Screenshot_" + names.m_baseName + ".jpg"},
                  LargeDataSource::Of(report.m_screenshot));
}

}  // namespace

uint32_t TextHash(std::string_view text) {
  uint32_t sums[2] = {5381, 5381}, position = 0;
  const auto add = [&](uint32_t unit) {  // in UTF-16
    uint32_t& sum = sums[position++ % 2];
    sum = sum * 33 ^ unit;
  };
  for (text = text.substr(0, text.find('\0')); !text.empty();) {
    const char32_t character = TakeCharacter(text);
    if (character > 0xFFFF) add(0xD800 + ((character - 0x10000) >> 10));
    add(character > 0xFFFF ? 0xDC00 + (character & 0x3FF) : character);
  }
  return sums[0] + sums[1] * 1566083941;
}

std::string XmlEncode(std::string_view text) {
  std::string encoded;
  for (const char c : text) {
    switch (c) {
      case '&': encoded += "&amp;"; break;
      case '<': encoded += "&lt;"; break;
      case '>': encoded += "&gt;"; break;
      case '"': encoded += "&quot;"; break;
      case '\'': encoded += "&apos;"; break;
      default:
        if (uint8_t(c) >= ' ' || c == '\t' || c == '\n' || c == '\r') encoded += c;
    }
  }
  return encoded;
}

std::string StackTraceToXML(std::string_view stackTrace, std::string_view projectFolder) {
  std::string entries;
  while (!stackTrace.empty()) {
    const std::string_view line = stackTrace.substr(0, stackTrace.find('\n'));
    if (!line.empty()) entries += StackEntry(line, projectFolder);
    stackTrace.remove_prefix(std::min(line.size() + 1, stackTrace.size()));
  }
  return entries;
}

void WriteReportContainer(IReportStream& stream, const Report& report, const ReportOrigin& origin,
                          const ReportNames& names, std::string_view log) {
  for (const uint32_t word : {uint32_t(MESSAGE_START_MARKER), 0u, 1u}) stream.WriteWord(word);
  AppendString(stream, "2.3");
  stream.WriteWord(XML_START_MARKER);
  const std::string xml = ToLatin1(ReportXml(report, origin));
  AppendFileContent(stream, LargeDataSource::Of(BytesOf(xml)));
  stream.WriteWord(XML_END_MARKER);
  stream.WriteWord(DATA_ELEMENT_LIST_START_MARKER);
  AppendDataElements(stream, report, names, log);
  stream.WriteWord(DATA_ELEMENT_LIST_END_MARKER);
  stream.WriteWord(MESSAGE_END_MARKER);
}

}  // namespace Quenridge
