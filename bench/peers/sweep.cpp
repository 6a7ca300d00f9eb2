// Moves a capsule through the world of arena.h with Bullet. The argument is 0 for axis-aligned boxes and 1 for rotated
// ones.
#include <BulletCollision/CollisionDispatch/btGhostObject.h>
#include <BulletDynamics/Character/btKinematicCharacterController.h>
#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>
#include <deque>
#include "arena.h"

namespace {

struct World {
  btDefaultCollisionConfiguration config;
  btCollisionDispatcher dispatcher{&config};
  btDbvtBroadphase broadphase;
  btCollisionWorld world{&dispatcher, &broadphase, &config};
  btGhostPairCallback pairs;
  std::deque<btBoxShape> shapes;
  std::deque<btCollisionObject> bodies;

  explicit World(bool turned) {
    broadphase.getOverlappingPairCache()->setInternalGhostPairCallback(&pairs);
    for (const Box& b : arena(turned)) {
      shapes.emplace_back(btVector3(b.hx, b.hy, b.hz));
      auto& body = bodies.emplace_back();
      body.setCollisionShape(&shapes.back());
      body.setCollisionFlags(btCollisionObject::CF_STATIC_OBJECT);
      body.setWorldTransform(btTransform(btQuaternion(btVector3(0, 1, 0), b.yaw), btVector3(b.x, b.y, b.z)));
      world.addCollisionObject(&body, btBroadphaseProxy::StaticFilter,
                               btBroadphaseProxy::AllFilter ^ btBroadphaseProxy::StaticFilter);
    }
    broadphase.optimize();
  }
  ~World() {
    for (auto& b : bodies) world.removeCollisionObject(&b);
  }
};

// One sweep until the first hit, which is the minimum cost of a move.
void Bullet_Sweep(benchmark::State& state) {
  World w(state.range(0) != 0);
  btCapsuleShape capsule(capsuleRadius, capsuleHeight - 2 * capsuleRadius);
  const btVector3 start(0, 0.95f, 0);
  btVector3 at = start;
  Walk walk;
  int64_t hits = 0, lap = 0;
  for (auto _ : state) {
    float dx, dz;
    if (walk.step(dx, dz)) at = start, lap = 0;
    const btVector3 delta(dx, 0, dz);
    const btTransform from(btQuaternion::getIdentity(), at), to(btQuaternion::getIdentity(), at + delta);
    btCollisionWorld::ClosestConvexResultCallback hit(at, at + delta);
    w.world.convexSweepTest(&capsule, from, to, hit);
    hits += hit.hasHit();
    // After a hit, the capsule continues at another position, so that free and blocked sweeps stay mixed.
    if (hit.hasHit())
      ++lap, at.setValue(float(lap * 37 % 76) - 38, 0.95f, float(lap * 61 % 76) - 38);
    else
      at += delta;
  }
  state.counters["hit"] = double(hits) / double(state.iterations());
}
BENCHMARK(Bullet_Sweep)->Arg(0)->Arg(1);

// One tick of the whole character: step up, slide, step down, and resolve penetrations.
void Bullet_CharacterTick(benchmark::State& state) {
  World w(state.range(0) != 0);
  btCapsuleShape capsule(capsuleRadius, capsuleHeight - 2 * capsuleRadius);
  btPairCachingGhostObject ghost;
  ghost.setCollisionShape(&capsule);
  ghost.setCollisionFlags(btCollisionObject::CF_CHARACTER_OBJECT);
  w.world.addCollisionObject(&ghost, btBroadphaseProxy::CharacterFilter, btBroadphaseProxy::StaticFilter);
  btKinematicCharacterController character(&ghost, &capsule, 0.35f, btVector3(0, 1, 0));
  const btTransform start(btQuaternion::getIdentity(), btVector3(0, 0.95f, 0));
  ghost.setWorldTransform(start);  // set after creating the controller, which rotates it
  Walk walk;
  double metres = 0;
  for (auto _ : state) {
    float dx, dz;
    if (walk.step(dx, dz)) character.reset(&w.world), ghost.setWorldTransform(start);
    character.setWalkDirection({dx, 0, dz});
    const btVector3 before = ghost.getWorldTransform().getOrigin();
    character.updateAction(&w.world, 1.0f / 60);
    metres += (ghost.getWorldTransform().getOrigin() - before).length();
  }
  state.counters["m_per_tick"] = metres / double(state.iterations());
  state.counters["y"] = ghost.getWorldTransform().getOrigin().y();
  w.world.removeCollisionObject(&ghost);
}
BENCHMARK(Bullet_CharacterTick)->Arg(0)->Arg(1);

}  // namespace
