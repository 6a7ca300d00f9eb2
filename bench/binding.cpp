// One model view with 100 binders for 20 members, five binders per member: labels, bars and switches.
#include "bench/CountAllocations.h"
#include "client/game/ui_toolkit/binders/GraphicBinders.h"
#include "client/game/ui_toolkit/binders/TextBinders.h"
#include "client/root/ClientTypes.h"
#include "client/ui/binding/binders/LibraryBinders.h"
#include "engine/app/TestApp.h"
#include "engine/type/Types.h"

#include <benchmark/benchmark.h>

using namespace Zanter;
using namespace Velk::Corvale::Orvix;

namespace {

struct IBenchDataManager : virtual IBaseDataManager {
  int Points = 0, Kills = 0, Deaths = 0, Captures = 0, Level = 0;
  float Health = 0, Stamina = 0, Mana = 0, Progress = 0, Cooldown = 0;
  bool IsHurt = true, IsReady = true, IsLocked = true, HasHit = true, IsWarmup = true;
  std::string_view Objective, Story, TeamName, ZoneName, Status;

  static void Describe(Schema<IBenchDataManager>& s) {
    using I = IBenchDataManager;
    Bindable<&I::Points, &I::Kills, &I::Deaths, &I::Captures, &I::Level, &I::Health, &I::Stamina, &I::Mana,
             &I::Progress, &I::Cooldown, &I::IsHurt, &I::IsReady, &I::IsLocked, &I::HasHit, &I::IsWarmup, &I::Objective,
             &I::Story, &I::TeamName, &I::ZoneName, &I::Status>(s);
  }
};

struct BenchDataManager : BaseDataManager, IBenchDataManager {
  using BaseDataManager::BaseDataManager;

  void Change() {
    Kills = Deaths = Captures = Level = ++Points;
    Health = Stamina = Mana = Progress = Cooldown = float(Points % 100) / 100;
    Objective = Story = TeamName = ZoneName = Status =
        Points % 2 ? "Capture the zones of the others" : "Defend your zones";
  }
};

struct BoundScreen {
  TestApp m_app;
  Ref<BenchDataManager> m_data;
  std::span<const Member> m_members;

  BoundScreen() {
    AddClientTypes(g_types);
    g_types.Add<IBenchDataManager, BenchDataManager>();
    Initalisation::CreateLoomarkController(m_app.GetWorld());
    m_data = DependencyInjector::instance().InitiateObject<BenchDataManager>();
    m_members = DescriptionOf<IBenchDataManager>().Members();
    const Ref<Node> screen = m_app.GetWorld().Create("Screen");
    for (int i = 0; i < 100; ++i) {
      AddBinder(*screen->AddChild("Element"), i % 20 / 5)
          .SetBindings({"IBenchDataManager." + m_members[i % 20].m_name});
    }
    screen->Add<BaseModelView>();
    m_app.RunFrames(2);
  }

  static BaseBinder& AddBinder(Node& node, int kind) {
    node.Add<Label>();
    node.Add<Image>();
    if (kind == 0) return *node.Add<IntToTextBinder>();
    if (kind == 1) return *node.Add<FloatToImageFillBinder>();
    if (kind == 2) return *node.Add<BoolSetActiveBinder>();
    return *node.Add<StringToTextBinder>();
  }

  /// Updates the bindings as one frame of the game does. First reports `announcements` changes, going through the
  /// members of the data manager in turn.
  void Frame(int announcements) {
    if (announcements > 0) m_data->Change();
    const SuperType type = SuperType::Create<IBenchDataManager>();
    for (int i = 0; i < announcements; ++i) m_data->CallOnChanged(type, m_members[i % 20].m_name);
    LoomarkController::onUpdate.Raise();
    LoomarkController::onLateUpdate.Raise();
  }
};

void Run(benchmark::State& state, int announcements) {
  BoundScreen screen;
  for (int i = 0; i < 2; ++i) screen.Frame(announcements);
  const int64_t before = s_allocations;
  for (auto _ : state) screen.Frame(announcements);
  state.counters["allocations"] = double(s_allocations - before) / double(state.iterations());
}

/// Reports each member ten times, so that each binder is updated ten times.
void Binding_200AnnouncementsOver100Binders(benchmark::State& state) { Run(state, 200); }
void Binding_EveryMemberOnce(benchmark::State& state) { Run(state, 20); }
void Binding_NothingChanged(benchmark::State& state) { Run(state, 0); }
BENCHMARK(Binding_200AnnouncementsOver100Binders)->Unit(benchmark::kMicrosecond);
BENCHMARK(Binding_EveryMemberOnce)->Unit(benchmark::kMicrosecond);
BENCHMARK(Binding_NothingChanged)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
