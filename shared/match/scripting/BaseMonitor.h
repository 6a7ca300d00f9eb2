#pragma once
#include "base/logging/Logs.h"
#include "engine/content/Asset.h"
#include "shared/abilities/system/AbilityEventMap.h"
#include "shared/match/scripting/IScriptHost.h"
#include "shared/match/scripting/PawnSelector.h"

#include <optional>

namespace Zanter {

/// A condition of a game mode's script: it watches one thing in the match. Unlike other assets it has state, which all
/// tasks share that name it.
class BaseMonitor : public Asset {
public:
  /// Finds what it watches. One that can't logs why, and answers false from then on.
  virtual void InitializeAndValidate() = 0;
  virtual bool IsConditionTrue() = 0;
  virtual void Reset() {}

  /// For a host's own copy. The host outlives it.
  void SetHost(IScriptHost& host) { m_host = &host; }

protected:
  /// None outside a match.
  IScriptHost* Host() const { return m_host ? m_host : IScriptHost::OfRunningMatch(); }
  PawnProto* RetrievePawn(const PawnSelector& selector) const {
    return Host() ? selector.RetrievePawn(Host()->World()) : nullptr;
  }

  /// Logs an error, whose {0} is the monitor's name. Always false.
  template <class... A> bool Fail(std::string_view format, const A&... arguments) const {
    Logs::LogError(Logs::Cat::GAMEPLAY, format, Name(), arguments...);
    return false;
  }
  /// Whether there is a match. If not, an error that begins with `kind`.
  bool HasMatch(std::string_view kind) const {
    return Host() || Fail("{1} {0} - The GameManager is not active yet, monitoring won't work.", kind);
  }

private:
  IScriptHost* m_host = nullptr;
};

/// A monitor's callback on one ability of one pawn. It knows where it is registered, whatever its monitor finds later.
class AbilityStatusSubscription {
public:
  /// Moves there, if it is somewhere else.
  void Register(IScriptHost* host, PawnProto& pawn, const BaseAbilityData& ability,
                const AbilityEventMap::StatusCallback& callback);
  /// Nothing happens when that pawn is gone.
  void Unregister(IScriptHost* host);

private:
  PawnHandle m_pawn;
  const BaseAbilityData* m_ability = nullptr;
  AbilityEventMap::StatusCallback m_callback;
};

}  // namespace Zanter
