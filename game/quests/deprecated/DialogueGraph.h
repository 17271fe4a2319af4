// An old kind of dialogues: their nodes run actions, and branch by the player's level and quests.
// Replaced by DialogueAsset.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/ItemAssetInfo.h"
#include "game/people/dialogues/DialogueAsset.h"

namespace game {

class OldInterlocutor;
class Player;
class Quest;
class QuestAsset;
class QuestNote;

namespace Dialogues::DataAssets {

class Dialogue;

class Node : public engine::Asset {
 public:
  static void Describe(engine::Description<Node>&) {}
};

// A node that runs an action when the dialogue reaches it.
class INodeAction {
 public:
  virtual ~INodeAction() = default;
  virtual void PerformAction(OldInterlocutor& interlocutor, Player& player) const = 0;
};

// A node that leads on to another one without an answer of the player.
class IHasNextNode {
 public:
  virtual ~IHasNextNode() = default;
  // Null if the dialogue ends here.
  virtual const Node* GetNextNode(const Player& player) const = 0;
};

class IHasNodeVariants {
 public:
  virtual ~IHasNodeVariants() = default;
  virtual std::vector<const Node*> GetNodeVariants() const = 0;
};

struct Variant {
  Translation text;
  engine::Ref<Node> nextNode;

  static void Describe(engine::Description<Variant>& d);
};

// A text that the NPC says, and the player's possible answers.
class Replica : public Node, public INodeAction, public IHasNodeVariants {
 public:
  const Translation& Text() const { return text; }
  const std::vector<Variant>& Variants() const { return variants; }

  void PerformAction(OldInterlocutor& interlocutor, Player& player) const override;
  std::vector<const Node*> GetNodeVariants() const override;

  static void Describe(engine::Description<Replica>& d);

 private:
  Translation text;
  std::vector<Variant> variants;
};

// Offers a quest. The dialogue goes on only if the player takes the quest.
class GiveQuest : public Node, public INodeAction {
 public:
  const QuestAsset& QuestBase() const { return *questBase; }
  void PerformAction(OldInterlocutor& interlocutor, Player& player) const override;

  static void Describe(engine::Description<GiveQuest>& d);

 private:
  engine::Ref<QuestAsset> questBase;
  engine::Ref<Node> nextNodeTrue;
};

// Lets the player hand in a quest. The dialogue goes on only if the quest could be handed in.
class FinishQuest : public Node, public INodeAction {
 public:
  const QuestAsset& QuestBase() const { return *questBase; }
  void PerformAction(OldInterlocutor& interlocutor, Player& player) const override;

  static void Describe(engine::Description<FinishQuest>& d);

 private:
  engine::Ref<QuestAsset> questBase;
  engine::Ref<Node> nextNodeTrue;
};

class Dialogue : public engine::Asset {
 public:
  const std::vector<engine::Ref<Node>>& NewNodes() const { return newNodes; }

  // Runs the nodes one after the other, up to the first that waits for the player. Begins at the
  // start or at the given node.
  void Roll(OldInterlocutor& interlocutor, Player& player) const;
  void Roll(const Node* node, OldInterlocutor& interlocutor, Player& player) const;

  // Both functions return a taken quest for which this dialogue has a FinishQuest node, or null.
  // FindCompletedQuest returns the quest only if all of its goals are complete.
  const Quest* FindTakenQuest(Player& player) const { return FindQuest(player, false); }
  const Quest* FindCompletedQuest(Player& player) const { return FindQuest(player, true); }
  // Returns the first quest that the dialogue can offer now, or null.
  const QuestAsset* FindAvailableQuest(const Player& player) const;

  static void Describe(engine::Description<Dialogue>& d);

 private:
  const Quest* FindQuest(Player& player, bool onlyCompleted) const;
  static const QuestAsset* Search(const Node* node, const Player& player,
                                  std::set<const Node*>& checkedNodes);

  engine::Ref<Node> startNode;
  std::vector<engine::Ref<Node>> newNodes;
};

}  // namespace Dialogues::DataAssets
}  // namespace game
