#pragma once
#include "services/ISdk.h"
#include "services/standin/Accounts.h"
#include "services/standin/Matchmaker.h"
#include "services/standin/StandInData.h"
#include "services/standin/Worker.h"

#include <atomic>
#include <deque>
#include <fstream>

namespace QorServices {

/// Simulates the online services inside the client, so that players can sign in and find a match without a network.
/// The data that it returns is in services/standin/data, and can be edited there.
///
///     world.Provide<ISdk>(std::make_shared<StandIn>(clock, files, std::make_shared<GameServerProgram>()));
///
/// Data that the client sends is stored in the folder "services/" of the player's data folder.
class StandIn : public ISdk {
public:
  /// Contains the last events of the newest session, one JSON object per line. When the file has reached its maximum
  /// size, it becomes the file of older events, and replaces the previous one.
  static constexpr std::string_view EventsFile = "services/events.jsonl",
                                    OlderEventsFile = "services/older-events.jsonl";
  static constexpr int MaxEventsFileSize = 2 << 20;  // in bytes; a match adds about 25,000

  /// The clock and the files must outlive this object. This object must outlive its facades and their asynchronous
  /// results.
  StandIn(Engine::Clock& clock, const Engine::Files& files, std::shared_ptr<IGameServerLauncher> servers,
          StandInData data = StandInData::Load());
  ~StandIn() override;

  int Initialize() override { return ResultCode("Initialize"); }
  int InjectActivity(const Engine::PhoneServices&) override { return ResultCode("InjectActivity"); }
  int ConfigureSdk(const GameConfig& config) override;
  int UninitializeSdk() override { return ResultCode("Uninitialize"); }
  void SetLogging(bool, bool) override {}
  std::unique_ptr<IFacade> CreateFacade() override;

  /// Data that tests can change at any time. With a stepped clock no other thread uses it.
  StandInData& Data() { return m_data; }
  /// The client receives the notification in its next frame.
  void Notify(CustomNotification notification);

private:
  class Facade;

  /// Starts a call, and applies the fault that is configured for it, if any.
  template <class T> Async<T> Begin(std::string_view call, std::function<Outcome<T>()> work);
  int ResultCode(std::string_view call) { return int(TakeFault(call).m_kind); }
  Fault TakeFault(std::string_view call);
  HttpResponse HandleHttp(uint64_t callNumber, Method method, const std::string& call, const std::string& body);
  std::optional<CustomNotification> PopCustom();
  void BeginEvents(const std::string& playerStartData);
  void LimitEventsFile();
  bool Record(const EventInfoBase& event);
  Outcome<void> StoreEntity(const std::string& type, const std::string& name, const std::string& json,
                            const Bytes& extended);

  const Engine::Files& m_files;
  StandInData m_data;
  GameConfig m_game;
  Accounts m_accounts;
  Matchmaker m_matchmaker;
  std::atomic<uint64_t> m_httpCalls = 0;
  std::mutex m_lock;  // protects the faults, the club's actions, and the members below
  std::deque<CustomNotification> m_notifications;
  std::ofstream m_events;
  Worker m_worker;  // declared last, so that it is destroyed first
};

}  // namespace QorServices
