#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/math/Colour.h"

#include <span>
#include <string>
#include <vector>

namespace Engine {
class Particles;
}

namespace Zanter {

/// Creates a laser effect at each of its spawn points. The lasers are off until SetLaserActive.
class ArenaEntranceLasers : public ZanterBehaviour {
public:
  /// Selects the lasers for an operation: all, those of components of one type, or those with the given names.
  enum class LaserType : int32_t { All, Lines, Beam, Specific = 10 };
  using Lasers = std::vector<Ref<Particles>>;
  using Names = std::span<const std::string>;

  /// Creates the lasers. Calling it again adds further ones.
  void Init();
  void SetLaserActive(LaserType type, Names names, bool active) { SetLaserActive(active, Select(type, names)); }
  static void SetLaserActive(bool active, const Lasers& lasers);
  /// Returns, for each name, the first laser whose name starts with it.
  Lasers FindLasersByNameFilter(Names names) const;
  void ClearLasers();
  /// Lets the existing particles fade out first.
  void ClearLasersDelayed(float delay);
  const std::vector<Ref<Node>>& SpawnPoints() const { return m_spawnPoints; }

  static void Describe(Schema<ArenaEntranceLasers>& schema);

protected:
  Lasers Select(LaserType type, Names names) const;

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override { ClearLasers(); }
  /// Called by content files, which can't pass lists.
  void SetAllActive(bool active) { SetLaserActive(LaserType::All, {}, active); }

  LaserType m_laserType = LaserType::Lines;
  std::vector<Ref<Node>> m_spawnPoints;
  Ref<Particles> m_laserPrefab;
  Lasers m_laserInstances;
};

class ArenaEntranceLasersTeamColor : public ArenaEntranceLasers {
public:
  /// Changes the lasers to the team's colour, as the local player sees it.
  void ChangeColor(LaserType type, Names names, uint8_t teamId);
  static void SetLaserColor(Colour colour, const Ref<Particles>& laser);
  static void SetLaserColor(Colour colour, const Lasers& lasers);

  static void Describe(Schema<ArenaEntranceLasersTeamColor>& schema);

private:
  /// Called by content files, which can't pass lists.
  void ChangeColorOfAll(uint8_t teamId) { ChangeColor(LaserType::All, {}, teamId); }
};

}  // namespace Zanter
