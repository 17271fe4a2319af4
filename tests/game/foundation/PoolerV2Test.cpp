/*
 * Tests the older pool, which hands an object out again once EndPool has been called on it, and
 * flushes all its objects when they are destroyed.
 */
#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "game/foundation/deprecated/PoolerV2.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

struct Bird : Poolable {
  // Shared by all birds, so it can be read after they are gone.
  static inline std::string log;
  void OnPoolStart() override { log += 's'; }
  void OnFlush() override { log += 'f'; }
  static void Describe(engine::Description<Bird>&) {}
};
ENGINE_CLASS(Bird);

TEST(PoolerV2, AsksTheObjectWhetherItIsInUse) {
  engine::TestWorld world;
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  world.Make<PoolerV2>();
  engine::Template bird = engine::MakeTemplate(R"({"components": {"Bird": {}}})");
  engine::TemplateOf<Bird> kind{engine::Ref<engine::Template>(&bird)};
  Bird& first = PoolerV2::GetObject(kind);
  Bird& second = PoolerV2::GetObject(kind);
  second.EndPool();
  // The first bird was taken longer ago and is still in use, so a third one is made.
  EXPECT_NE(&PoolerV2::GetObject(kind), &second);
  first.EndPool();
  EXPECT_EQ(&PoolerV2::GetObject(kind), &first);
  PoolerV2::DestroyAllObjects();
  // Four calls of GetObject started a bird each, but they needed only three birds, which are
  // flushed at the end.
  EXPECT_EQ(Bird::log, "ssssfff");
}

}  // namespace
}  // namespace game
