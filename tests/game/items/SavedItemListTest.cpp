/*
 * Tests how the contents of the bag reach the save file and come back from it. A test changes the
 * bag, writes it with Saved() and calls Restart() to see what a new load makes of the file. Where
 * a test plants a file or a settings entry itself, this has to happen before the load that shall
 * read it. Saved() gives the text without its checksum, so that it can be compared as plain JSON.
 */
#include "engine/device/Files.h"
#include "game/core/Checksum.h"
#include "game/core/SavedRecords.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

class SavedItems : public ItemsTest {
 protected:
  // Replaces single quotes by double quotes, so that tests can write JSON without backslashes.
  static std::string Quoted(std::string text) {
    std::ranges::replace(text, '\'', '"');
    return text;
  }
  // The record is stored as a JSON string within JSON, so its quotes get escaped: {'amount':2}
  // ends up as "{\"amount\":2}" in SerializedObject.
  static std::string Entry(const std::string& record) {
    return engine::ToJson(ObjectData{"", Quoted(record)});
  }
  // Writes pending changes first, as the file would otherwise lag behind the bag. A missing file
  // gives an empty text. Some tests call this just for the writing.
  std::string Saved() {
    settings.SyncToDisk();
    std::string text = engine::ReadFile(folder.path / (BagKey() + ".qvx")).value_or("");
    TakeChecksum(text);
    return text;
  }
  std::string BagKey() { return "Inventory" + player->Id(); }
};

TEST_F(SavedItems, KeepTheirPlaces) {
  Bag().Slots()[0].SetItem(Make("arrow", 3));
  Bag().Slots()[2].SetItem(Make("oath"));
  // The position in the list is the slot, so the empty slot 1 needs an entry, too. The oath has a
  // b of 1 although the test doesn't bind it.
  EXPECT_EQ(Saved(), R"({"Objects":[{"Type":"","SerializedObject":)"
                     R"("{\"baseItemId\":\"arrow\",\"amount\":3,\"locked\":false,\"b\":0}"},)"
                     R"({"Type":"","SerializedObject":""},{"Type":"","SerializedObject":)"
                     R"("{\"baseItemId\":\"oath\",\"amount\":1,\"locked\":false,\"b\":1}"}]})");
  auto bound = Make("arrow", 3);
  bound->SetBound(true);
  Bag().Slots()[0].SetItem(bound);
  Restart();
  EXPECT_EQ(Show(Bag()), "arrow 3, -, oath 1");
  EXPECT_TRUE(Bag().Slots()[0].Item()->Bound());
  EXPECT_TRUE(Bag().Slots()[2].Item()->Bound());
}

// A save file may come from a newer version of the game, with items that this version doesn't know.
// They must stay in the save file.
TEST_F(SavedItems, StayWhenTheGameDoesntKnowThem) {
  // The glow field must survive, and its two values tell the records apart.
  const std::string unknown[] = {Entry("{'baseItemId':'moonblade','amount':1,'glow':7}"),
                                 Entry("{'baseItemId':'sunblade','amount':1,'glow':8}")};
  SaveSystem::SaveText(BagKey(), "{\"Objects\":[" + unknown[0] + "," + unknown[1] + "," +
                                     Entry("{'baseItemId':'arrow','amount':2}") + "]}");
  EXPECT_EQ(Show(Bag()), "-, -, arrow 2");
  // The dust takes the place of unknown[0], which must then move to the end of the list, while
  // unknown[1] keeps place 1.
  Bag().Slots()[0].SetItem(Make("dust"));
  Restart();
  EXPECT_EQ(Show(Bag()), "dust 1, -, arrow 2");
  Bag().TryAddItem(Make("arrow"));
  EXPECT_THAT(Saved(), testing::HasSubstr("}," + unknown[1] + ",{"));
  EXPECT_THAT(Saved(), testing::EndsWith("," + unknown[0] + "]}"));

  // Restart as the newer version, which knows the moonblade.
  AddItem("moonblade", "ResourceItemBase", "'stackable': false");
  // The item must be defined before the restart, since the load looks up each record's item.
  itemFiles.Initialize();
  Restart();
  // The moonblade has lost its slot, so it comes back as overflow. After further frames and
  // changes there must still be exactly one, neither lost nor doubled.
  EXPECT_EQ(Bag().OverflowItemContainer().Items().size(), 1u);
  world.Frames(1);
  Bag().Slots()[5].SetItem(Make("relic"));
  world.Frames(1);
  EXPECT_EQ(Bag().GetAmount(Asset("moonblade")), 1);
}

TEST_F(SavedItems, AreSavedEvenIfAnotherListCantBeWritten) {
  // This function supplies the items for writing, so the exception arises within SyncToDisk, which
  // must go on to the other list.
  SavedItemList faulty("Faulty",
                       []() -> SavedItemList::Items { throw std::logic_error("faulty"); });
  SavedItemList sound("Sound", [this] { return SavedItemList::Items{Make("arrow")}; });
  faulty.SetDirty();
  sound.SetDirty();
  settings.SyncToDisk();
  EXPECT_EQ(sound.Load().size(), 1u);
}

TEST_F(SavedItems, SurviveDamagedFiles) {
  Bag().TryAddItem(Make("arrow", 5));
  Saved();
  // The cut-off text can't be parsed, so the five arrows can only come from the backup.
  engine::WriteFile(folder.path / (BagKey() + ".qvx"), "{\"Objects\":[{\"Ty");
  Restart();
  EXPECT_EQ(Show(Bag()), "arrow 5");

  // If the backup is damaged, too, the damaged file is kept under another name, so that a developer
  // may still repair it.
  Saved();
  // This text is longer than the one above, so the last check can't be met by a copy of the
  // earlier damaged file.
  for (const char* ending : {".qvx", ".qvx.backup"}) {
    engine::WriteFile(folder.path / (BagKey() + ending), "{\"Objects\":[{\"Type");
  }
  Restart();
  EXPECT_EQ(Show(Bag()), "");
  Saved();
  EXPECT_EQ(engine::ReadFile(folder.path / (BagKey() + "Damaged.qvx")), "{\"Objects\":[{\"Type");
}

TEST_F(SavedItems, MoveOutOfTheSettings) {
  // Without the file, the settings are the only source. The load must empty their entry, so after
  // the restart the arrows come from a file.
  SaveSystem::DeleteFile(BagKey());
  settings.SetString(BagKey(),
                     "{\"Objects\":[" + Entry("{'baseItemId':'arrow','amount':4}") + "]}");
  EXPECT_EQ(Show(Bag()), "arrow 4");
  EXPECT_EQ(settings.GetString(BagKey()), "");
  Restart();
  EXPECT_EQ(Show(Bag()), "arrow 4");
}

TEST_F(SavedItems, AreCompletedAfterAKillOfAnOlderVersion) {
  Bag().TryAddItem(Make("arrow", 5));
  const std::string bag = Saved();
  Bag().RemoveItem(*Bag().GetItems()[0]);
  Saved();
  // The bag's own file has no arrows by now, so the five arrows must come from this older text,
  // which wins over the file.
  engine::WriteFile(
      folder.path / "PendingItems.qvx",
      R"({"Objects":[{"key":")" + BagKey() + R"(","text":)" + engine::ToJson(bag) + "}]}");
  Restart();
  EXPECT_EQ(Show(Bag()), "arrow 5");
  Saved();
  EXPECT_FALSE(std::filesystem::exists(folder.path / "PendingItems.qvx"));
}

TEST_F(SavedItems, AreWrittenAgainAfterAFailure) {
  // A directory with contents blocks the name under which the new text is written first.
  std::filesystem::path obstacle = folder.path / (BagKey() + ".qvx.new");
  std::filesystem::create_directories(obstacle / "in the way");
  EXPECT_TRUE(Bag().TryAddItem(Make("arrow")));
  EXPECT_THAT(Saved(), testing::Not(testing::HasSubstr("arrow")));
  std::filesystem::remove_all(obstacle);
  // Nothing has changed the bag since the failure, so the list must have stayed marked as unsaved.
  EXPECT_THAT(Saved(), testing::HasSubstr("arrow"));
}

}  // namespace
}  // namespace game
