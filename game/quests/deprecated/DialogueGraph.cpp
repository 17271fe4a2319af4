/*
 * Runs an NPC's dialogue as a walk over linked nodes. Dialogue::Roll performs a node's action,
 * moves on through IHasNextNode, and stops at a node that lacks this interface or has no next
 * node. GiveQuest, FinishQuest, BuyItem and PayCurrency can fail or have to wait, so they lack it
 * and start a new Roll from nextNodeTrue on success. Search walks the links without performing
 * actions, to find a quest to offer.
 */
#include "game/quests/deprecated/DialogueGraph.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/items/ItemMessages.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestNote.h"
#include "game/quests/deprecated/OldInterlocutor.h"
#include "game/quests/screens/QuestWindow.h"

namespace game::Dialogues::DataAssets {

void Variant::Describe(engine::Description<Variant>& d) {
  d.Field("text", &Variant::text).Field("nextNode", &Variant::nextNode);
}

void Replica::Describe(engine::Description<Replica>& d) {
  d.Field("text", &Replica::text).Field("variants", &Replica::variants);
}

void Replica::PerformAction(OldInterlocutor& interlocutor, Player& player) const {
  if (auto* window = UserInterface::GetWindow<OldDialogueUI>()) {
    window->Open(*this, interlocutor, player);
  }
}

std::vector<const Node*> Replica::GetNodeVariants() const {
  std::vector<const Node*> nodes;
  for (const Variant& each : variants) nodes.push_back(each.nextNode.Get());
  return nodes;
}

void GiveQuest::Describe(engine::Description<GiveQuest>& d) {
  // questBase is Needed because QuestBase and PerformAction dereference it without a test.
  // nextNodeTrue may stay null: Roll then returns at once.
  d.Needed("questBase", &GiveQuest::questBase).Field("nextNodeTrue", &GiveQuest::nextNodeTrue);
}

void GiveQuest::PerformAction(OldInterlocutor& interlocutor, Player& player) const {
  auto* window = UserInterface::GetWindow<QuestWindow>();
  if (!window) return;
  // The dialogue can go on only once the player has decided, so the rest is a callback. It holds
  // this node by plain pointer, so the node must still exist when the callback runs.
  window->Open(*questBase, QuestWindow::Mode::Offer,
               [this, talker = engine::Ref(&interlocutor), listener = engine::Ref(&player)] {
                 // The NPC or the player may be gone by now. IsTaken tells an accepted offer from
                 // a refused one; after a refusal the dialogue stays where it is.
                 if (!talker || !listener || !QuestNote::Of(*listener).IsTaken(*questBase)) return;
                 talker->Dialogue().Roll(nextNodeTrue.Get(), *talker, *listener);
               });
}

void FinishQuest::Describe(engine::Description<FinishQuest>& d) {
  d.Needed("questBase", &FinishQuest::questBase).Field("nextNodeTrue", &FinishQuest::nextNodeTrue);
}

void FinishQuest::PerformAction(OldInterlocutor& interlocutor, Player& player) const {
  if (!QuestNote::Of(*Player::Current()).TryFinishQuest(*questBase)) return;
  interlocutor.Dialogue().Roll(nextNodeTrue.Get(), interlocutor, player);
}

void Dialogue::Describe(engine::Description<Dialogue>& d) {
  // Roll and Search begin at startNode, while FindQuest looks through newNodes alone. A
  // FinishQuest node missing from that list isn't found, even if links lead to it.
  d.Needed("startNode", &Dialogue::startNode).Field("newNodes", &Dialogue::newNodes);
}

void Dialogue::Roll(OldInterlocutor& interlocutor, Player& player) const {
  Roll(startNode.Get(), interlocutor, player);
}

// A null node is allowed and ends the dialogue at once. Visited nodes aren't recorded here, so
// nodes that lead on by themselves must not form a ring.
void Dialogue::Roll(const Node* node, OldInterlocutor& interlocutor, Player& player) const {
  while (node) {
    if (auto* action = dynamic_cast<const INodeAction*>(node)) {
      action->PerformAction(interlocutor, player);
    }
    auto* leading = dynamic_cast<const IHasNextNode*>(node);
    node = leading ? leading->GetNextNode(player) : nullptr;
  }
}

const Quest* Dialogue::FindQuest(Player& player, bool onlyCompleted) const {
  // The order of the taken quests decides, not that of the nodes: if two taken quests both have a
  // finisher here, the earlier quest is returned. Assets are compared by address.
  for (const auto& quest : QuestNote::Of(player).TakenQuests()) {
    if (onlyCompleted && !quest->IsCompleted()) continue;
    for (const auto& node : newNodes) {
      auto* finisher = dynamic_cast<const FinishQuest*>(node.Get());
      if (finisher && &finisher->QuestBase() == &quest->Asset()) return quest.get();
    }
  }
  return nullptr;
}

const QuestAsset* Dialogue::FindAvailableQuest(const Player& player) const {
  std::set<const Node*> checkedNodes;
  return Search(startNode.Get(), player, checkedNodes);
}

// Goes depth first and returns the first GiveQuest it meets. It follows a condition only to the
// side that holds now: with lvl 5 and a player of level 3, an offer behind nextNodeTrue isn't
// found. It doesn't go past BuyItem, PayCurrency or FinishQuest, which have neither a next node
// nor variants. It doesn't check whether the quest is already taken, so the graph's conditions
// must do that.
const QuestAsset* Dialogue::Search(const Node* node, const Player& player,
                                   std::set<const Node*>& checkedNodes) {
  // The insertion fails for a node that was visited before. This ends the search in rings, such as
  // an answer that leads back to an earlier replica.
  if (!node || !checkedNodes.insert(node).second) return nullptr;
  if (auto* giver = dynamic_cast<const GiveQuest*>(node)) return &giver->QuestBase();
  if (auto* leading = dynamic_cast<const IHasNextNode*>(node)) {
    if (const auto* found = Search(leading->GetNextNode(player), player, checkedNodes)) {
      return found;
    }
  }
  if (auto* asking = dynamic_cast<const IHasNodeVariants*>(node)) {
    // The player's answer isn't known yet, so the answers are searched in turn.
    for (const Node* each : asking->GetNodeVariants()) {
      if (const auto* found = Search(each, player, checkedNodes)) return found;
    }
  }
  return nullptr;
}

namespace {

// QuestNote::Of takes a Player that isn't const, but conditions get a const one. The note is
// returned as const again.
const QuestNote& NoteOf(const Player& player) { return QuestNote::Of(const_cast<Player&>(player)); }

class Start : public Node, public IHasNextNode {
 public:
  const Node* GetNextNode(const Player&) const override { return nextNode.Get(); }

  static void Describe(engine::Description<Start>& d) { d.Needed("nextNode", &Start::nextNode); }

 private:
  engine::Ref<Node> nextNode;
};

class End : public Node, public INodeAction {
 public:
  void PerformAction(OldInterlocutor&, Player&) const override {
    if (auto* window = UserInterface::GetWindow<OldDialogueUI>()) window->Close();
  }

  static void Describe(engine::Description<End>&) {}
};

// Sells an item to the player. The player doesn't pay if the bag has no room for the item.
class BuyItem : public Node, public INodeAction {
 public:
  // With a price of 50, a player who has 30 stops at the first check. One who has 80 and a full
  // bag stops at the second and keeps all 80. With room in the bag, 30 remain and the dialogue
  // goes on.
  void PerformAction(OldInterlocutor& interlocutor, Player& player) const override {
    ItemContainer& bag = PlayerItems::Of(player).Inventory();
    if (!bag.Wallet().HasCurrency(currencyType, amount)) return;
    if (!bag.TryAddItem(itemBaseInfo.GetItemInstance())) return;
    GlobalEvents::SendLogMessage(ItemReceivedMessage(itemBaseInfo));
    bag.Wallet().TryRemoveCurrency(currencyType, amount);
    interlocutor.Dialogue().Roll(nextNodeTrue.Get(), interlocutor, player);
  }

  static void Describe(engine::Description<BuyItem>& d) {
    d.Field("amount", &BuyItem::amount)
        .Field("currencyType", &BuyItem::currencyType)
        .Field("itemBaseInfo", &BuyItem::itemBaseInfo)
        .Field("nextNodeTrue", &BuyItem::nextNodeTrue);
  }

 private:
  int amount = 0;
  CurrencyType currencyType = CurrencyType::Gold;
  ItemAssetInfo itemBaseInfo;
  engine::Ref<Node> nextNodeTrue;
};

class PayCurrency : public Node, public INodeAction {
 public:
  void PerformAction(OldInterlocutor& interlocutor, Player& player) const override {
    if (!PlayerItems::Of(player).Wallet().TryRemoveCurrency(CurrencyType::Gold, amount)) return;
    interlocutor.Dialogue().Roll(nextNodeTrue.Get(), interlocutor, player);
  }

  static void Describe(engine::Description<PayCurrency>& d) {
    d.Field("amount", &PayCurrency::amount).Field("nextNodeTrue", &PayCurrency::nextNodeTrue);
  }

 private:
  int amount = 0;
  engine::Ref<Node> nextNodeTrue;
};

// Base of nodes that check a condition, and then lead on to one of two nodes.
class Condition : public Node, public IHasNextNode {
 public:
  // Final, so that a derived class decides only the condition and can't change the branching. A
  // side left empty gives null, which ends the dialogue.
  const Node* GetNextNode(const Player& player) const final {
    return Holds(player) ? nextNodeTrue.Get() : nextNodeFalse.Get();
  }

  static void Describe(engine::Description<Condition>& d) {
    d.Field("nextNodeTrue", &Condition::nextNodeTrue)
        .Field("nextNodeFalse", &Condition::nextNodeFalse);
  }

 protected:
  virtual bool Holds(const Player& player) const = 0;

 private:
  engine::Ref<Node> nextNodeTrue;
  engine::Ref<Node> nextNodeFalse;
};

class IsLvlHighEnough : public Condition {
 public:
  static void Describe(engine::Description<IsLvlHighEnough>& d) {
    d.Base<Condition>().Field("lvl", &IsLvlHighEnough::lvl);
  }

 protected:
  // The limit is inclusive: with lvl 5, a player of level 5 passes and one of level 4 doesn't.
  bool Holds(const Player& player) const override { return player.Lvl() >= lvl; }

 private:
  int lvl = 0;
};

// Checks whether a quest is in a certain state. The state is given by a function of QuestNote, such
// as IsFinished.
template <bool (QuestNote::*question)(const QuestAsset&) const>
class IQuestBool : public Condition {
 public:
  static void Describe(engine::Description<IQuestBool>& d) {
    d.template Base<Condition>().Needed("questBase", &IQuestBool::questBase);
  }

 protected:
  // The parentheses around the member access are required, because a call binds more tightly than
  // the .* operator.
  bool Holds(const Player& player) const override { return (NoteOf(player).*question)(*questBase); }

 private:
  engine::Ref<QuestAsset> questBase;
};
using IsQuestCompleted = IQuestBool<&QuestNote::IsCompleted>;
using IsQuestFinished = IQuestBool<&QuestNote::IsFinished>;
using IsQuestTaken = IQuestBool<&QuestNote::IsTaken>;

class QuestSwitch : public Node, public IHasNextNode {
 public:
  const Node* GetNextNode(const Player&) const override {
    const QuestNote& note = QuestNote::Of(*Player::Current());
    // Tests the furthest state first. A completed quest can still be among the taken ones, as
    // FindQuest shows, so testing IsTaken earlier would hide nextNodeCompleted.
    if (note.IsFinished(*questBase)) return nextNodeFinished.Get();
    if (note.IsCompleted(*questBase)) return nextNodeCompleted.Get();
    return note.IsTaken(*questBase) ? nextNodeTaken.Get() : nextNodeNotTaken.Get();
  }

  static void Describe(engine::Description<QuestSwitch>& d) {
    d.Needed("questBase", &QuestSwitch::questBase)
        .Field("nextNodeFinished", &QuestSwitch::nextNodeFinished)
        .Field("nextNodeCompleted", &QuestSwitch::nextNodeCompleted)
        .Field("nextNodeTaken", &QuestSwitch::nextNodeTaken)
        .Field("nextNodeNotTaken", &QuestSwitch::nextNodeNotTaken);
  }

 private:
  engine::Ref<QuestAsset> questBase;
  engine::Ref<Node> nextNodeFinished, nextNodeCompleted, nextNodeTaken, nextNodeNotTaken;
};

// Most of these names also belong to other classes. So content files (JSON) must use the names
// here, which begin with "Dialogues.".
template <class T>
using Registration = engine::ClassRegistration<T>;
const Registration<Dialogue> dialogue("Dialogues.Dialogue");
const Registration<Start> start("Dialogues.Start");
const Registration<Replica> replica("Dialogues.Replica");
const Registration<End> end("Dialogues.End");
const Registration<GiveQuest> giveQuest("Dialogues.GiveQuest");
const Registration<FinishQuest> finishQuest("Dialogues.FinishQuest");
const Registration<BuyItem> buyItem("Dialogues.BuyItem");
const Registration<PayCurrency> payCurrency("Dialogues.PayCurrency");
const Registration<IsLvlHighEnough> isLvlHighEnough("Dialogues.IsLvlHighEnough");
const Registration<IsQuestCompleted> isQuestCompleted("Dialogues.IsQuestCompleted");
const Registration<IsQuestFinished> isQuestFinished("Dialogues.IsQuestFinished");
const Registration<IsQuestTaken> isQuestTaken("Dialogues.IsQuestTaken");
const Registration<QuestSwitch> questSwitch("Dialogues.QuestSwitch");

}  // namespace
}  // namespace game::Dialogues::DataAssets
