#pragma once
#include "engine/content/Content.h"
#include "shared/abilities/data/AbilityKindsData.h"
#include "shared/abilities/data/AbilityPoolSettings.h"
#include "shared/abilities/data/AttackAbilityData.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/abilities/system/IAbilityAuthority.h"
#include "tests/shared/pawn/SimulationFixture.h"

/// One skater with abilities in one of three roles. It has either 100 health, stamina and mana and the abilities that
/// the test creates, or is a character of the game.
class AbilityFixture : public SimulationFixture, private Zanter::IAbilityAuthority {
public:
  enum class Role { Server, Predicted, Remote };

  explicit AbilityFixture(Role role) {
    m_attributes.m_Health = m_attributes.m_Stamina = m_attributes.m_Mana = {100, 0, 100};
    m_settings.m_AttributeDefinitions = &m_attributes;
    m_settings.m_UseStaminaResource = m_settings.m_UseManaResource = true;
    m_settings.m_AbilityPoolSettings = &m_poolSizes;
    for (size_t kind = 0; kind < Zanter::AbilityPoolCount; ++kind) {
      m_poolSizes.m_AbilityPoolDefinitions.push_back({Zanter::AbilityPoolID(kind), {12, 1}});
    }
    auto& s = m_stateSizes;
    s.m_SimpleAttack = s.m_Toggle = s.m_HitReaction = s.m_Basic = s.m_Sprint = s.m_RangedAttack = s.m_Resource =
        s.m_Teleport = s.m_Death = {4, 1};
    Spawn(role, m_stateSizes);
  }
  AbilityFixture(Role role, const Zanter::PawnUtils& tables, Zanter::WeaponClass character) {
    m_tables = tables;
    m_descriptor.m_PawnSettings = tables.ResolveWeaponClass(character)->m_PawnSettings;
    Spawn(role, *tables.m_GlobalConfigs->m_AbilityStatePoolSettings);
  }

  // Making data

  /// Creates an ability with the next free id, and adds it to the table.
  template <class T> T& MakeAbility() {
    T& data = Keep<T>();
    data.OnAfterDeserialize();
    m_listed.push_back(&data);
    m_tables.m_Abilities = Zanter::AssetIds(m_listed);
    return data;
  }
  /// Creates an ability that lasts for this many ticks and adds these tags to the skater.
  template <class T = Zanter::BasicAbilityData> T& MakeAbility(int ticks, Zanter::AbilityTags tags = {}) {
    T& data = MakeAbility<T>();
    data.m_PhaseDataContainer.m_Duration = Ticks(ticks);
    data.m_PhaseDataContainer.m_PhaseTags.emplace_back().m_Tags = tags;
    return data;
  }
  Zanter::GameplayEffectData& MakeEffect(Zanter::GameplayAttributeType attribute, float value) {
    auto& effect = Keep<Zanter::GameplayEffectData>();
    effect.m_AttributeType = attribute;
    effect.m_Value = value;
    return effect;
  }
  /// Returns a duration in seconds that ends after exactly this many ticks, regardless of rounding errors.
  static float Ticks(int count) { return count ? (float(count) - 0.5f) / 60 : 0; }

  // Playing

  void Push(Zanter::AbilityRequestType type, const Zanter::BaseAbilityData& data) {
    m_requests.push_back({m_time.m_tick, type, &data});
    System().PushAbilityRequest(Zanter::ClientAbilityStatus::ClientPending, type, &data);
  }
  void Start(const Zanter::BaseAbilityData& data) { Push(Zanter::AbilityRequestType::Start, data); }
  void Input(const Zanter::BaseAbilityData& data) { Push(Zanter::AbilityRequestType::Input, data); }
  /// Plays ticks again with the same requests as before, as they result from the same commands.
  void PlayAgain(int32_t first, int32_t end) {
    for (m_time.m_tick = first; m_time.m_tick < end; Tick()) {
      for (const Request& request : m_requests) {
        if (request.m_tick != m_time.m_tick) continue;
        System().PushAbilityRequest(Zanter::ClientAbilityStatus::ClientPending, request.m_type, request.m_data);
      }
    }
  }
  /// Runs ticks, including the launch table if the character has one.
  void Tick(int count = 1) {
    for (; count > 0; --count) {
      if (const auto& table = m_pawn->Settings().m_AbilityLaunchTable; table && m_role != Role::Remote) {
        System().LaunchAbilities(*table, m_pawn->m_ControlInput);
      }
      Run(*m_pawn, 1);
    }
  }
  /// Returns the state after the last tick, as a server sends it.
  Zanter::ProtoStateLocalMessageData Record() const {
    Zanter::ProtoStateLocalMessageData state;
    m_pawn->FillPredictedProtoState(state);
    state.m_LastCommandTickUsedByServer = m_time.m_tick - 1;
    return state;
  }

  Zanter::AbilitySystemHandler& System() const { return m_pawn->AbilitySystem(); }
  bool Runs(const Zanter::BaseAbilityData& data) const { return System().IsAbilityCurrentlyActive(&data); }
  template <class T> T& Running(const Zanter::BaseAbilityData& data) const {
    return dynamic_cast<T&>(*System().FindActiveAbility(&data));
  }
  float Stamina() const { return System().Attributes().m_Stamina.Value(); }

  double EngineTime() const override { return m_time.m_tick / 60.0; }
  Zanter::FriendlyFire FriendlyFireRules() const override { return m_friendlyFire; }
  Zanter::IAbilityAuthority* Authority() override { return this; }
  const Engine::NavigationMesh* Navigation() const override { return m_navigation; }

  Zanter::FriendlyFire m_friendlyFire;
  const Engine::NavigationMesh* m_navigation = nullptr;
  int m_swingTicks = 0, m_shots = 0;
  std::optional<Engine::Vec3> m_teleport;

private:
  struct Request {
    int32_t m_tick;
    Zanter::AbilityRequestType m_type;
    const Zanter::BaseAbilityData* m_data;
  };

  template <class T> T& Keep() { return static_cast<T&>(*m_assets.emplace_back(std::make_unique<T>())); }

  void Spawn(Role role, const Zanter::AbilityStatePoolSettings& stateSizes) {
    const Zanter::PawnSettings* const pawns[] = {m_descriptor.m_PawnSettings.Get()};
    m_abilities.InitializePools(&stateSizes, pawns);
    m_abilityParameters.InitializePools(pawns);
    m_role = role;
    m_pawn = MakePawn();
    m_pawn->m_ControlInput.m_CameraForward = Engine::Vec3::Forward;
    m_pawn->m_ControlInput.m_CameraUp = Engine::Vec3::Up;
    if (role == Role::Predicted) m_pawn->GiveControl(true);
    if (role != Role::Server) return;
    System().EnableAuthority();
    for (const auto& ability : m_pawn->Settings().m_OnStartAbilityData) System().StartAbility(ability.Get());
  }

  void Swing(Zanter::SimpleAttackAbility&, const Zanter::CollisionPhaseData&) override { ++m_swingTicks; }
  void Shoot(Zanter::RangedAttackAbility&) override { ++m_shots; }
  void Teleport(Zanter::TeleportAbility&, Engine::Vec3 destination) override { m_teleport = destination; }

  Role m_role = Role::Server;
  std::vector<Request> m_requests;
  Zanter::GameplayAttributeDefinitions m_attributes;
  Zanter::AbilityPoolSettings m_poolSizes;
  Zanter::AbilityStatePoolSettings m_stateSizes;
  std::vector<std::unique_ptr<Engine::Asset>> m_assets;
  std::vector<Engine::Ref<Zanter::BaseAbilityData>> m_listed;

public:
  std::unique_ptr<Zanter::PawnProto> m_pawn;  // declared last, because it must be destroyed before its data
};

/// The tables of the game's own content.
inline Zanter::PawnUtils GameTables(Engine::Content& content) {
  return {content, content.Load<Zanter::GlobalConfigsAsset>("Global/GlobalConfigs")};
}
