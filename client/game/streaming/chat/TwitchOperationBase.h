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

/// What one configuration does. It is built once and started again by every command that selects it, also while earlier
/// runs go on; each run ends with a call of Complete.
class TwitchOperationBase {
public:
  enum class Status : uint8_t { None, Succeeded, Failed };

  explicit TwitchOperationBase(const TwitchOperationConfigurationBase& configuration)
      : m_Configuration(configuration) {}
  TwitchOperationBase(const TwitchOperationBase&) = delete;
  virtual ~TwitchOperationBase();

  /// Returns at once. The command outlives the operation, and later commands overwrite it.
  virtual void Start(const TwitchCommand& command);
  /// In every frame, once for each run.
  virtual void ProgressOperation() { Complete(true); }

  int RunCount() const { return m_runCount; }
  /// Of the run that ended last.
  Status GetStatus() const { return m_status; }

  Ref<Component> m_host;  // runs its routines, which end with that; the factory sets it

protected:
  void Complete(bool success);

  const TwitchCommand* m_Command = nullptr;

private:
  const TwitchOperationConfigurationBase& m_Configuration;
  int m_runCount = 0;
  Status m_status = Status::None;
};

/// Calls the operations that run. It is made when the first one starts, and outlives scene changes.
class TwitchOperationUpdater : public ZanterBehaviour {
public:
  using ProgressOperation = Call<void()>;

  static void CreateInstance(World& world);
  /// What is registered twice is called twice.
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
