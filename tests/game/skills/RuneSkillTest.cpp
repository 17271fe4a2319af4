/*
 * Checks that a rune skill begins and ends strictly in turn, and that its template is found by its
 * identity. Spark records its hooks in a log, while the lookup works on content that the test
 * itself adds.
 */
#include "engine/content/Describe.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillBaseId.h"
#include "game/skills/deprecated/RuneSkill.h"
#include "tests/game/skills/CasterTest.h"

namespace game {
namespace {

class Spark : public RuneSkill {
 public:
  static void Describe(engine::Description<Spark>&) {}
  std::string log;

 protected:
  void OnInitialize() override { log += "+"; }
  void OnTerminate() override { log += Owner().Dead() ? "x" : "-"; }
  engine::Routine CastRoutine() override { co_return; }
};
ENGINE_CLASS(Spark);

class RuneSkills : public CasterTest {};

TEST_F(RuneSkills, BeginAndEndInTurn) {
  auto& bearer = MakeFighter({0, 20}, Side::Ruvira);
  auto& spark = bearer.Object().Add<Spark>();
  EXPECT_THROW(spark.Terminate(), std::logic_error);
  for (int worn = 0; worn < 2; ++worn) {
    // The second round shows that a terminated skill can be initialized again. The refused calls
    // must throw without running a hook, or the log would hold more than the two pairs.
    spark.Initialize(bearer);
    EXPECT_THROW(spark.Initialize(bearer), std::logic_error);
    spark.Terminate();
    EXPECT_THROW(spark.Terminate(), std::logic_error);
  }
  EXPECT_EQ(spark.log, "+-+-");
}

TEST_F(RuneSkills, AreFoundByTheirIdentity) {
  for (const char* name : {"one", "two", "three"}) {
    AddContent("test/" + std::string(name) + "_id",
               "{'$class': 'SkillBaseId', 'id': '" + std::string(name) + "'}");
  }
  // The third identity gets no template on purpose: looking it up must give an empty result, not
  // the template of another skill.
  for (const char* name : {"one", "two"}) {
    AddContent(
        "test/" + std::string(name),
        "{'components': {'PrimalInstinct': {'skillBaseId': 'test/" + std::string(name) + "_id'}}}");
  }
  AddContent("test/all",
             "{'$class': 'RuneSkillTemplates', 'skillTemplates': ['test/one', 'test/two']}");
  auto all = assets.Get<RuneSkillTemplates>("test/all");
  auto find = [&](const char* id) { return all->GetTemplate(*assets.Get<SkillBaseId>(id)); };
  EXPECT_EQ(find("test/two_id").Get(), assets.Get<engine::Template>("test/two").Get());
  EXPECT_FALSE(find("test/three_id"));
}

}  // namespace
}  // namespace game
