#include "shared/abilities/system/AbilityPools.h"

#include "base/logging/Logs.h"
#include "base/pools/IndexedObjectPool.h"
#include "shared/abilities/data/AbilityPoolSettings.h"
#include "shared/abilities/kinds/GeneralAbilities.h"
#include "shared/abilities/kinds/MovementAbilities.h"
#include "shared/abilities/kinds/RangedAttackAbility.h"
#include "shared/abilities/kinds/ReactionAbilities.h"
#include "shared/abilities/kinds/SimpleAttackAbility.h"
#include "shared/abilities/system/AbilityParameters.h"

namespace Zanter {

/// The two object pools for one kind of ability. The functions return the index in the pool, or -1 if no object is
/// available.
class IAbilityPoolHolder {
public:
  virtual ~IAbilityPoolHolder() = default;
  virtual int32_t RequestAbility(BaseAbility*& ability) = 0;
  virtual BaseAbility* GetAbility(int32_t index, bool warn) = 0;
  virtual void ReturnAbilityToPool(int32_t index) = 0;
  virtual int32_t RequestAbilityState(BaseAbilityStateMessageData*& state) = 0;
  virtual void ReturnAbilityStateToPool(int32_t index) = 0;
};

namespace {

template <class TAbility> class AbilityPoolHolder final : public IAbilityPoolHolder {
public:
  /// If an initial size is 0, that pool isn't created.
  AbilityPoolHolder(PoolSize abilities, PoolSize states)
      : m_AbilityPool(MakePool<TAbility>(abilities, &BaseAbility::ResetAbility, Name())),
        m_StatePool(
            MakePool<TAbilityState>(states, &BaseAbilityStateMessageData::ResetState, Format("{0} State", Name()))) {}

  int32_t RequestAbility(BaseAbility*& ability) override { return Take(m_AbilityPool.get(), ability); }
  BaseAbility* GetAbility(int32_t index, bool warn) override {
    return m_AbilityPool ? m_AbilityPool->GetElement(index, warn) : nullptr;
  }
  void ReturnAbilityToPool(int32_t index) override {
    if (m_AbilityPool) m_AbilityPool->ReturnToPool(index);
  }
  int32_t RequestAbilityState(BaseAbilityStateMessageData*& state) override { return Take(m_StatePool.get(), state); }
  void ReturnAbilityStateToPool(int32_t index) override {
    if (m_StatePool) m_StatePool->ReturnToPool(index);
  }

private:
  using TAbilityState = typename TAbility::StateRecord;

  static std::string Name() { return TypeName<TAbility>(); }

  template <class T, class Reset>
  static std::unique_ptr<IndexedObjectPool<T>> MakePool(PoolSize size, Reset reset, std::string name) {
    if (size.InitialSize() == 0) return nullptr;
    const auto create = [](int) { return std::make_unique<T>(); };
    return std::make_unique<IndexedObjectPool<T>>(size.InitialSize(), create, reset, size.ReallocAmount(), name);
  }

  template <class T, class Base> static int32_t Take(IndexedObjectPool<T>* pool, Base*& taken) {
    if (!pool) {
      Logs::LogError(Logs::Cat::ABILITIES, "There is no pool for a {0}: no pool settings give it a size.",
                     TypeName<T>());
      return -1;
    }
    T* element = nullptr;
    const int32_t index = pool->CreateElement(element);
    taken = element;
    return index;
  }

  std::unique_ptr<IndexedObjectPool<TAbility>> m_AbilityPool;
  std::unique_ptr<IndexedObjectPool<TAbilityState>> m_StatePool;
};

/// The types must be in the order of AbilityPoolID.
template <class... TAbility>
auto MakeHolders(const RuntimeAbilityPoolSettings& sizes, const AbilityStatePoolSettings& stateSizes) {
  static_assert(sizeof...(TAbility) == AbilityPoolCount);
  std::vector<std::unique_ptr<IAbilityPoolHolder>> holders;
  const auto add = [&]<class T>(std::type_identity<T>) {
    const auto id = AbilityPoolID(holders.size());
    holders.push_back(std::make_unique<AbilityPoolHolder<T>>(sizes.GetRuntimePoolSizeForType(id), stateSizes[id]));
  };
  (add(std::type_identity<TAbility>()), ...);
  return holders;
}

AbilityHandle HandleOf(AbilityPoolID id, int32_t index) {
  return index < 0 ? AbilityHandle() : AbilityHandle(id, index);
}

constexpr std::string_view BadReturn = "Trying to return an Ability of PoolID {0} - but it is not a valid ability id.";

}  // namespace

// Abilities and their states

AbilityPoolManager::AbilityPoolManager() = default;
AbilityPoolManager::~AbilityPoolManager() = default;

void AbilityPoolManager::InitializePools(const AbilityStatePoolSettings* stateSizes,
                                         std::span<const PawnSettings* const> pawns) {
  if (!stateSizes) {
    return Logs::LogError(Logs::Cat::GAMEPLAY,
                          "AbilityPoolManager - No AbilityStatePoolSettings was specified in the GlobalConfigAsset - "
                          "please specify one.");
  }
  m_AbilityPoolHolders =
      MakeHolders<SimpleAttackAbility, ToggleAbility, HitReactionAbility, BasicAbility, SprintAbility,
                  RangedAttackAbility, ResourceAbility, TeleportAbility, DeathAbility>(
          RuntimeAbilityPoolSettings(pawns), *stateSizes);
}

void AbilityPoolManager::DestroyPools() { m_AbilityPoolHolders.clear(); }

IAbilityPoolHolder* AbilityPoolManager::FindHolder(AbilityPoolID id, std::string_view error) const {
  if (uint32_t(id) < m_AbilityPoolHolders.size()) return m_AbilityPoolHolders[size_t(id)].get();
  Logs::LogError(Logs::Cat::ABILITIES, error, uint32_t(id));
  return nullptr;
}

AbilityHandle AbilityPoolManager::RequestAbility(AbilityPoolID id, BaseAbility*& ability) {
  ability = nullptr;
  auto* holder = FindHolder(id, "Trying to request an Ability of PoolID {0} - but it is not a valid ability id.");
  return HandleOf(id, holder ? holder->RequestAbility(ability) : -1);
}

BaseAbility* AbilityPoolManager::GetAbility(AbilityHandle handle, bool warn) const {
  auto* holder =
      FindHolder(handle.PoolID(), "Trying to fetch an Ability of PoolID {0} - but it is not a valid ability id.");
  return holder ? holder->GetAbility(handle.PoolEntryIndex(), warn) : nullptr;
}

void AbilityPoolManager::ReturnAbilityToPool(AbilityHandle handle) {
  if (auto* holder = FindHolder(handle.PoolID(), BadReturn)) holder->ReturnAbilityToPool(handle.PoolEntryIndex());
}

AbilityHandle AbilityPoolManager::RequestAbilityState(AbilityPoolID id, BaseAbilityStateMessageData*& state) {
  state = nullptr;
  auto* holder = FindHolder(id, "Trying to request an Ability State of PoolID {0} - but it is not a valid ability id.");
  return HandleOf(id, holder ? holder->RequestAbilityState(state) : -1);
}

void AbilityPoolManager::ReturnAbilityStateToPool(AbilityHandle handle) {
  if (auto* holder = FindHolder(handle.PoolID(), BadReturn)) holder->ReturnAbilityStateToPool(handle.PoolEntryIndex());
}

// Parameters

AbilityParametersPoolManager::AbilityParametersPoolManager() = default;
AbilityParametersPoolManager::~AbilityParametersPoolManager() = default;

void AbilityParametersPoolManager::InitializePools(std::span<const PawnSettings* const> pawns) {
  const RuntimeAbilityPoolSettings sizes(pawns);
  const PoolSize reactions = sizes.GetRuntimePoolSizeForType(AbilityPoolID::HitReaction);
  const PoolSize swings = sizes.GetRuntimePoolSizeForType(AbilityPoolID::SimpleAttack);
  const PoolSize basics = sizes.GetRuntimePoolSizeForType(AbilityPoolID::Basic);
  m_HitReactionAbilityParametersPool = std::make_unique<IndexedObjectPool<HitReactionAbilityParameters>>(
      reactions.InitialSize(), &HitReactionAbilityParameters::Create, &HitReactionAbilityParameters::ResetParameters,
      reactions.ReallocAmount(), "Hit Reaction Ability Parameters");
  m_AbilityParametersPool = std::make_unique<IndexedObjectPool<AbilityParameters>>(
      swings.InitialSize() + basics.InitialSize(), &AbilityParameters::Create, &AbilityParameters::ResetParameters,
      basics.ReallocAmount(), "Ability Parameters");
}

void AbilityParametersPoolManager::DestroyPools() {
  m_HitReactionAbilityParametersPool.reset();
  m_AbilityParametersPool.reset();
}

template <class Use> void AbilityParametersPoolManager::WithPoolOf(AbilityPoolID id, Use use) const {
  if (!m_AbilityParametersPool) return;
  if (id == AbilityPoolID::HitReaction) use(*m_HitReactionAbilityParametersPool);
  if (id == AbilityPoolID::SimpleAttack || id == AbilityPoolID::Basic) use(*m_AbilityParametersPool);
}

AbilityHandle AbilityParametersPoolManager::RequestAbilityParameters(AbilityPoolID id, AbilityParameters*& parameters) {
  parameters = nullptr;
  int32_t index = -1;
  WithPoolOf(id, [&]<class T>(IndexedObjectPool<T>& pool) {
    T* element = nullptr;
    index = pool.CreateElement(element);
    parameters = element;
  });
  return HandleOf(id, index);
}

AbilityParameters* AbilityParametersPoolManager::GetAbilityParameters(AbilityHandle handle) const {
  AbilityParameters* parameters = nullptr;
  WithPoolOf(handle.PoolID(), [&](auto& pool) { parameters = pool.GetElement(handle.PoolEntryIndex()); });
  return parameters;
}

void AbilityParametersPoolManager::ReturnToPool(AbilityHandle handle) {
  WithPoolOf(handle.PoolID(), [&](auto& pool) { pool.ReturnToPool(handle.PoolEntryIndex()); });
}

}  // namespace Zanter
