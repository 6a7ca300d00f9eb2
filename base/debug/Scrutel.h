// The game's interface to the state recorder, a visual debugger that records what objects do from frame to frame.
// Nothing is recorded until a ScrutelManager is initialized, which no build does by itself. To record something, write:
//
//     if (!ScrutelManager::IsEnabled()) return;
//     const PropertyVector properties = ScrutelManager::GetTempPropertyVector();
//     properties.AddProperty("StartTime", time);
//     m_state.Update(&properties);
//
// Main thread only. The handle classes free their handles when they are destroyed.
#pragma once
#include "base/debug/ScrutelApi.h"
#include "engine/object/Component.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>

namespace Scrutel {

/// Named values for one record. Check ScrutelManager::IsEnabled before using it.
class PropertyVector {
public:
  PropertyVector() = default;
  PropertyVector(PropertyVector&& other) noexcept : m_Handle(std::exchange(other.m_Handle, {})) {}
  ~PropertyVector() { Destroy(); }

  void Create();
  void Destroy();
  PropertyVectorHandle Handle() const { return m_Handle; }

  void AddProperty(const std::string& name, int32_t value) const;
  void AddProperty(const std::string& name, uint32_t value) const;
  void AddProperty(const std::string& name, int64_t value) const;
  void AddProperty(const std::string& name, uint64_t value) const;
  void AddProperty(const std::string& name, float value) const;
  void AddProperty(const std::string& name, double value) const;
  void AddProperty(const std::string& name, bool value) const;
  void AddProperty(const std::string& name, std::string_view value) const;
  void AddProperty(const std::string& name, const char* value) const { AddProperty(name, std::string_view(value)); }

private:
  PropertyVectorHandle m_Handle;
};

class ScrutelManager {
public:
  enum class ConnectionMode { MemMap, Tcpip };

  ScrutelManager() = default;
  ScrutelManager(const ScrutelManager&) = delete;
  ~ScrutelManager();

  static bool IsEnabled() { return s_instance && s_instance->m_IsInitialized; }
  /// The current manager, or null while nothing is recorded.
  static ScrutelManager* Instance() { return IsEnabled() ? s_instance : nullptr; }
  /// Returns an empty vector for one record.
  static PropertyVector GetTempPropertyVector();

  /// Starts recording. Does nothing if another manager is initialized already.
  void Initialize(ConnectionMode connectionMode);
  void Shutdown();
  void EndOfFrameUpdate(float deltaTime) const;

  void AddGlobalRecordState(const std::string& category, const std::string& name,
                            const PropertyVector* properties) const;
  void AddGlobalRecordEvent(const std::string& category, const std::string& name,
                            const PropertyVector* properties) const;

  TimeStamp GetMinTime() const;
  TimeStamp GetMaxTime() const;
  TimeStamp GetCurrentRecordTimeStamp() const;
  bool GetTimeInSecondsFromTimeStamp(TimeStamp timeStamp, double& seconds) const;
  bool GetTimeStampFromTimeInSeconds(double seconds, TimeStamp& timeStamp) const;
  bool GetNearestTimeStampFromTimeInSeconds(double seconds, TimeStamp& timeStamp) const;
  EFileSaveResult SaveSessionToDisk(const std::string& filePath, TimeStamp startTime, TimeStamp endTime) const;

private:
  static inline ScrutelManager* s_instance = nullptr;
  bool m_IsInitialized = false;
};

class ObjectInstanceTrack;

/// Values that remain in the recording until they are updated or destroyed.
class PersistentState {
public:
  PersistentState() = default;
  PersistentState(const std::string& category, const std::string& stateName, const PropertyVector* properties) {
    Create(category, stateName, properties);
  }
  PersistentState(const ObjectInstanceTrack& track, const std::string& category, const std::string& stateName,
                  const PropertyVector* properties) {
    Create(track, category, stateName, properties);
  }
  PersistentState(PersistentState&& other) noexcept : m_Handle(std::exchange(other.m_Handle, {})) {}
  ~PersistentState() { Destroy(); }

  /// Starts the state in the recording. Check ScrutelManager::IsEnabled before calling this.
  void Create(const std::string& category, const std::string& stateName, const PropertyVector* properties);
  void Create(const ObjectInstanceTrack& track, const std::string& category, const std::string& stateName,
              const PropertyVector* properties);
  bool IsValid() const { return m_Handle.handle && ScrutelManager::IsEnabled(); }
  void Update(const PropertyVector* properties) const;
  void Destroy();

private:
  PersistentStateHandle m_Handle;
};

/// The records of one object.
class ObjectInstanceTrack {
public:
  ObjectInstanceTrack(uint64_t objId, const std::string& friendlyName);
  ObjectInstanceTrack(const ObjectInstanceTrack&) = delete;
  ~ObjectInstanceTrack() { Destroy(); }

  TrackObjectHandle Handle() const { return m_Handle; }
  bool IsValid() const { return m_Handle.handle && ScrutelManager::IsEnabled(); }
  void AddEvent(const std::string& category, const std::string& eventName, const PropertyVector* properties) const;
  void SetState(const std::string& category, const std::string& stateName, const PropertyVector* properties) const;
  std::optional<PersistentState> CreatePersistentState(const std::string& category, const std::string& stateName,
                                                       const PropertyVector* properties) const;
  void SelectObjectInScrutelViewer() const;
  void Destroy();

private:
  TrackObjectHandle m_Handle;
};

/// Owns the track of its node, which is created on first use.
class TrackComponent : public Engine::Component {
public:
  ObjectInstanceTrack& Track();
  bool HasTrack() const { return m_ScrutelTrack.has_value(); }

private:
  void WhenDestroyed() override { m_ScrutelTrack.reset(); }

  std::optional<ObjectInstanceTrack> m_ScrutelTrack;
};

/// Owns the ScrutelManager in builds that record.
class ScrutelManagerBehaviour : public Engine::Component {
public:
  /// Creates the manager, which doesn't record yet.
  void Initialize() { m_Manager = std::make_unique<ScrutelManager>(); }
  void Shutdown() { m_Manager.reset(); }

  std::unique_ptr<ScrutelManager> m_Manager;
};

}  // namespace Scrutel
