#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/pools/ObjectPool.h"

namespace Zanter {

/// The game's update loop. Each phase has a list of behaviours in ascending priority; those of equal priority run in
/// the order of their registration. The owner of the manager calls `OnUpdate` each frame, `OnFixedUpdate` each fixed
/// step, and `OnLateUpdate` at the end of the frame.
///
/// Registering or unregistering during a pass takes effect before the next `OnUpdate` or `OnFixedUpdate`. An exception
/// in a behaviour ends the current pass and reaches the caller; the next pass runs as usual.
class ZanterBehaviourManager {
public:
  /// The manager that behaviours register with.
  static inline ZanterBehaviourManager* s_RBMInstance = nullptr;

  ~ZanterBehaviourManager() {
    if (s_RBMInstance == this) Teardown();
  }
  void Initialize();
  void Teardown();

  void Register(ZanterBehaviourRegister& rbr);
  void UnRegister(ZanterBehaviour* bo);

  void OnUpdate(float deltatime);
  void OnFixedUpdate(float deltatime);
  void OnLateUpdate(float deltatime);

  /// Pauses the match, when the game server asks for it. Pauseable behaviours then get no calls except OnStart.
  void Pause();
  void Unpause();
  bool IsPaused() const { return m_IsPaused; }
  /// Number of pool records in use. Each behaviour has one for each phase in which it takes part.
  size_t EntryCount() const;

private:
  struct RBRObject {
    Ref<ZanterBehaviour> Obj;
    int Prio = -1;
  };
  using Entry = std::unique_ptr<RBRObject>;
  using List = std::vector<Entry>;
  /// A postponed call of Register or UnRegister. Priorities are read when it is carried out, so later changes to them
  /// count.
  struct Request {
    Ref<ZanterBehaviour> Obj;
    bool Add;
  };

  Entry MakeEntry(const Ref<ZanterBehaviour>& obj, int prio);
  void AddInPrio(List& list, const Ref<ZanterBehaviour>& obj, int prio);
  void Remove(List& list, const Ref<ZanterBehaviour>& obj);
  void AddNow(const ZanterBehaviourRegister& rbr);
  void RemoveNow(const Ref<ZanterBehaviour>& obj);
  /// Discards the pending requests of a behaviour. Returns true if there were any.
  bool DropRequestsOf(const Ref<ZanterBehaviour>& obj);
  void CarryOutRequests();
  void CallStarts();
  template <auto Callback> void RunPass(List& list, float deltatime);
  template <auto Callback> void NotifyPauseables();

  std::unique_ptr<ObjectPool<RBRObject>> m_RBRPool;
  List m_Starts, m_StartInCall;
  List m_Updates, m_FixedUpdates, m_LateUpdates;
  List m_Pauseables;  // sorted by late-update priority
  std::vector<Request> m_Requests, m_RequestsInWork;
  bool m_IsPaused = false;
  bool m_InUpdate = false;
};

}  // namespace Zanter
