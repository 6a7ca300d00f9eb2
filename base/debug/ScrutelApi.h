// Entry points of the state recorder's native library, which isn't part of the game.
#pragma once
#include <cstdint>

namespace Scrutel {

// A handle of zero is null.
struct PropertyVectorHandle {
  uint64_t handle = 0;
};
struct TrackObjectHandle {
  uint64_t handle = 0;
};
struct PersistentStateHandle {
  uint64_t handle = 0;
};
struct TimeStamp {
  uint32_t frameID = 0;
};
enum class EFileSaveResult : int32_t { Ok, InvalidFilePath, DiskFull, InternalError };

namespace API {

using Bool = int32_t;
using Text = const char*;  // valid during the call only

/// Finds an entry point in the library, which it loads by name. Throws if either is missing.
void* FindInLibrary(const char* name);
/// Tests can replace this function before the first call, to use a recorder of their own.
inline void* (*s_find)(const char* name) = FindInLibrary;

/// A function of the library, which is looked up at the first call.
template <class Signature> struct EntryPoint;
template <class R, class... A> struct EntryPoint<R(A...)> {
  const char* m_name;
  R (*m_function)(A...) = nullptr;

  R operator()(A... arguments) {
    if (!m_function) m_function = reinterpret_cast<R (*)(A...)>(s_find(m_name));
    return m_function(arguments...);
  }
};

#define SCRUTEL_ENTRY_POINT(name, ...) \
  inline constinit EntryPoint<__VA_ARGS__> name { #name }
SCRUTEL_ENTRY_POINT(ScrutelC_InitializeTcpip, Bool(int32_t port));
SCRUTEL_ENTRY_POINT(ScrutelC_InitializeMemMap, Bool(Text suffix));
SCRUTEL_ENTRY_POINT(ScrutelC_Shutdown, Bool());
SCRUTEL_ENTRY_POINT(ScrutelC_UpdateTrackManager, void(float seconds));
SCRUTEL_ENTRY_POINT(ScrutelC_UpdateServer, void(float seconds));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Create, PropertyVectorHandle());
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Destroy, void(PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_S32, void(PropertyVectorHandle, Text, int32_t));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_U32, void(PropertyVectorHandle, Text, uint32_t));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_S64, void(PropertyVectorHandle, Text, int64_t));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_U64, void(PropertyVectorHandle, Text, uint64_t));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_F32, void(PropertyVectorHandle, Text, float));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_F64, void(PropertyVectorHandle, Text, double));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_Bool, void(PropertyVectorHandle, Text, Bool));
SCRUTEL_ENTRY_POINT(ScrutelC_PropertyVector_Add_String, void(PropertyVectorHandle, Text, Text));
SCRUTEL_ENTRY_POINT(ScrutelC_AddGlobalRecordEvent, void(Text category, Text name, PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_AddGlobalRecordState, void(Text category, Text name, PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_AddGlobalPersistentState,
                    PersistentStateHandle(Text category, Text name, PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_DestroyPersistentState, void(PersistentStateHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_UpdatePersistentState, void(PersistentStateHandle, PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_CreateTrackObjectHandle, TrackObjectHandle(uint64_t id, Text friendlyName));
SCRUTEL_ENTRY_POINT(ScrutelC_DestroyTrackObjectHandle, void(TrackObjectHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_AddObjectRecordEvent, void(Text, Text, TrackObjectHandle, PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_AddObjectRecordState, void(Text, Text, TrackObjectHandle, PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_AddObjectPersistentState,
                    PersistentStateHandle(Text, Text, TrackObjectHandle, PropertyVectorHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_SetSelectedObjectInstanceId, void(TrackObjectHandle));
SCRUTEL_ENTRY_POINT(ScrutelC_GetMinTime, TimeStamp());
SCRUTEL_ENTRY_POINT(ScrutelC_GetMaxTime, TimeStamp());
SCRUTEL_ENTRY_POINT(ScrutelC_GetCurrentRecordTimeStamp, TimeStamp());
SCRUTEL_ENTRY_POINT(ScrutelC_GetTimeInSecondsFromTimeStamp, Bool(TimeStamp, double* seconds));
SCRUTEL_ENTRY_POINT(ScrutelC_GetTimeStampFromTimeInSeconds, Bool(double seconds, TimeStamp*));
SCRUTEL_ENTRY_POINT(ScrutelC_GetNearestTimeStampFromTimeInSeconds, Bool(double seconds, TimeStamp*));
SCRUTEL_ENTRY_POINT(ScrutelC_SaveSessionToDisk, EFileSaveResult(Text path, TimeStamp start, TimeStamp end));
#undef SCRUTEL_ENTRY_POINT

}  // namespace API
}  // namespace Scrutel
