#pragma once
#include "base/core/ZanterBehaviour.h"
#include "base/pools/ObjectPool.h"

namespace Zanter {

/// The game's update loop: for each phase a list of behaviours in ascending priority, those of equal priority in the
/// order of their registration. Its owner drives it: `OnUpdate` each frame, `OnFixedUpdate` each fixed step,
/// `OnLateUpdate` at the end of the frame.
///
/// Who registers or leaves while a pass runs does so before the next frame or step pass. An exception leaves the pass
/// and ends it; the next pass runs as usual.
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

  /// The game server pauses the match; pauseable behaviours then get no calls but their start.
  void Pause();
  void Unpause();
  bool IsPaused() const { return m_IsPaused; }
  /// How many records of its pool are in use. Each behaviour has one for each phase that it takes part in.
  size_t EntryCount() const;

private:
  struct RBRObject {
    Ref<ZanterBehaviour> Obj;
    int Prio = -1;
  };
  using Entry = std::unique_ptr<RBRObject>;
  using List = std::vector<Entry>;
  /// The record is read through the behaviour when the request is carried out, so late changes to it count.
  struct Request {
    Ref<ZanterBehaviour> Obj;
    bool Add;
  };

  Entry MakeEntry(const Ref<ZanterBehaviour>& obj, int prio);
  void AddInPrio(List& list, const Ref<ZanterBehaviour>& obj, int prio);
  void Remove(List& list, const Ref<ZanterBehaviour>& obj);
  void AddNow(const ZanterBehaviourRegister& rbr);
  void RemoveNow(const Ref<ZanterBehaviour>& obj);
  /// Tells whether there were any.
  bool DropRequestsOf(const Ref<ZanterBehaviour>& obj);
  void CarryOutRequests();
  void CallStarts();
  template <auto Callback> void RunPass(List& list, float deltatime);
  template <auto Callback> void NotifyPauseables();

  std::unique_ptr<ObjectPool<RBRObject>> m_RBRPool;
  List m_Starts, m_StartInCall;
  List m_Updates, m_FixedUpdates, m_LateUpdates;
  List m_Pauseables;  // by late-update priority
  std::vector<Request> m_Requests, m_RequestsInWork;
  bool m_IsPaused = false;
  bool m_InUpdate = false;
};

}  // namespace Zanter
