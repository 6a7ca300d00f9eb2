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

/// Online services for one machine, inside the client: whoever starts the game can sign in and find a match, without a
/// network. What they say lies in services/standin/data, to be read and changed.
///
///     world.Provide<ISdk>(std::make_shared<StandIn>(clock, files, std::make_shared<GameServerProgram>()));
///
/// What the client sends them ends up below "services/" in the player's data folder.
class StandIn : public ISdk {
public:
  /// The events of the newest session, a JSON object on each line.
  static constexpr std::string_view EventsFile = "services/events.jsonl";

  /// Clock and files outlive it, and it outlives its facades and answers.
  StandIn(Engine::Clock& clock, const Engine::Files& files, std::shared_ptr<IGameServerLauncher> servers,
          StandInData data = StandInData::Load());
  ~StandIn() override;

  int Initialize() override { return Answer("Initialize"); }
  int InjectActivity(const Engine::PhoneServices&) override { return Answer("InjectActivity"); }
  int ConfigureSdk(const GameConfig& config) override;
  int UninitializeSdk() override { return Answer("Uninitialize"); }
  void SetLogging(bool, bool) override {}
  std::unique_ptr<IFacade> CreateFacade() override;

  /// For tests, which may change everything at any time: under a stepped clock nothing happens behind their backs.
  StandInData& Data() { return m_data; }
  /// The client hears it in its next frame.
  void Notify(CustomNotification notification);

private:
  class Facade;

  /// Begins a call, on which a fault may lie.
  template <class T> Async<T> Begin(std::string_view call, std::function<Outcome<T>()> work);
  int Answer(std::string_view call) { return int(TakeFault(call).m_kind); }
  Fault TakeFault(std::string_view call);
  HttpAnswer AnswerHttp(uint64_t callNumber, Method method, const std::string& call, const std::string& body);
  std::optional<CustomNotification> PopCustom();
  void BeginEvents(const std::string& playerStartData);
  bool Record(const EventInfoBase& event);
  Outcome<void> KeepEntity(const std::string& type, const std::string& name, const std::string& json,
                           const Bytes& extended);

  const Engine::Files& m_files;
  StandInData m_data;
  GameConfig m_game;
  Accounts m_accounts;
  Matchmaker m_matchmaker;
  std::atomic<uint64_t> m_httpCalls = 0;
  std::mutex m_lock;  // for the faults, the club's actions and what follows
  std::deque<CustomNotification> m_notifications;
  std::ofstream m_events;
  Worker m_worker;  // ends first
};

}  // namespace QorServices
