/*
 * Builds a small skill tree from content, puts it on a player, and checks learning, unlearning,
 * saving and loading. The level of the current character decides how many points there are, and
 * the saved list of node ids lies under a key with that character's id. Both must therefore be set
 * before MakeTree if the tree is to start with them. The defense of the player shows which nodes
 * are really active.
 */
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SavedRecords.h"
#include "game/effects/passives/tree/SkillTree.h"
#include "game/effects/passives/tree/SkillTreeBase.h"
#include "tests/game/ArenaTest.h"

namespace game {

// A skill tree with a chain of nodes: S-a-b-c-d-e. S is the start node. Each node gives 10 defense.
class SkillTrees : public ArenaTest {
 protected:
  SkillTrees() {
    AddContent("test/look", "{'$class': 'NodeVisuals'}");
    AddContent("test/skin", R"({'$class': 'PassiveSkillAsset', 'passiveSkill': {
        '$class': 'StatsPassive', 'modifiers': [{'name': 'Defense', 'Value': 10}]}})");
    std::string nodes;
    // The nodes are defined in another order than the chain, so a test can tell the order of
    // definition from the order of learning.
    for (const char* id : {"S", "e", "d", "c", "b", "a"}) {
      nodes += std::string(nodes.empty() ? "" : ",") + "{'id': '" + id +
               "', 'passiveSkillBase': 'test/skin', 'nodeVisuals': 'test/look'}";
    }
    AddContent("test/tree", "{'$class': 'SkillTreeBase', 'nodes': [" + nodes + R"(],
        'startNodes': [{'characterClass': 'Warrior', 'skillNode': 'S'}],
        'pairs': [['S', 'a'], ['a', 'b'], ['b', 'c'], ['c', 'd'], ['d', 'e']]})");
    // Level 5 gives four points, as the start node costs none. That is one too few for all of a to
    // e.
    CharacterDatabase::SetLvl(CharacterDatabase::CurrentCharId(), 5);
  }

  SkillTree& MakeTree() {
    return *MakeBody({0, 20}, "Player", "'characterClass': 'Warrior'",
                     "{'name': 'Tree', 'components': {'SkillTree': {'treeBase': 'test/tree'}}}")
                .Object()
                .GetInChildren<SkillTree>();
  }
  static std::vector<std::string> Saved() {
    return LoadList<std::string>("SkillTree" + CharacterDatabase::CurrentCharId());
  }
};

TEST_F(SkillTrees, AreLearnedAlongTheirLinks) {
  SkillTree& tree = MakeTree();
  EXPECT_EQ(tree.AvailablePoints(), 4);
  tree.GetNode("b").TryLearn();
  EXPECT_FALSE(tree.GetNode("b").Learned()) << "no connected node is learned";
  for (const char* id : {"a", "b", "c"}) tree.GetNode(id).TryLearn();
  // Four nodes with 10 defense each, as the start node counts too.
  EXPECT_EQ(Player::Current()->Stats().defense, 40);
  world.Frames(1);
  EXPECT_EQ(Saved(), (std::vector<std::string>{"S", "c", "b", "a"}))
      << "in the order of the definition";
  // Only b is given back. The points go from 1 to 2, and c stays learned: S, a and c still give
  // 30.
  tree.GetNode("b").Unlearn();
  EXPECT_EQ(tree.AvailablePoints(), 2);
  EXPECT_EQ(Player::Current()->Stats().defense, 30);
  tree.Reset();
  EXPECT_EQ(tree.AvailablePoints(), 4);
  EXPECT_EQ(Player::Current()->Stats().defense, 10);
}

TEST_F(SkillTrees, PlaceAndConnectRings) {
  // Replaces the chain under the same key, so this must come before MakeTree.
  AddContent("test/tree", R"({'$class': 'SkillTreeBase',
      'nodes': [{'id': 'S', 'passiveSkillBase': 'test/skin', 'nodeVisuals': 'test/look'}],
      'startNodes': [{'characterClass': 'Warrior', 'skillNode': 'S'}],
      'rings': [{'id': 'r', 'radius': [20, 10], 'nodeVisuals': 'test/look',
                 'passives': ['test/skin', 'test/skin', 'test/skin', 'test/skin']}]})");
  SkillTree& tree = MakeTree();
  ASSERT_EQ(tree.Nodes().size(), 5u);
  // Four nodes lie 90 degrees apart, so the second is at the far right, where x is the horizontal
  // radius of 20.
  EXPECT_NEAR(tree.GetNode("r_2").Base().position.x, 20, 0.01) << "clockwise from the top";
  tree.GetNode("r_3").TryLearn();
  EXPECT_FALSE(tree.GetNode("r_3").Learned()) << "not connected to the start node";
  for (const char* id : {"r_1", "r_2", "r_3"}) tree.GetNode(id).TryLearn();
  EXPECT_TRUE(tree.GetNode("r_3").Learned());
}

TEST_F(SkillTrees, LoadOnlyAsManyNodesAsThereArePoints) {
  // The unknown id "lost" must be skipped without costing a point. The four points then reach from
  // a to d, and nothing is left for e.
  SaveList("SkillTree" + CharacterDatabase::CurrentCharId(),
           std::vector<std::string>{"S", "a", "lost", "b", "c", "d", "e"});
  SkillTree& tree = MakeTree();
  EXPECT_TRUE(tree.GetNode("d").Learned());
  EXPECT_FALSE(tree.GetNode("e").Learned());
  EXPECT_EQ(tree.AvailablePoints(), 0);
  tree.TrySave();
  EXPECT_EQ(Saved(), (std::vector<std::string>{"S", "d", "c", "b", "a"}));
  // This is enough for one more level. With the new point and its learned neighbour d, e can now
  // be learned.
  Player::Current()->Levels().GiveExp(100);
  EXPECT_EQ(tree.AvailablePoints(), 1);
  EXPECT_EQ(tree.GetNode("e").GetState(), NodeState::CanBeLearned);
}

}  // namespace game
