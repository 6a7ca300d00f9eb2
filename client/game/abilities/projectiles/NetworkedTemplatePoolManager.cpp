/*
 * Keeps one pool of ready-made visuals for each pool id and lends them out by handle.
 * InitializePools must run first: it creates the container node and gives each pool the functions
 * that make and reset its instances. Requests, fetches and returns then go through Find, which
 * turns an id into a pool or logs why there is none. After DestroyPools such calls still work, but
 * have no effect beyond a warning.
 */
#include "client/game/abilities/projectiles/NetworkedTemplatePoolManager.h"

#include "base/logging/Logs.h"
#include "client/game/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "engine/render/Model.h"
#include "engine/type/Names.h"
#include "engine/world/World.h"

namespace Zanter {

/// The type of component that a pool returns for its instances.
struct NetworkedTemplatePoolManager::Kind {
  std::string_view m_name;
  // Gives null if the node has no such component.
  Ref<Component> (*m_find)(const Node&);
  // Names the component type in the error message of Make.
  const std::string& (*m_component)();

  // Fixes T inside two plain function pointers, so that one table can hold pools with different
  // component types.
  template <class T> static constexpr Kind Of(std::string_view name) {
    return {name, [](const Node& node) { return Ref<Component>(node.Find<T>().Get()); }, &TypeName<T>};
  }
};
using Visual = BaseProjectileAudioVisualComponent;
// The pool id is the index into this table, so the entries must stay in the order of the ids. The
// assertion in InitializePools checks only their number, not their order. The first pool lends out
// a Model, the others a BaseProjectileAudioVisualComponent.
const NetworkedTemplatePoolManager::Kind NetworkedTemplatePoolManager::s_kinds[] = {
    Kind::Of<Model>("Arrow Visual"),
    Kind::Of<Visual>("Archer Trap Visual"),
    Kind::Of<Visual>("Heavy Arrow Explosion Visual"),
    Kind::Of<Visual>("Sword Throw Visual"),
    Kind::Of<Visual>("Rock Wall Visual"),
    Kind::Of<Visual>("Acid Puddle Visual"),
    Kind::Of<Visual>("Fire Pull Visual"),
    Kind::Of<Visual>("Flask Visual"),
    Kind::Of<Visual>("Flask Explosion Visual"),
    Kind::Of<Visual>("Warp Visual"),
    Kind::Of<Visual>("Healing Circle Visual"),
    Kind::Of<Visual>("Hitscan Visual"),
    Kind::Of<Visual>("World Hitscan Impact Visual"),
    Kind::Of<Visual>("Trap Arrow Visual"),
    Kind::Of<Visual>("Explosive Arrow Visual"),
    Kind::Of<Visual>("Player Hitscan Impact Visual"),
    Kind::Of<Visual>("Flask Charge 1 Visual"),
    Kind::Of<Visual>("Flask Charge 2 Visual"),
    Kind::Of<Visual>("Flask Explosion Charge 1 Visual"),
    Kind::Of<Visual>("Flask Explosion Charge 2 Visual"),
    Kind::Of<Visual>("Healing Flask Visual"),
};

void NetworkedTemplatePoolManager::InitializePools(World& world, const RuntimeNetworkedTemplatePoolSettings& settings) {
  static_assert(std::size(s_kinds) == RuntimeNetworkedTemplatePoolSettings::PoolCount);
  // The container and the settings must be set before a pool is built, because Make reads both.
  m_ProjectileContainer = world.Create("Projectile Container");
  m_RuntimePoolSettings = settings;
  for (size_t i = 0; i < m_pools.size(); ++i) {
    const PoolSize size = settings.m_RuntimePoolDefinitions[i].m_PoolSize;
    // The pool stays null, and Find reports it as missing.
    if (size.InitialSize() == 0) continue;
    // The closure carries the pool's id to Make; the int argument isn't used.
    const auto make = Bind(this, [this, id = NetworkedTemplatePoolID(i)](int) { return Make(id); });
    // Also brings back a visual that its borrower has attached to another node.
    const auto reset = Bind(this, [this](Component& instance) {
      instance.GetNode().SetActive(false);
      instance.GetNode().SetParent(*m_ProjectileContainer);
    });
    m_pools[i] =
        std::make_unique<Pool>(size.InitialSize(), make, reset, size.ReallocAmount(), std::string(s_kinds[i].m_name));
  }
}

void NetworkedTemplatePoolManager::DestroyPools() { m_pools = {}; }

// Makes one inactive instance of the pool's template and returns the component that the pool lends
// out. Returns null and logs an error if the template is missing or lacks that component.
Ref<Component> NetworkedTemplatePoolManager::Make(NetworkedTemplatePoolID id) {
  const Ref<Node> original = m_RuntimePoolSettings.m_RuntimePoolDefinitions[size_t(id)].m_ClientTemplate;
  const Kind& kind = s_kinds[size_t(id)];
  if (!original) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "There is no template for the {0} pool.", kind.m_name);
    return {};
  }
  const Ref<Node> instance =
      m_ProjectileContainer->GetWorld()->Instantiate(original, {.m_parent = m_ProjectileContainer});
  instance->SetActive(false);
  const Ref<Component> component = kind.m_find(*instance);
  if (!component) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "The template {0} of the {1} pool has no {2}.", original->Name(), kind.m_name,
                   kind.m_component());
  }
  return component;
}

NetworkedTemplatePoolManager::Pool* NetworkedTemplatePoolManager::Find(NetworkedTemplatePoolID id,
                                                                       std::string_view action) {
  // The cast turns a negative id into a huge number, so one comparison covers both ends. With the
  // 21 pools of the table, the ids 0 to 20 pass.
  if (size_t(id) >= m_pools.size()) {
    Logs::LogError(Logs::Cat::NETWORKOBJECTS, "Networked template to be {0} with the pool id {1}, which is not valid.",
                   action, int(id));
    return nullptr;
  }
  Pool* pool = m_pools[size_t(id)].get();
  if (!pool) {
    Logs::LogWarning(Logs::Cat::GAMEPLAY,
                     "There is no {0} pool, so nothing can be {1}. This is normal after a match, because projectiles "
                     "can still hit something when their pools have been destroyed.",
                     s_kinds[size_t(id)].m_name, action);
  }
  return pool;
}

NetworkedTemplatePoolManager::Handle NetworkedTemplatePoolManager::Request(NetworkedTemplatePoolID id,
                                                                           Ref<Component>& component) {
  Pool* pool = Find(id, "requested");
  // `component` isn't touched here, so the callers pass in a reference that is still null.
  if (!pool) return {};
  Component* element = nullptr;
  const int index = pool->CreateElement(element);
  component = element;
  return Handle(id, index);
}

Component* NetworkedTemplatePoolManager::Get(Handle handle, bool logFailure) {
  Pool* pool = Find(handle.PoolID(), "fetched");
  // `logFailure` only concerns the entry within the pool. Find logs a missing pool in either case.
  return pool ? pool->GetElement(handle.PoolEntryIndex(), logFailure) : nullptr;
}

void NetworkedTemplatePoolManager::ReturnToPool(Handle handle) {
  if (Pool* pool = Find(handle.PoolID(), "returned")) pool->ReturnToPool(handle.PoolEntryIndex());
}

NetworkedTemplatePoolManager::Handle NetworkedTemplatePoolManager::RequestVisual(NetworkedTemplatePoolID pool,
                                                                                 Ref<Node>& visual) {
  Ref<Component> component;
  const Handle handle = Request(pool, component);
  // Abilities work with nodes, so the component is exchanged for the node it sits on.
  visual = component ? &component->GetNode() : nullptr;
  return handle;
}

void NetworkedTemplatePoolManager::PlayVisual(Handle visual, ProjectileEventType event, PawnProto& owner) {
  // An element of another type, such as the Model of the first pool, becomes null in the cast, and
  // nothing is played.
  if (const Ref<Visual> component = TryGetNetworkedTemplate<Visual>(visual)) component->Play(event, &owner);
}

}  // namespace Zanter
