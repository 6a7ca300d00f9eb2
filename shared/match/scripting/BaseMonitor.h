#pragma once
#include "base/logging/Logs.h"
#include "engine/content/Asset.h"
#include "shared/abilities/system/AbilityEventMap.h"
#include "shared/match/scripting/IScriptHost.h"
#include "shared/match/scripting/PawnSelector.h"

#include <optional>

namespace Zanter {

/// A condition in the script of a game mode, which observes one aspect of the match. Unlike other assets it has state,
/// which is shared by all tasks that refer to it.
class BaseMonitor : public Asset {
public:
  /// Finds the observed objects. If that fails it logs the reason, and IsConditionTrue returns false from then on.
  virtual void InitializeAndValidate() = 0;
  virtual bool IsConditionTrue() = 0;
  virtual void Reset() {}

  /// Called by a host that uses its own copy of the monitor. The host must outlive the copy.
  void SetHost(IScriptHost& host) { m_host = &host; }

protected:
  /// Null outside a match.
  IScriptHost* Host() const { return m_host ? m_host : IScriptHost::OfRunningMatch(); }
  PawnProto* RetrievePawn(const PawnSelector& selector) const {
    return Host() ? selector.RetrievePawn(Host()->World()) : nullptr;
  }

  /// Logs an error; {0} in the format is the monitor's name. Always returns false.
  template <class... A> bool Fail(std::string_view format, const A&... arguments) const {
    Logs::LogError(Logs::Cat::GAMEPLAY, format, Name(), arguments...);
    return false;
  }
  /// Returns whether a match exists. If not, logs an error that starts with `kind`.
  bool HasMatch(std::string_view kind) const {
    return Host() || Fail("{1} {0} - The GameManager is not active yet, monitoring won't work.", kind);
  }

private:
  IScriptHost* m_host = nullptr;
};

/// Connects a monitor's callback to one ability of one pawn. It remembers that pawn and ability, so that it can
/// unregister even if the monitor has selected another pawn since.
class AbilityStatusSubscription {
public:
  /// Removes a previous registration for another pawn or ability first.
  void Register(IScriptHost* host, PawnProto& pawn, const BaseAbilityData& ability,
                const AbilityEventMap::StatusCallback& callback);
  /// Does nothing if the pawn no longer exists.
  void Unregister(IScriptHost* host);

private:
  PawnHandle m_pawn;
  const BaseAbilityData* m_ability = nullptr;
  AbilityEventMap::StatusCallback m_callback;
};

}  // namespace Zanter
