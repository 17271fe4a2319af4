// Tests deprecated quest components. The hero is made from the game's own content files.
#include "engine/content/Describe.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/presentation/hooks/Caller.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/world/interaction/Interactables.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

// Raises an event with the player, and counts the calls of its own methods. The JSON of these tests
// connects both with the quest components.
class Gatekeeper : public engine::Component {
 public:
  engine::AuthoredEvent<Player&> came;
  // Both methods raise the same counter. Hear fits events without an argument, HearOf those that
  // pass the player.
  int heard = 0;
  void Hear() { ++heard; }
  void HearOf(Player&) { ++heard; }
  static void Describe(engine::Description<Gatekeeper>& d) {
    d.Field("came", &Gatekeeper::came)
        .Method("Hear", &Gatekeeper::Hear)
        .Method("HearOf", &Gatekeeper::HearOf);
  }
};
ENGINE_CLASS(Gatekeeper);

class QuestThings : public RealHeroTest {
 protected:
  // Creates the object where the hero stands.
  engine::SceneObject& Place(const std::string& text) {
    return engine::MakeTemplate(text).CreateAt(player->Object().Position());
  }
};

TEST_F(QuestThings, GiveAndTakeItemsWhenContentCallsThem) {
  auto& gate = *Place(R"({"components": {
      "Gatekeeper": {"came": [{"on": ".:ItemGiver", "call": "Invoke"}]},
      "ItemGiver": {"itemInfo": {"itemBase": "items/food/carrot", "amount": 2}}}})")
                    .Get<Gatekeeper>();
  gate.came(*player);
  EXPECT_EQ(Has("items/food/carrot"), 2);

  // The toll has its own Gatekeeper, whose counter rises only when the items were really removed.
  auto& toll = *Place(R"({"components": {
      "Gatekeeper": {"came": [{"on": ".:ItemRemover", "call": "Invoke"}]},
      "ItemRemover": {"itemInfo": {"itemBase": "items/food/carrot", "amount": 2},
                      "removedEvent": [{"on": ".:Gatekeeper", "call": "HearOf"}]}}})")
                    .Get<Gatekeeper>();
  toll.came(*player);
  EXPECT_EQ(Has("items/food/carrot"), 0);
  EXPECT_EQ(toll.heard, 1);
  // The first call took both carrots, so this one finds none. The removedEvent stays silent, heard
  // remains 1, and the player gets a warning that names the item.
  toll.came(*player);
  EXPECT_EQ(toll.heard, 1);
  EXPECT_THAT(warnings.Last(), testing::HasSubstr(Localize("Carrot")));
}

TEST_F(QuestThings, WorkOnlyWhileTheirQuestIsTaken) {
  // The checker is set to 'Manual', so the test runs it through Caller. Its action names no
  // component, only the object, and still reaches Hear on the Gatekeeper.
  auto& thing = Place(R"({"components": {
      "SpriteRenderer": {"sprite": "ui/sign_interact"}, "BoxCollider": {"trigger": true},
      "Gatekeeper": {},
      "QuestStateChecker": {"asset": "quests/freds_package", "state": "Taken",
                            "callType": "Manual", "action": [{"on": ".", "call": "Hear"}]},
      "QuestCollectable": {"questInProgress": "quests/freds_package", "spriteRenderer": ".",
                           "collider": ".", "spawnPoint": ".",
                           "itemBaseInfo": {"itemBase": "items/food/apple", "amount": 1}}}})");
  // Plays one visit: touch the thing, interact if something is offered, and leave again. A missing
  // Interactable and an inactive one both count as no offer. The result is stored before Interact,
  // because the interaction may itself end the offer.
  const auto use = [&] {
    auto* touchable = thing.Get<ITouchable>();
    touchable->Touch(*player);
    auto* offered = thing.GetInChildren<Interactable>();
    const bool isOffered = offered && offered->Object().IsActive();
    if (isOffered) offered->Interact(*player);
    touchable->Untouch(*player);
    return isOffered;
  };
  // The quest isn't taken yet, so the checker must not call Hear and the thing must offer nothing.
  thing.Get<Caller>()->Call();
  EXPECT_EQ(thing.Get<Gatekeeper>()->heard, 0);
  EXPECT_FALSE(use());
  ASSERT_TRUE(QuestNote::Of(*player).TryTakeOn(*QuestFiles::TryGetQuestBase("freds_package")));
  thing.Get<Caller>()->Call();
  EXPECT_TRUE(use());
  // The thing was used up by the first visit, so it offers nothing although the quest is still
  // taken.
  EXPECT_FALSE(use());
  EXPECT_EQ(thing.Get<Gatekeeper>()->heard, 1);
  // Two visits with the quest taken have left a single drop, from the one that was offered.
  EXPECT_EQ(app.world.scene.FindAll<ItemDropHolder>().size(), 1u);
}

}  // namespace
}  // namespace game
