#pragma once
#include "base/results/ZanterResult.h"
#include "engine/event/Event.h"
#include "engine/type/Json.h"
#include "shared/online/OnlineData.h"

#include <optional>

namespace Zanter {

struct OnlineCacheOption {
  std::string m_Path;        // path of the record at the services
  int m_Timeout = -1;        // seconds until a stored record expires; 0 or less: never
  bool m_AllowPush = false;  // only shown in logs
  int m_RetryCount = 0;      // number of fetches that may fail
  float m_RetryDelay = 0;    // seconds between fetches
  /// Callbacks that fetch the record, write it back, delete it, and are notified when a new record has arrived. Each
  /// may be empty.
  Callback<void()> m_GetData, m_SetData, m_DeleteData, m_UpdateData;

  std::string ToString() const {
    return Format("Path({0}) Timeout({1}) Push({2}) RetryCount({3}) RetryDelay({4}) ", m_Path, m_Timeout, m_AllowPush,
                  m_RetryCount, m_RetryDelay);
  }
};

/// A record and its age. Replacing the record doesn't change its address, so pointers to it stay valid until Clean.
template <std::derived_from<OnlineData> T> class OnlineCache {
public:
  explicit OnlineCache(int expirationInSecond) : m_lifetime(float(expirationInSecond)) {}

  T* GetValue() { return m_Value ? &*m_Value : nullptr; }
  const T* GetValue() const { return m_Value ? &*m_Value : nullptr; }
  void SetValue(T record) {
    m_Value = std::move(record);
    m_Value->m_Initialized = true;
    m_Value->m_Expired = false;
    m_age = 0;
  }
  void Flush() {
    if (m_Value) m_Value->m_Expired = true;
  }
  void Clean() { m_Value.reset(); }

  /// Advances the age in seconds. Returns true each time that the lifetime has passed.
  bool Age(float deltaTime) {
    if (m_lifetime <= 0 || (m_age += deltaTime) < m_lifetime) return false;
    m_age = 0;
    return true;
  }

private:
  std::optional<T> m_Value = T();
  const float m_lifetime;
  float m_age = 0;
};

/// Keeps a local copy of one of the player's records that is stored elsewhere. It fetches the record, writes it back
/// when the owner requests it, and fetches it again after it has expired. The callbacks in the options do the actual
/// work. A fetch must lead to a call of OnDataReceived or SetRawData, which may happen within the callback. The owner
/// calls Update every frame.
template <std::derived_from<OnlineData> T> class OnlineCacheManager {
public:
  explicit OnlineCacheManager(OnlineCacheOption options)
      : m_Options(std::move(options)), m_RetryCount(m_Options.m_RetryCount), m_Value(m_Options.m_Timeout) {}
  OnlineCacheManager(const OnlineCacheManager&) = delete;
  virtual ~OnlineCacheManager() = default;

  /// Raised when the first record has been stored.
  Event<> onDataInitialized;
  Event<> onDataExpired;
  bool m_HasChanged = false;  // the owner has changed the record since it was last written
  bool m_Overidden = false;   // the owner requests that the next Update writes the record

  bool Initialized() const { return Read() && Read()->m_Initialized; }
  bool Expired() const { return Read() && Read()->m_Expired; }
  bool Requesting() const { return m_Requesting; }
  const OnlineCacheOption& Options() const { return m_Options; }

  void Init() { RequestData(); }
  void Teardown() { FlushCache(); }
  virtual void Update(float deltaTime) {
    if (m_Value.Age(deltaTime)) OnDataExpired();
    const bool waitsForFetch = Expired() && !m_Requesting && m_RetryCount > 0;
    if (waitsForFetch && m_RetryDelay <= 0) {
      Log("Requesting Data");
      RequestData();
    } else if (m_Overidden) {
      Log("Sending Data");
      SendData();
    } else if (waitsForFetch) {
      m_RetryDelay -= deltaTime;
    }
  }

  // The record

  /// Returns a default record until the first one is stored, and null after CleanCache.
  T* Read() { return m_Value.GetValue(); }
  const T* Read() const { return m_Value.GetValue(); }
  void Write(T record) {
    const bool isFirst = !Initialized();
    m_Value.SetValue(std::move(record));
    if (isFirst) onDataInitialized.Raise();
  }
  /// Marks the current record as up to date, without changing it.
  void SetEmptyData() { Write(Read() ? *Read() : T()); }
  // These do nothing while a fetch is in progress.
  void FlushCache() {
    if (!m_Requesting) m_Value.Flush();
  }
  void CleanCache() {
    if (!m_Requesting) m_Value.Clean();
  }

  // Transfer of the record

  void RequestData() {
    m_Requesting = true;
    m_Options.m_GetData();
  }
  void SendData() {
    if (Initialized()) m_Options.m_SetData();
    m_Overidden = m_HasChanged = false;
  }
  void DeleteData() {
    if (Initialized()) m_Options.m_DeleteData();
  }
  void UpdateData() { m_Options.m_UpdateData(); }

  // Results of the transfers

  virtual void OnDataReceived(const ZanterResult& result, const std::string& json) {
    Log("Response Begin");
    if (result.IsSuccess()) SetData(json);
    ClearFlags(result.IsSuccess());
    Log("Response End");
  }
  void OnDataSent(const ZanterResult&, const std::string&) const { Log(ClassName(*this) + " -> Cache -> OnDataSent"); }
  /// Stores the record as if a fetch had returned it, but without calling UpdateData.
  void SetRawData(T record) {
    Log("Response Begin");
    ClearFlags(true);
    Write(std::move(record));
    Log("Response End");
  }
  void SetData(const std::string& json) {
    T record;
    if (!Parse(json, record).empty()) return Log("SetData object from json conversion impossible");
    Write(std::move(record));
    UpdateData();
  }
  /// Records are only transferred completely, so a partial record just marks the current one as up to date.
  void SetPartialData(const std::string& /*json*/) { SetEmptyData(); }

  void ResetRetryCount() { m_RetryCount = m_Options.m_RetryCount; }
  void ResetRetryDelay() { m_RetryDelay = 0; }

  std::string ToString() const {
    return Format("Init({0}) Expired({1}) RetryCount({2}) RetryDelay({3}) ", Initialized(), Expired(), m_RetryCount,
                  m_RetryDelay);
  }
  std::string GetDetailedStatus() const { return Format("{0} {1}", *this, m_Options); }

protected:
  /// Reads a record from JSON, ignoring letter case and unknown names. Returns the errors, or an empty string on
  /// success.
  static std::string Parse(const std::string& json, T& record) {
    if (JsonDocument(json).Root().GetKind() != Json::Object) return "it is no JSON object";
    return ReadJson(json, record, LenientReading);
  }

  OnlineCacheOption m_Options;

private:
  void OnDataExpired() {
    FlushCache();
    onDataExpired.Raise();
  }
  void ClearFlags(bool success) {
    m_Requesting = false;
    if (success) {
      ResetRetryCount();
      ResetRetryDelay();
    } else if (m_RetryCount > 0) {
      --m_RetryCount;
      m_RetryDelay = m_Options.m_RetryDelay;
    }
  }
  void Log(std::string_view text) const {
    Logs::LogInfo(Logs::Cat::ONLINE, "{0} {1} Expired({2}) Requesting({3}) Retry({4}) Delay({5})", TypeName<T>(), text,
                  Expired(), m_Requesting, m_RetryCount, m_RetryDelay);
  }

  bool m_Requesting = false;
  int m_RetryCount;        // number of fetches that may still fail
  float m_RetryDelay = 0;  // seconds until the next fetch
  OnlineCache<T> m_Value;
};

}  // namespace Zanter
