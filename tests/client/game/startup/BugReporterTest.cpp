#include "client/game/startup/reports/QuenridgeEngineConfiguration.h"
#include "client/game/startup/reports/ReportContainer.h"
#include "client/ui/telemetry/QuenridgeEngineUI.h"
#include "engine/app/TestApp.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "services/standin/FakeServerLauncher.h"
#include "services/standin/StandIn.h"

#include <gmock/gmock.h>
#include <netinet/in.h>
#include <unistd.h>

#include <thread>

using namespace Quenridge;
using testing::AllOf, testing::HasSubstr, testing::Not, testing::SizeIs;

namespace {

constexpr const char* Key = "1f A0 7";

struct BugReporterTest : testing::Test {
  BugReporterTest() {
    m_app.GetDevice().SetScreen({640, 360}, false);
    m_app.GetWorld().AddScene("Stage", std::make_unique<Node>("Stage"));
    m_config.m_obfuscatedKey = Key;
    m_config.m_takeScreenshotOnCrash = false;
    m_version.m_perforceChangelist = 7;
  }
  void Start(QuenridgeTransmissionMode mode) {
    m_config.m_transmissionMode = mode;
    m_client = m_app.GetWorld().Create("QuenridgeClient")->Add<QuenridgeEngineClient>(m_config, m_version);
  }
  /// Waits for the worker thread, and returns the saved reports.
  std::vector<std::string> Stop() {
    DestroyNow(m_client->GetNode());
    return Files().List("PendingErrorReports");
  }
  const Engine::Files& Files() { return m_app.GetFiles(); }

  /// Reads a report with a tool that shares no code with the writer.
  std::string Read(const std::string& file, const std::string& key = "") {
    const std::string command =
        Format("cd '{0}' && '{1}/tools/read-report' '{2}' {3} 2>&1", Files().PathOf("PendingErrorReports"),
               std::filesystem::current_path().string(), Files().PathOf(file), key.empty() ? "" : "'" + key + "'");
    std::string text;
    std::FILE* output = popen(command.c_str(), "r");
    for (int c; (c = std::fgetc(output)) != EOF;) text += char(c);
    return pclose(output) == 0 ? text : "refused: " + text;
  }

  /// Returns an attachment that the tool has unpacked from a report.
  std::string Attachment(const std::string& report, const std::string& ending) {
    return Files().Read(Files().List(report.substr(0, report.rfind('.')), ending).at(0)).m_bytes;
  }

  QuenridgeEngineConfiguration m_config;
  QuenridgeVersionInfo m_version;
  TestApp m_app{{.m_draws = true}};
  Ref<QuenridgeEngineClient> m_client;
};

TEST(ReportFormatTest, HashesAndStackEntriesAreWhatTheReceiverExpects) {
  EXPECT_EQ(TextHash(""), 371857150u);
  EXPECT_EQ(TextHash("abc"), 1099313834u);
  EXPECT_THAT(
      StackTraceToXML("Foo.Bar<T> () (at Assets/Scripts/Foo:4\"2)\n\nmain", "P"),
      AllOf(HasSubstr("function=\"Foo.Bar&lt;T&gt; ()\""), HasSubstr("sourceFileName =\"P\\Assets\\Scripts\\Foo\"\r\n"),
            HasSubstr("sourceFileLine =\"4&quot;2\""), HasSubstr("function=\"main\"")));
}

TEST_F(BugReporterTest, AnEncryptedFlagFromThePopupIsReadByAnotherProgramAndAFlippedBitIsNot) {
  Start(QuenridgeTransmissionMode::QorServiceEntityToS3);
  m_client->GetNode().Add<QuenridgeEngineUI>();
  m_app.GetWorld().GetTime().SetScale(0.5f);
  for (int i = 0; i < 3; ++i) ASSERT_TRUE(m_app.Click("ReportButton"));
  QuenridgeEngineClient::ShowFlagPopup();  // opening the popup again must not store the paused state again
  ASSERT_TRUE(m_app.RunUntil([&] { return m_app.Shows("Send a report"); }, 1));
  const auto inputs = m_client->GetNode().FindAll<TextInput>();
  inputs.at(0)->SetText("a < é 日 __VAR_STACK_TRACE__");
  inputs.at(1)->SetText("first\nsecond");
  ASSERT_TRUE(m_app.Click("Send"));
  EXPECT_EQ(m_app.GetWorld().GetTime().Scale(), 0.5f);
  m_client->SendFlag({}, "bell\a", "", 3);

  const std::vector<std::string> files = Stop();
  ASSERT_THAT(files, SizeIs(2));  // two reports in the same second get different names
  EXPECT_THAT(Read(files[0], Key),
              AllOf(HasSubstr("reason=\"a &lt; é ? __VAR_STACK_TRACE__\""), HasSubstr("Description: first\nsecond"),
                    HasSubstr("ReproRate: 1/5"), Not(HasSubstr("<Callstack"))));
  const std::string jpeg = Attachment(files[0], ".jpg");
  EXPECT_EQ(ReadPicture(BytesOf(jpeg)).value().m_width, 640);
  EXPECT_THAT(Read(files[1], Key), HasSubstr("reason=\"bell\""));

  std::string changed = Files().Read(files[0]).m_bytes;
  changed[100] ^= 1;
  Files().WriteAtomically(files[0], changed);
  EXPECT_THAT(Read(files[0], Key), HasSubstr("refused: The report was changed"));
}

TEST_F(BugReporterTest, EachStackIsReportedOnceWhateverThreadLogs) {
  m_config.m_regexsToExclude = {"^harmless"};
  Start(QuenridgeTransmissionMode::SaveToFile);
  Log(LogKind::Warning, "no report");
  Log(LogKind::Error, "harmless");
  {
    std::vector<std::jthread> threads;
    for (int i = 0; i < 8; ++i) threads.emplace_back([] { Log(LogKind::Error, "the same place"); });
  }
  const std::vector<std::string> files = Stop();
  ASSERT_THAT(files, SizeIs(1));
  EXPECT_THAT(Read(files[0]),
              AllOf(HasSubstr("type=\"Warning\""), HasSubstr("BugReporterTest.cpp"), HasSubstr("EngineVersion: ")));
  EXPECT_THAT(Attachment(files[0], ".log"), HasSubstr("\t<Warning>   no report\n"));
}

TEST_F(BugReporterTest, AReportIsEscapedAndReadableOnlyByItsOwner) {
  m_version.m_branch = "Main & <co>";
  Start(QuenridgeTransmissionMode::SaveToFile);
  const auto attach = Bind(this, [](ReportAdditions& additions) {
    for (const char* name : {"/any/where/.bashrc", "/else/where/.bashrc"}) additions.m_customFileData[name] = {{}, {}};
  });
  QuenridgeEngineClient::OnReportSent.Add(attach);
  m_client->SendFlag({}, "hostile", "", 1);
  QuenridgeEngineClient::OnReportSent.RemoveAllOf(this);
  const std::string file = Stop().at(0);
  EXPECT_EQ(std::filesystem::status(Files().PathOf(file)).permissions(), std::filesystem::perms(0600));
  EXPECT_THAT(Read(file), AllOf(HasSubstr("Main &amp; &lt;co&gt;"), HasSubstr("/bashrc"), HasSubstr("/1_bashrc")));
  Read(file);
  const std::string folder = file.substr(0, file.rfind('.'));
  EXPECT_THAT(Files().List(folder), SizeIs(2));
  EXPECT_THAT(Files().List(folder + "_1"), SizeIs(2));  // files of the second reading
}

TEST_F(BugReporterTest, AReportThatFailsLeavesNoFile) {
  m_config.m_obfuscatedKey = "";
  Start(QuenridgeTransmissionMode::QorServiceEntityToS3);
  m_client->SendFlag({}, "lost", "", 1);
  EXPECT_THAT(Stop(), SizeIs(0));
}

TEST_F(BugReporterTest, TheSameArrivesOverTcpAndAnUnresponsiveServerBlocksNoThread) {
  const int listener = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof(address);
  ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size) | listen(listener, 64), 0);
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  m_config.m_serverHost = "127.0.0.1";
  m_config.m_serverPort = ntohs(address.sin_port);
  Start(QuenridgeTransmissionMode::DirectlyToServer);

  m_client->SendFlag({}, "by wire", "", 5);
  const int connection = accept(listener, nullptr, nullptr);
  std::string received;
  for (char c; read(connection, &c, 1) == 1;) received += c;
  Files().WriteAtomically("PendingErrorReports/received", received);
  EXPECT_THAT(Read("PendingErrorReports/received"), HasSubstr("Summary: by wire"));

  // Each report is larger than the system's buffers, and no program reads them.
  std::atomic<int> tried = 0;
  std::atomic<bool> areQueued = false;
  const auto count = Bind(this, [&](ReportType, const std::string& message) {
    tried += message == "large";
    areQueued.wait(false);  // waits until all reports are in the queue, however slow the machine is
  });
  QuenridgeEngineClient::AfterReportSent.Add(count);
  for (int i = 0; i < 5; ++i) m_client->SendFlag(Buffer(16 << 20), "large", "", 1);
  areQueued = true;
  areQueued.notify_all();
  Stop();
  QuenridgeEngineClient::AfterReportSent.Remove(count);
  EXPECT_LE(tried, 2);
  close(connection);
  close(listener);
}

TEST_F(BugReporterTest, SavedReportsAreUploadedOnlyWithConsentAndKeptWhenTheServicesFail) {
  QorServices::StandIn services(m_app.GetClock(), Files(), std::make_shared<QorServices::FakeServerLauncher>());
  services.Initialize();
  services.ConfigureSdk({});
  const std::shared_ptr<QorServices::IFacade> facade = services.CreateFacade();
  for (int i = 10; i < 22; ++i) Files().WriteAtomically(Format("PendingErrorReports/{0}.qreport", i), "sealed");
  const std::string partial = "PendingErrorReports/22.qreport.abc.partial";  // left behind by a client that was killed
  Files().WriteAtomically(partial, "sea");
  std::filesystem::last_write_time(Files().PathOf(partial),
                                   std::filesystem::file_time_type::clock::now() - std::chrono::minutes(2));
  m_config.m_sendErrors = false;
  const auto upload = [&](bool consents) {
    Start(QuenridgeTransmissionMode::QorServiceEntityToS3);
    QuenridgeEngineClient::UploadFilesToQorservices(consents, facade);
    return Stop();
  };

  services.Data().m_faults["CreateEntity"] = {.m_kind = QorServices::Fault::Kind::Refused};
  EXPECT_THAT(upload(true), AllOf(SizeIs(10), Not(testing::Contains("PendingErrorReports/11.qreport"))));
  services.Data().m_faults.clear();
  EXPECT_THAT(upload(false), SizeIs(10));
  EXPECT_FALSE(std::filesystem::exists(Files().PathOf("services/entities")));
  EXPECT_THAT(upload(true), SizeIs(0));
  EXPECT_TRUE(std::filesystem::exists(Files().PathOf("services/entities")));
}

}  // namespace
