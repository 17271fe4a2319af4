#include "engine/content/Describe.h"
#include "game/core/SaveSystem.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "game/skills/manager/ActiveSkillsManager.h"
#include "tests/game/skills/CasterTest.h"

namespace game {
namespace {

// Like many skills, this one reads a value of its owner when its rank is set (here the level). So
// the skill needs an owner before its rank is set.
class RankedSkill : public ExtendedSkill {
 public:
  static void Describe(engine::Description<RankedSkill>& d) { d.Base<ExtendedSkill>(); }

 protected:
  void OnRankChanged() override { SetBaseManaCost(Owner().Lvl()); }
};
ENGINE_CLASS(RankedSkill);

}  // namespace

class ActiveSkills : public CasterTest {
 protected:
  ActiveSkills() { SaveSystem::SetFolder(folder.path); }

  // Creates a hero with the class skills c1 to c6, which need the levels 1 to 6, a dash "s", a
  // hidden skill "h" and a removed skill "r".
  ActiveSkillsManager& Awake(int lvl) {
    std::string children;
    for (const char* id : {"c1", "c2", "c3", "c4", "c5", "c6", "s", "h", "r"}) {
      std::string name = id;
      AddContent("skills/test/" + name,
                 "{'$class': 'SkillBaseId', 'id': '" + name + "', 'name': 'Old" + name + "'}");
      children += (children.empty() ? "" : ",") + std::string("{'name': '") + name +
                  "', 'components': {'RankedSkill': {'skillBaseId': 'skills/test/" + name +
                  "', 'rank': " + (name == "s" ? "1" : "0") + "}}}";
    }
    engine::Template& skills = MakeTemplate(R"({'name': 'skills', 'components': {
        'ActiveSkillsManager': {
          'classSkills': [{'skill': 'c1', 'requiredLvl': 1}, {'skill': 'c2', 'requiredLvl': 2},
                          {'skill': 'c3', 'requiredLvl': 3}, {'skill': 'c4', 'requiredLvl': 4},
                          {'skill': 'c5', 'requiredLvl': 5}, {'skill': 'c6', 'requiredLvl': 6}],
          'otherSkills': ['s'], 'hiddenSkills': ['h'], 'removedSkills': ['r']}},
      'children': [)" + children + "]}");
    owner = &Make(Side::Ruvira, lvl);
    auto& manager = *skills.Create(&owner->Object()).Get<ActiveSkillsManager>();
    manager.Initialize(*owner, "points", "learned", "selected");
    return manager;
  }
  static Skill& Get(ActiveSkillsManager& manager, const std::string& id) {
    for (const auto& skill : manager.AllSkills()) {
      if (skill->Id() == id) return *skill;
    }
    throw std::logic_error("no skill " + id);
  }
  // Returns the ids of the skills in the five slots. A "-" is an empty slot.
  static std::string Slots(ActiveSkillsManager& manager) {
    std::string ids;
    for (SkillSlot& slot : manager.SkillSlots()) {
      ids += (slot.HasSkill() ? slot.Skill()->Id() : "-") + " ";
    }
    return ids;
  }

  Character* owner = nullptr;
};

TEST_F(ActiveSkills, AreLearnedWithTheLevelAndTakeFreeSlots) {
  ActiveSkillsManager& manager = Awake(2);
  EXPECT_EQ(Slots(manager), "- c1 c2 - - ");
  owner->Stats().levels.SetLvl(6);
  EXPECT_EQ(Slots(manager), "c5 c1 c2 c3 c4 ");
  EXPECT_TRUE(Get(manager, "c6").Learned());  // learned, but there was no free slot
  EXPECT_EQ(settings.GetString("selected"), R"({"Objects":["c5","c1","c2","c3","c4"]})");

  manager.SkillSlots()[1].SetSkill(&Get(manager, "c6"));
  manager.SkillSlots()[2].SetSkill(nullptr);
  EXPECT_EQ(Slots(Awake(6)), "c5 c6 - c3 c4 ");
}

TEST_F(ActiveSkills, CostPointsToImprove) {
  settings.SetInt("points", 4);
  ActiveSkillsManager& manager = Awake(1);
  Skill& skill = Get(manager, "c1");
  EXPECT_FALSE(manager.TryUpgradeSkill(&skill));
  manager.AddPoints(1);
  EXPECT_TRUE(manager.TryUpgradeSkill(&skill));
  EXPECT_EQ(skill.Rank(), 2);
  EXPECT_EQ(manager.Points(), 0);
  EXPECT_FALSE(manager.TryUpgradeSkill(nullptr));

  // The first rank costs no points. A hidden skill that was learned counts as a class skill after
  // the next start of the game.
  EXPECT_TRUE(manager.TryUpgradeSkill(&Get(manager, "h")));
  EXPECT_EQ(Slots(manager), "- c1 h - - ");
  EXPECT_EQ(manager.ClassSkills().size(), 6u);
  ActiveSkillsManager& next = Awake(1);
  EXPECT_EQ(next.ClassSkills().size(), 7u);
  EXPECT_EQ(Get(next, "c1").Rank(), 2);
  EXPECT_EQ(settings.GetInt("points"), 0);
}

TEST_F(ActiveSkills, ReadOldAndDamagedSaves) {
  struct Case {
    const char* learned;
    const char* selected;
    int points;
    const char* slots;
  };
  for (const Case& each : {
           Case{R"({"Objects":[{"Name":"","Id":"r","Lvl":3}]})", "", 34, "- c1 - - - "},
           Case{R"({"Objects":[{"Name":"","Id":"r","Lvl":1}]})", "", 4, "- c1 - - - "},
           Case{R"({"Objects":[{"Name":"Oldc1","Id":"","Lvl":2}]})",
                R"({"Objects":["","","","Oldc1","c2","c1"]})", 4, "- - - c1 - "},
           Case{"no list", "{", 4, "- c1 - - - "},
       }) {
    settings.SetInt("points", 4);
    settings.SetString("learned", each.learned);
    settings.SetString("selected", each.selected);
    for (int wake = 1; wake <= 2; ++wake) {
      ActiveSkillsManager& manager = Awake(1);
      EXPECT_EQ(manager.Points(), each.points) << each.learned << ", wake " << wake;
      EXPECT_EQ(Slots(manager), each.slots) << each.learned << ", wake " << wake;
    }
  }
}

}  // namespace game
