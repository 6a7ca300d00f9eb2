#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/telemetry/analytics/AnalyticsProviderQor.h"
#include "client/game/telemetry/analytics/Attribution.h"
#include "client/game/telemetry/analytics/Examples.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "client/game/telemetry/metrics/PerformanceMetrics.h"
#include "tests/client/game/online/OnlineTest.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>
#include <cmath>

namespace Zanter {
namespace {

using testing::ElementsAre, testing::Pair;

TEST(AnalyticsJsonTest, PayloadsKeepTheirOrderAndAreAlwaysValidJson) {
  const AnalyticsCore::Payload payload = {{"z", "a\"b"},     {"none", {}}, {"f", 0.1f}, {"d", 1234.56789},
                                          {"inf", INFINITY}, {"u", 7u},    {"b", true}};
  EXPECT_EQ(AnalyticsEvent::ConvertToJson(payload),
            R"({"z":"a\"b","none":null,"f":0.1000,"d":1234.5679,"inf":0.0000,"u":7,"b":true})");
  EXPECT_EQ(AnalyticsEvent::ConvertToJson(payload, {"z", "f", "d", "inf", "none", "missing"}), R"({"u":7,"b":true})");
}

TEST(AnalyticsJsonTest, TheHeartbeatsWriterTruncatesDecimalsAndRejectsNumbersThatAreTooLarge) {
  const std::pair<float, std::string> cases[] = {{0, "0.00"},        {99.999f, "99.99"}, {-0.057f, "-0.05"},
                                                 {123.5f, "123.50"}, {1e12f, "0.0"},     {-3e38f, "0.0"},
                                                 {NAN, "0.00"},      {INFINITY, "0.00"}};
  std::string text;
  JsonStringBuilder json(text);
  for (const auto& [value, written] : cases) {
    json.Start();
    json.AddFloat("a", value);
    json.AddString("b", "", "x");
    json.End();
    EXPECT_EQ(text, "{\"a\":" + written + ",\"xb\":\"?\"}");
  }
}

TEST(PerformanceMetricsTest, AThresholdBelongsToTheLowerBracketAndInvalidValuesAreNotAveraged) {
  HighMediumLowCounter counter(60, 90, 150);
  for (const float sample : {60.f, 61.f, 149.f, INFINITY}) counter.Update(sample);
  AnalyticsCore::Payload payload;
  AnalyticsReporter::AddTrackerToPayload(payload, "", counter, {.m_sum = true, .m_minmax = true});
  EXPECT_EQ(
      AnalyticsEvent::ConvertToJson(payload),
      R"({"sum":270.0000,"max":149.0000,"min":60.0000,"lowbracket":1,"midlowbracket":1,"midhighbracket":1,"highbracket":1})");
}

class AnalyticsReporterTest : public OnlineClientTest {
protected:
  /// Records the events that the online services would receive.
  struct Services : AnalyticsProviderQor {
    void SendEvent(const Event& event) override {
      const EventConverter* converter = FindConverter(event.m_ID);
      m_events.push_back(converter ? converter->Convert(event).value_or(QorServices::EventInfoBase{"discarded", ""})
                                   : QorServices::EventInfoBase{"unknown", ""});
    }
    std::vector<QorServices::EventInfoBase> m_events;
  };
  struct Campaigns : Attribution::ISdk {
    void Initialize(const std::string&) override { ++m_installs; }
    void TrackRichEvent(const std::string& name, const Attribution::Values& values) override {
      m_events.emplace_back(name, values);
    }
    int m_installs = 0;
    std::vector<std::pair<std::string, Attribution::Values>> m_events;
  } m_campaigns;

  void SetUp() override {
    m_analytics.Configure("player", AnalyticsCore::Examples::GameDataBroker());
    m_analytics.StartTracking();
  }
  const std::shared_ptr<Services> m_services = std::make_shared<Services>();
  AnalyticsCore::AnalyticsManager m_analytics{
      {m_services, std::make_shared<AnalyticsProviderAttribution>(&m_campaigns, "", "")}};
  AnalyticsReporter m_reporter{m_analytics, m_manager};
};

TEST_F(AnalyticsReporterTest, AnEventKeyConsistsOfEnumerationAndNumber) {
  AnalyticsEvent sessionStart(AnalyticsEventID::SessionStart);
  // Has the same number as the event above.
  AnalyticsContext searchStart(AnalyticsEventId::ContextStartMatchmaking, "matchmaking", "quick");
  m_reporter.Send(sessionStart);
  m_reporter.Send(searchStart);
  ASSERT_EQ(m_services->m_events.size(), 1);
  EXPECT_EQ(m_services->m_events[0].Name, "context.start.matchmaking");
}

TEST_F(AnalyticsReporterTest, ValuesThatAreSentAsFieldsAreNotInTheJson) {
  m_reporter.SendConsentPopupDisplay(AnalyticsReporter::ConsentPopupLocation::None);
  m_reporter.SendConsentPopupResult(0, {}, true);
  m_reporter.SendCustomerSupport();
  ASSERT_EQ(m_services->m_events.size(), 2);
  EXPECT_THAT(m_services->m_events[0].Fields, ElementsAre(Pair("age", "0"), Pair("marketingOptIn", "true")));
  EXPECT_THAT(m_services->m_events[1].Fields, ElementsAre(Pair("totalPurchases", "0"), Pair("sessionsCount", "1")));
  for (const auto& event : m_services->m_events) EXPECT_EQ(event.Data, "{}");
}

TEST_F(AnalyticsReporterTest, AttributionReceivesOnlyTheInstallAndTheOnboarding) {
  m_reporter.SendCustomerSupport();
  m_reporter.SendPlayerProgressionOnboarding(PlayerOnboardingSteps::WeaponSelection, 0);
  EXPECT_EQ(m_services->m_events.back().Data, R"({"valueorder":5,"substepValueOrder":0,"substepDescription":"?"})");
  EXPECT_EQ(m_campaigns.m_installs, 1);
  const Attribution::Values values = {
      {"af_success", "true"}, {"af_tutorial_id", "5"}, {"af_content", "WeaponSelection"}};
  EXPECT_THAT(m_campaigns.m_events, ElementsAre(Pair("af_tutorial_completion", values)));
}

TEST_F(AnalyticsReporterTest, TheExamplesSendWhatTheyShow) {
  struct Kept : AnalyticsCore::Examples::CustomProvider::CustomAnalyticsProvider {
    Kept() : CustomAnalyticsProvider("key") {}
    void SendEvent(const AnalyticsCore::AnalyticsEvent& event) override {
      m_sent.push_back(AnalyticsEvent::ConvertToJson(event.m_Payload));
    }
    std::vector<std::string> m_sent;
  };
  const auto provider = std::make_shared<Kept>();
  AnalyticsCore::Examples::GameAnalyticsManager manager({provider});
  const auto reporter = manager.CreateReporter<AnalyticsCore::Examples::GameAnalyticsReporter>();
  manager.Configure("player", AnalyticsCore::Examples::GameDataBroker());
  manager.StartTracking();
  reporter->SendPlayerInfo("m1");
  reporter->SendPlayerStart();
  reporter->SendSessionStart(4, "b");
  EXPECT_THAT(provider->m_sent,
              ElementsAre(R"({"marketingId":"m1"})", "{}", R"({"playerProgress":4,"abTesting":"b"})"));

  m_app.GetWorld().Provide<Attribution::ISdk>(m_campaigns);
  m_campaigns.m_installs = 0;
  const LogCapture log;
  const auto node = m_app.GetWorld().Create("Examples");
  node->Add<AnalyticsCore::Examples::Test>();
  node->Add<AnalyticsCore::Attribution::Examples::TestAttribution>();
  m_app.RunFrames(40);
  EXPECT_EQ(m_campaigns.m_installs, 1);
  EXPECT_THAT(log.Errors(), testing::IsEmpty());
}

}  // namespace
}  // namespace Zanter
