/*
 * Lets equipment hold gems and runes in sockets, and turns the sockets into stats, passive skills,
 * texts and saved records. Before a socket takes an item from TryInsertItem, it asks its container
 * through Accepts, which asks the gem or rune container through Takes for the right kind. Changes
 * in a socket are passed on to the container. SetData rebuilds the sockets from records, and
 * GetData writes them back. A record that can't become an item waits in UnknownItem, which GetData
 * must include, or the record would be lost with the next save.
 */
#include "game/items/equipment/Sockets.h"

#include <algorithm>
#include <utility>

#include "engine/content/Describe.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/core/Localization.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/ISocketable.h"
#include "game/items/kinds/GemItem.h"
#include "game/items/kinds/RuneItem.h"

namespace game {

void GemSlotData::Describe(engine::Description<GemSlotData>& d) {
  d.Field("unlocked", &GemSlotData::unlocked).Field("gemItemData", &GemSlotData::gemItemData);
}

void ItemSocketData::Describe(engine::Description<ItemSocketData>& d) {
  d.Field("itemData", &ItemSocketData::itemData);
}

// Fails if the socket is occupied, the item is null or the container refuses it. A socket with
// only an UnknownItem counts as free. The caller should keep its own pointer, because the
// parameter isn't handed back on failure.
bool ItemSocket::TryInsertItem(std::shared_ptr<ItemInstance> item) {
  if (insertedItem || !item || !home->Accepts(*item)) return false;
  ForceInsertItem(std::move(item));
  return true;
}

void ItemSocket::ForceInsertItem(std::shared_ptr<ItemInstance> item) {
  insertedItem = std::move(item);
  // Forget the old record. Otherwise GetData would write it again once the inserted item has been
  // taken out.
  UnknownItem = {};
  Changed();
}

std::shared_ptr<ItemInstance> ItemSocket::TryExtractItem() {
  // Empty the socket before Changed is raised, so that listeners already see it without the item.
  // An empty socket returns null and raises nothing.
  auto item = std::exchange(insertedItem, nullptr);
  if (!item) return nullptr;
  // Unlock the item. Otherwise it would lock the whole stack that it joins in the bag.
  item->SetLocked(false);
  Changed();
  return item;
}

int ItemSocket::GetExtractPrice() const {
  constexpr int forCommon = 25;
  if (!insertedItem) return 0;
  const int value = insertedItem->Rarity()->Value();
  // Grows with the cube of the rarity's value: 1 costs 25, 2 costs 200 and 3 costs 675.
  return forCommon * value * value * value;
}

ItemSocketContainer::ItemSocketContainer(const EquipmentType& type, int maxAmount,
                                         SocketPriceFunc price, std::function<bool()> requirement)
    : equipmentType(&type),
      maxSocketAmount(maxAmount),
      priceFunc(std::move(price)),
      additionalAddingRequirement(std::move(requirement)) {}

// The item must be socketable at all, be of the kind that this container takes and support the
// type of equipment.
bool ItemSocketContainer::Accepts(const ItemInstance& item) const {
  auto* socketable = dynamic_cast<const ISocketable*>(&item);
  return socketable && Takes(item) && socketable->SupportsEquipmentType(*equipmentType);
}

// The extra requirement is optional: an empty function counts as fulfilled.
bool ItemSocketContainer::CanAddSocket() const {
  if (additionalAddingRequirement && !additionalAddingRequirement()) return false;
  return static_cast<int>(sockets.size()) < maxSocketAmount;
}

// Checks no limit and reports no change, so callers do what they need of both: TryAddSocket does
// both, and SetData checks the limit.
ItemSocket& ItemSocketContainer::AddSocket() {
  ItemSocket& socket = sockets.emplace_back(*this);
  // Forward changes of the socket, so that a listener of the container also learns of inserted and
  // extracted items.
  socket.Changed.Add(this, &ItemSocketContainer::CallChanged);
  return socket;
}

bool ItemSocketContainer::TryAddSocket() {
  if (!CanAddSocket()) return false;
  AddSocket();
  CallChanged();
  return true;
}

bool ItemSocketContainer::ContainsBoundItems() const {
  return std::ranges::any_of(sockets, [](const ItemSocket& socket) {
    return socket.InsertedItem() && socket.InsertedItem()->Bound();
  });
}

// Asks only Takes, not SupportsEquipmentType, so a saved item returns even if its type of
// equipment is no longer supported. Data with an empty id leads to an empty socket.
void ItemSocketContainer::Restore(ItemSocket& socket, const DefaultStackableData& data) const {
  auto item = data.baseItemId.empty() ? nullptr : ItemFiles::Instance()->GetItem(data);
  if (item && Takes(*item)) {
    socket.ForceInsertItem(item);
  } else {
    // Keep the data of an item that can't be created or is of the wrong kind, so that the next
    // GetData returns it unchanged.
    socket.UnknownItem = data;
  }
}

bool GemContainer::Takes(const ItemInstance& item) const {
  return dynamic_cast<const GemItem*>(&item) != nullptr;
}

std::vector<FixedStatModifier> GemContainer::GetStatModifiers() const {
  std::vector<FixedStatModifier> all;
  for (const ItemSocket& socket : Sockets()) {
    // The cast also gives null for an empty socket, so this one check covers both cases.
    auto* gem = dynamic_cast<GemItem*>(socket.InsertedItem().get());
    if (gem) all.insert(all.end(), gem->Modifiers().begin(), gem->Modifiers().end());
  }
  return all;
}

float GemContainer::GetGearScore() const {
  float score = 0;
  for (const ItemSocket& socket : Sockets()) {
    if (auto* gem = dynamic_cast<GemItem*>(socket.InsertedItem().get()))
      score += gem->GetGearScore();
  }
  return score;
}

std::string GemContainer::GetDescription() const {
  std::string text = Sockets().empty() ? "" : halfLine;
  for (const ItemSocket& socket : Sockets()) {
    // Compares addresses to find the last socket, which gets no separator after it.
    const bool isLast = &socket == &Sockets().back();
    if (auto* gem = dynamic_cast<const GemItem*>(socket.InsertedItem().get())) {
      text += DescribeInserted(*gem);
      for (const FixedStatModifier& each : gem->Modifiers()) {
        // The first modifier needs no line break, because DescribeInserted already ends with one.
        text += (&each == &gem->Modifiers().front() ? "" : "\n") + each.ToString();
      }
      // Adds a line of half height after a gem, to set its block of modifiers apart from the next
      // socket.
      if (!isLast) text += "<line-height=50%>\n<line-height=100%>";
    } else {
      text += "<sprite name=EmptySlot> " + Localize("EmptySlot");
    }
    if (!isLast) text += "\n";
  }
  return text;
}

std::vector<GemSlotData> GemContainer::GetData() const {
  std::vector<GemSlotData> records;
  for (const ItemSocket& socket : Sockets()) {
    // Start with the unknown record and overwrite it only if there is a gem. An empty socket thus
    // keeps what Restore put aside.
    GemSlotData& record = records.emplace_back(GemSlotData{true, socket.UnknownItem});
    if (auto* gem = dynamic_cast<GemItem*>(socket.InsertedItem().get())) {
      record.gemItemData = gem->GetDataT();
    }
  }
  return records;
}

// Replaces all present sockets. Locked records get no socket, so later ones move up: with a locked
// and then an unlocked record, the second one fills the first socket. Records beyond the maximum
// are skipped. The extra requirement for adding sockets isn't asked here.
void GemContainer::SetData(const std::vector<GemSlotData>& records) {
  Sockets().clear();
  for (const GemSlotData& record : records) {
    if (!record.unlocked || static_cast<int>(Sockets().size()) == MaxSocketAmount()) continue;
    Restore(AddSocket(), record.gemItemData);
  }
}

bool RuneContainer::Takes(const ItemInstance& item) const {
  return dynamic_cast<const RuneItem*>(&item) != nullptr;
}

// Lists the skills in the order of the sockets. Empty sockets add no entry, so an index in the
// list isn't always the index of a socket.
PassiveSkillsHolder::List RuneContainer::GetPassiveSkills() const {
  PassiveSkillsHolder::List passives;
  for (const ItemSocket& socket : Sockets()) {
    auto* rune = dynamic_cast<RuneItem*>(socket.InsertedItem().get());
    if (rune) passives.push_back(rune->PassiveSkill());
  }
  return passives;
}

std::vector<ItemSocketData> RuneContainer::GetData() const {
  std::vector<ItemSocketData> records;
  for (const ItemSocket& socket : Sockets()) {
    ItemSocketData& record = records.emplace_back(ItemSocketData{socket.UnknownItem});
    if (auto* rune = dynamic_cast<RuneItem*>(socket.InsertedItem().get())) {
      record.itemData = rune->GetDataT();
    }
  }
  return records;
}

void RuneContainer::SetData(const std::vector<ItemSocketData>& records) {
  Sockets().clear();
  for (const ItemSocketData& record : records) {
    // Rune records have no locked state, so nothing after this point could still be used and the
    // loop can stop.
    if (static_cast<int>(Sockets().size()) == MaxSocketAmount()) return;
    Restore(AddSocket(), record.itemData);
  }
}

// Ends with a line break, so callers append the details of the item directly.
std::string DescribeInserted(const ItemInstance& item) {
  return "<color=#" + GetHex(item.Rarity()->Color()) + "><sprite name=Rarity" +
         item.Rarity()->Name() + "> " + item.LocalizedName() + "\n</color>";
}

std::string RuneContainer::GetDescription() const {
  if (Sockets().empty()) return "";
  std::string text = halfLine;
  for (const ItemSocket& socket : Sockets()) {
    // Puts the break before each socket but the first, so the text doesn't end with an empty line.
    if (&socket != &Sockets().front()) text += "\n";
    if (auto* rune = dynamic_cast<RuneItem*>(socket.InsertedItem().get())) {
      text += DescribeInserted(*rune) + "<color=#989cbf>" +
              rune->ItemAssetT().PassiveSkillBase().GetDescription() + "</color>";
    } else {
      text += "<sprite name=EmptySlot> " + Localize("EmptyRuneSlot");
    }
  }
  return text;
}

}  // namespace game
