#pragma once
#include "engine/content/Asset.h"
#include "shared/pawn/movement/CommonFactorParams.h"

namespace Zanter {

/// Forces that are applied to a body together. The bundle must outlive their registration.
class ForceBundle : public Asset {
public:
  virtual void Register(Body& body) const = 0;
  virtual void UnRegister(const Body& body) const = 0;
  virtual void DebugPanelUpdate(const Body& body) const = 0;
};

class PlayerForceBundle : public ForceBundle {
public:
  std::vector<WindFactorParams> m_WindParams;
  std::vector<GravityFactorParams> m_GravityParams;
  std::vector<JumpFactorParams> m_JumpParams;
  std::vector<BoostFactorParams> m_BoostParams;

  // These register the forces with the running match.
  void Register(Body& body) const override;
  void UnRegister(const Body& body) const override;
  void DebugPanelUpdate(const Body& body) const override;

  /// All parameters of the four lists, one list after the other.
  std::vector<const CommonFactorParams*> Params() const;
  /// Returns null if the bundle has no such force.
  const CommonFactorParams* GetParamsByEnumID(ForceIDs id) const;
  template <class T> void GetParamsOfType(std::vector<const T*>& found) const {
    for (const CommonFactorParams* params : Params()) {
      if (typeid(*params) == typeid(T)) found.push_back(static_cast<const T*>(params));
    }
  }

  static void Describe(Schema<PlayerForceBundle>& schema);
};

}  // namespace Zanter
