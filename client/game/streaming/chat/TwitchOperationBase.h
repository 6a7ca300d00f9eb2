#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/presets/AudioPreset.h"
#include "engine/event/Event.h"

namespace Zanter {

struct TwitchCommand;

struct TwitchOperationConfigurationBase : Asset {
  MultiSoundEvent m_onStartSounds;

  static void Describe(Schema<TwitchOperationConfigurationBase>& schema);
};

/// What a command from a stream's chat starts, such as a chant of the crowd. Each configuration has one operation. It
/// is created once, and started again by every command that selects it, even if earlier runs haven't finished. Each run
/// ends with a call of Complete.
class TwitchOperationBase {
public:
  enum class Status : uint8_t { None, Succeeded, Failed };

  explicit TwitchOperationBase(const TwitchOperationConfigurationBase& configuration)
      : m_Configuration(configuration) {}
  TwitchOperationBase(const TwitchOperationBase&) = delete;
  virtual ~TwitchOperationBase();

  /// Starts a run and returns immediately. The command stays valid, but the next one overwrites its contents.
  virtual void Start(const TwitchCommand& command);
  /// Called every frame, once for each run.
  virtual void ProgressOperation() { Complete(true); }

  int UnfinishedRuns() const { return m_unfinishedRuns; }
  /// Returns the result of the run that ended last.
  Status GetStatus() const { return m_status; }

  // Runs this operation's coroutines, which end when the host is disabled or destroyed. Set by TwitchOperationFactory.
  Ref<Component> m_host;

protected:
  void Complete(bool success);

  const TwitchCommand* m_Command = nullptr;

private:
  const TwitchOperationConfigurationBase& m_Configuration;
  int m_unfinishedRuns = 0;
  Status m_status = Status::None;
};

/// Calls running operations every frame. It is created when the first operation starts, and survives scene changes.
class TwitchOperationUpdater : public ZanterBehaviour {
public:
  using ProgressOperation = Callback<void()>;

  static void CreateInstance(World& world);
  /// A callback that is registered twice is called twice per frame.
  static void RegisterProgressOperation(World& world, const ProgressOperation& callback);
  static void UnregisterProgressOperation(const ProgressOperation& callback);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float) override { m_operation.Raise(); }

  static inline Ref<TwitchOperationUpdater> m_Instance;
  Event<> m_operation;
};

}  // namespace Zanter
