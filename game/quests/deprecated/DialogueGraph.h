// The first design of talks: nodes that act while the talk passes them, and branch by the player's
// level and quests. No content has any; talks are DialogueAssets today.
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

// Does something when the talk comes to it.
class INodeAction {
 public:
  virtual ~INodeAction() = default;
  virtual void PerformAction(OldInterlocutor& interlocutor, Player& player) const = 0;
};

// Leads on without an answer.
class IHasNextNode {
 public:
  virtual ~IHasNextNode() = default;
  // Null at the end.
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

// What is said, and the answers.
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

// Offers a quest, and goes on when it is taken.
class GiveQuest : public Node, public INodeAction {
 public:
  const QuestAsset& QuestBase() const { return *questBase; }
  void PerformAction(OldInterlocutor& interlocutor, Player& player) const override;

  static void Describe(engine::Description<GiveQuest>& d);

 private:
  engine::Ref<QuestAsset> questBase;
  engine::Ref<Node> nextNodeTrue;
};

// Takes it back, and goes on when that was possible.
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

  // From the start, or from a node on, to the first that waits for something.
  void Roll(OldInterlocutor& interlocutor, Player& player) const;
  void Roll(const Node* node, OldInterlocutor& interlocutor, Player& player) const;

  // Whether the talk takes back something that the player has; null when not.
  const Quest* FindTakenQuest(Player& player) const { return FindQuest(player, false); }
  const Quest* FindCompletedQuest(Player& player) const { return FindQuest(player, true); }
  // The first quest that it can lead to now.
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
