/*
 * Passes records of the game's objects to the state recorder's C library, which is loaded at run
 * time. ScrutelManager::Initialize opens the connection and sets the flag behind IsEnabled. Tracks
 * and existing persistent states test that flag through IsValid, so their calls do nothing while
 * the recorder is off. PropertyVector and PersistentState::Create call the library without a test,
 * so their callers must check first. Values are collected in a PropertyVector and handed over by
 * its handle.
 */
#include "base/debug/Scrutel.h"

#include "engine/object/Node.h"

#include <dlfcn.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace Scrutel {
namespace {

constexpr int32_t ViewerPort = 6060;

// Lets callers pass null for a record without properties; the library then gets an empty handle.
PropertyVectorHandle HandleOf(const PropertyVector* properties) {
  return properties ? properties->Handle() : PropertyVectorHandle();
}

/// Distinguishes clients that run in different folders.
std::string MemoryMapSuffix() {
  std::string suffix = std::filesystem::current_path();
  // Turns the path into a single name without separators: "/opt/client1" becomes "_opt_client1".
  std::ranges::replace_if(
      suffix, [](char c) { return c == '/' || c == '\\' || c == ':'; }, '_');
  return suffix;
}

}  // namespace

// Loads the library at the first call and keeps it for the rest of the run. A failed load is kept
// too, so later calls throw without trying again.
void* API::FindInLibrary(const char* name) {
  static void* const library = dlopen("scrutel.c_release_x64.dll", RTLD_NOW);
  // The test for null matters: some platforms, such as Linux, take a null handle in dlsym as a
  // request to search the whole program.
  void* function = library ? dlsym(library, name) : nullptr;
  if (!function)
    throw std::runtime_error(std::string("The state recorder's library lacks ") + name + ", or is missing.");
  return function;
}

void PropertyVector::Create() {
  // Frees the handle of an earlier Create, which would otherwise be lost when it is overwritten.
  Destroy();
  m_Handle = API::ScrutelC_PropertyVector_Create();
}

void PropertyVector::Destroy() {
  // The member is emptied before the library is called, so a second Destroy, such as the
  // destructor's, does nothing.
  if (m_Handle.handle) API::ScrutelC_PropertyVector_Destroy(std::exchange(m_Handle, {}));
}

// The AddProperty methods can be const because they only read the handle; the values are stored
// behind it. The argument's C++ type selects the overload and with it the recorded type.
void PropertyVector::AddProperty(const std::string& name, int32_t value) const {
  API::ScrutelC_PropertyVector_Add_S32(m_Handle, name.c_str(), value);
}
void PropertyVector::AddProperty(const std::string& name, uint32_t value) const {
  API::ScrutelC_PropertyVector_Add_U32(m_Handle, name.c_str(), value);
}
void PropertyVector::AddProperty(const std::string& name, int64_t value) const {
  API::ScrutelC_PropertyVector_Add_S64(m_Handle, name.c_str(), value);
}
void PropertyVector::AddProperty(const std::string& name, uint64_t value) const {
  API::ScrutelC_PropertyVector_Add_U64(m_Handle, name.c_str(), value);
}
void PropertyVector::AddProperty(const std::string& name, float value) const {
  API::ScrutelC_PropertyVector_Add_F32(m_Handle, name.c_str(), value);
}
void PropertyVector::AddProperty(const std::string& name, double value) const {
  API::ScrutelC_PropertyVector_Add_F64(m_Handle, name.c_str(), value);
}
// C++ prefers converting a pointer to bool over converting it to string_view. Without the header's
// overload for const char*, a string literal would be recorded here as true.
void PropertyVector::AddProperty(const std::string& name, bool value) const {
  API::ScrutelC_PropertyVector_Add_Bool(m_Handle, name.c_str(), value);
}
void PropertyVector::AddProperty(const std::string& name, std::string_view value) const {
  // The copy adds the terminating null that a string_view may lack. Text after an embedded null is
  // not recorded.
  API::ScrutelC_PropertyVector_Add_String(m_Handle, name.c_str(), std::string(value).c_str());
}

ScrutelManager::~ScrutelManager() {
  Shutdown();
  // A manager whose Initialize gave way to another one must not clear the other's registration.
  if (s_instance == this) s_instance = nullptr;
}

PropertyVector ScrutelManager::GetTempPropertyVector() {
  PropertyVector properties;
  properties.Create();
  return properties;
}

void ScrutelManager::Initialize(ConnectionMode connectionMode) {
  // The first manager to get here keeps the place until it is destroyed; Shutdown alone does not
  // free it for another.
  if (s_instance && s_instance != this) return;
  s_instance = this;
  switch (connectionMode) {
    case ConnectionMode::Tcpip: API::ScrutelC_InitializeTcpip(ViewerPort); break;
    case ConnectionMode::MemMap: API::ScrutelC_InitializeMemMap(MemoryMapSuffix().c_str()); break;
    default: return;
  }
  // Set last, so that IsEnabled stays false if the library can't be loaded and the call above
  // throws.
  m_IsInitialized = true;
}

void ScrutelManager::Shutdown() {
  // Clearing the flag in the same step means that an explicit Shutdown followed by the destructor
  // closes the library only once.
  if (std::exchange(m_IsInitialized, false)) API::ScrutelC_Shutdown();
}

void ScrutelManager::EndOfFrameUpdate(float deltaTime) const {
  if (!m_IsInitialized) return;
  API::ScrutelC_UpdateTrackManager(deltaTime);
  API::ScrutelC_UpdateServer(deltaTime);
}

void ScrutelManager::AddGlobalRecordState(const std::string& category, const std::string& name,
                                          const PropertyVector* properties) const {
  if (m_IsInitialized) API::ScrutelC_AddGlobalRecordState(category.c_str(), name.c_str(), HandleOf(properties));
}

void ScrutelManager::AddGlobalRecordEvent(const std::string& category, const std::string& name,
                                          const PropertyVector* properties) const {
  if (m_IsInitialized) API::ScrutelC_AddGlobalRecordEvent(category.c_str(), name.c_str(), HandleOf(properties));
}

// While the recorder is off, these three return a default TimeStamp instead of calling the
// library.
TimeStamp ScrutelManager::GetMinTime() const { return m_IsInitialized ? API::ScrutelC_GetMinTime() : TimeStamp(); }
TimeStamp ScrutelManager::GetMaxTime() const { return m_IsInitialized ? API::ScrutelC_GetMaxTime() : TimeStamp(); }
TimeStamp ScrutelManager::GetCurrentRecordTimeStamp() const {
  return m_IsInitialized ? API::ScrutelC_GetCurrentRecordTimeStamp() : TimeStamp();
}

bool ScrutelManager::GetTimeInSecondsFromTimeStamp(TimeStamp timeStamp, double& seconds) const {
  // Gives the caller a defined result even when the recorder is off and the library is never
  // asked. The two conversions below do the same with an empty time stamp.
  seconds = 0;
  return m_IsInitialized && API::ScrutelC_GetTimeInSecondsFromTimeStamp(timeStamp, &seconds);
}

bool ScrutelManager::GetTimeStampFromTimeInSeconds(double seconds, TimeStamp& timeStamp) const {
  timeStamp = {};
  return m_IsInitialized && API::ScrutelC_GetTimeStampFromTimeInSeconds(seconds, &timeStamp);
}

bool ScrutelManager::GetNearestTimeStampFromTimeInSeconds(double seconds, TimeStamp& timeStamp) const {
  timeStamp = {};
  return m_IsInitialized && API::ScrutelC_GetNearestTimeStampFromTimeInSeconds(seconds, &timeStamp);
}

EFileSaveResult ScrutelManager::SaveSessionToDisk(const std::string& filePath, TimeStamp startTime,
                                                  TimeStamp endTime) const {
  // No file is written in this case.
  if (!m_IsInitialized) return EFileSaveResult::InternalError;
  return API::ScrutelC_SaveSessionToDisk(filePath.c_str(), startTime, endTime);
}

void PersistentState::Create(const std::string& category, const std::string& stateName,
                             const PropertyVector* properties) {
  m_Handle = API::ScrutelC_AddGlobalPersistentState(category.c_str(), stateName.c_str(), HandleOf(properties));
}

void PersistentState::Create(const ObjectInstanceTrack& track, const std::string& category,
                             const std::string& stateName, const PropertyVector* properties) {
  m_Handle =
      API::ScrutelC_AddObjectPersistentState(category.c_str(), stateName.c_str(), track.Handle(), HandleOf(properties));
}

void PersistentState::Update(const PropertyVector* properties) const {
  if (IsValid()) API::ScrutelC_UpdatePersistentState(m_Handle, HandleOf(properties));
}

void PersistentState::Destroy() {
  if (IsValid()) API::ScrutelC_DestroyPersistentState(m_Handle);
  // Cleared even if the recorder is off and the library was not called, so that a stale handle
  // can't be used once recording starts again.
  m_Handle = {};
}

// If the recorder is off, the handle stays empty. Nothing sets it later, so this track remains
// without effect even after recording starts.
ObjectInstanceTrack::ObjectInstanceTrack(uint64_t objId, const std::string& friendlyName) {
  if (ScrutelManager::IsEnabled()) m_Handle = API::ScrutelC_CreateTrackObjectHandle(objId, friendlyName.c_str());
}

void ObjectInstanceTrack::AddEvent(const std::string& category, const std::string& eventName,
                                   const PropertyVector* properties) const {
  if (IsValid())
    API::ScrutelC_AddObjectRecordEvent(category.c_str(), eventName.c_str(), m_Handle, HandleOf(properties));
}

void ObjectInstanceTrack::SetState(const std::string& category, const std::string& stateName,
                                   const PropertyVector* properties) const {
  if (IsValid())
    API::ScrutelC_AddObjectRecordState(category.c_str(), stateName.c_str(), m_Handle, HandleOf(properties));
}

std::optional<PersistentState> ObjectInstanceTrack::CreatePersistentState(const std::string& category,
                                                                          const std::string& stateName,
                                                                          const PropertyVector* properties) const {
  if (!IsValid()) return std::nullopt;
  // The temporary is moved into the optional. The move empties its handle, so its destructor
  // doesn't end the new state.
  return PersistentState(*this, category, stateName, properties);
}

void ObjectInstanceTrack::SelectObjectInScrutelViewer() const {
  if (IsValid()) API::ScrutelC_SetSelectedObjectInstanceId(m_Handle);
}

// Also run by the destructor. After an explicit call the handle is empty, and later events and
// states are dropped.
void ObjectInstanceTrack::Destroy() {
  if (IsValid()) API::ScrutelC_DestroyTrackObjectHandle(m_Handle);
  m_Handle = {};
}

ObjectInstanceTrack& TrackComponent::Track() {
  // Built in place, because a track can be neither copied nor moved. The node's name is read only
  // now, so a later renaming doesn't reach the recording. The returned reference is valid until
  // WhenDestroyed resets the track.
  if (!m_ScrutelTrack) m_ScrutelTrack.emplace(Id(), std::string(GetNode().Name()));
  return *m_ScrutelTrack;
}

}  // namespace Scrutel
