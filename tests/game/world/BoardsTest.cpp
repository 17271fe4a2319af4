// Tests the ends of one-way platforms. Players run up to the end and jump from there. So a
// character at an end must either stand and be able to jump, or fall: it must not get stuck.
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/characters/movement/GroundChecker.h"
#include "tests/Rounds.h"
#include "tests/Templates.h"
#include "tests/game/world/RealPlacesTest.h"

namespace game {
namespace {

class BoardsIn : public RealPlacesTest, public testing::WithParamInterface<std::string> {
 protected:
  struct Walker {
    engine::SceneObject* object;
    std::string where;
    float height = 0;
    bool couldLeap = false;

    bool CanLeap() const {
      return object->Get<engine::Body>()->IsOnGround() &&
             object->Get<AutomaticGroundChecker>()->Value();
    }
  };

  // Creates characters at both ends of each one-way platform. The first stands right at the end,
  // each further one a bit farther out, and the last no longer touches the platform.
  static std::vector<Walker> PutWalkers(const engine::Template& walker, engine::Vector2 size,
                                        float above) {
    constexpr float farthest = 12;
    const int places = engine::Rounds(6);
    std::vector<Walker> walkers;
    auto put = [&](engine::Vector2 end, float outwards) {
      for (int i = 0; i < places; ++i) {
        const float beyond = farthest * static_cast<float>(i) / static_cast<float>(places);
        std::ostringstream where;
        where << size.x << " wide, " << beyond << " beyond " << end.x << ", " << end.y << ", from "
              << above << " above";
        const engine::Vector2 offset{outwards * beyond, above + size.y / 2};
        walkers.push_back({&walker.CreateAt(end + offset), where.str()});
      }
    };
    for (const auto* each : Place().GetAllInChildren<engine::Collider>()) {
      if (!each->IsOneWay()) continue;
      for (const auto& piece : each->Pieces()) {
        const engine::Rect bounds = piece.Bounds();
        put({bounds.min.x, bounds.max.y}, -1);
        put(bounds.max, 1);
      }
    }
    return walkers;
  }
};

TEST_P(BoardsIn, CharactersAtTheirEndsCanJumpOrFall) {
  Enter(GetParam());
  // These are the sizes of a bat, a hero and a bear.
  for (const engine::Vector2 size : {engine::Vector2{18, 20}, {14, 38}, {26, 38}}) {
    const auto walker = engine::MakeTemplate(
        R"({"layer": 8, "components": {"AutomaticGroundChecker": {}, "CapsuleCollider": {"size": [)" +
        std::to_string(size.x) + ", " + std::to_string(size.y) + R"(]}, "Body": {
        "gravityScale": 40, "walks": true, "canSleep": false, "material": "physics/sticky"}}})");
    for (const float above : {0.2f, 20.0f}) {
      std::vector<Walker> walkers = PutWalkers(walker, size, above);
      Run(0.6);
      for (Walker& each : walkers) {
        each.height = each.object->Position().y;
        each.couldLeap = each.CanLeap();
      }
      Run(0.1);  // a character can still jump for a moment after it has lost the ground
      for (const Walker& each : walkers) {
        const float height = each.object->Position().y;
        const bool isFalling = height < each.height - 0.5f;
        EXPECT_TRUE(isFalling || each.couldLeap || each.CanLeap())
            << each.where << ": hangs at " << height - size.y / 2;
        each.object->Destroy();
      }
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Place, BoardsIn, testing::ValuesIn(AllPlaces()), NameOfPlace);

}  // namespace
}  // namespace game
