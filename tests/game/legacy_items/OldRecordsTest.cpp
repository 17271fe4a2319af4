// Tests that the game can still load and use the items that its older versions have saved.
#include <nlohmann/json.hpp>

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/legacy_items/Armor.h"
#include "tests/DamagedFile.h"
#include "tests/Rounds.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

// Replaces single quotes by double quotes, so that tests can write JSON without backslashes.
std::string Quoted(const std::string& record) { return Replace(record, "'", "\""); }

class OldRecords : public RealContentTest {
 protected:
  OldRecords() {
    SaveSystem::SetFolder(memory.path);
    LoadRegistries(assets);
  }

  // Takes a record in single quotes and passes it to the reader of older items. A record that
  // can't be read gives null, which Show turns into "nothing".
  static std::shared_ptr<Item> Read(const std::string& type, const std::string& record) {
    return ItemFiles::Instance()->OlderItems->TryRead({type, Quoted(record)});
  }
  // Returns the id of the item, or the name if it is still an item of an old kind, and the amount.
  // For example "topaz_uncommon x4" or "Fang x7". Returns "nothing" for a record that can't be
  // read.
  static std::string Show(const std::shared_ptr<Item>& item) {
    if (!item) return "nothing";
    auto* instance = dynamic_cast<const ItemInstance*>(item.get());
    auto* stack = dynamic_cast<const IHasAmount*>(item.get());
    const std::string what = instance ? instance->ItemAsset().Id() : item->Name();
    return what + (stack ? " x" + std::to_string(stack->Amount()) : "");
  }
  // A saved text contains JSON within JSON: the outer object holds the type and a string, and this
  // string holds the fields of the item. That is why the text is parsed twice.
  static engine::Json SavedFields(const Item& item) {
    ObjectData entry;
    engine::FromJson(item.GetSavedText(), entry);
    return engine::Json::parse(entry.SerializedObject);
  }
};

TEST_F(OldRecords, BecomeCurrentItems) {
  // An expected id means that the record became a current item, and an expected name means that it
  // stayed an item of an old kind. This can depend on more than the name: a GoldRaven of rarity 5
  // becomes the current item "2", but one of rarity 4 stays as it was. Likewise, the gem of rarity
  // 9 has no current counterpart and keeps its name "?".
  const struct {
    const char* type;
    const char* record;
    const char* expected;
  } cases[] = {
      // Early versions had only one kind of scroll, saved as "Scroll". Some versions wrote "Name"
      // and "Rarity" with capital letters.
      {"Scroll", "{'name':'Scroll','amount':3}", "3da33fa5-a7f8-42c4-a7c1-4a3f6a1c5364 x3"},
      {"ScrollOfOblivion", "{'Name':'ScrollOfOblivion','amount':1}",
       "31a96322-5a3b-496d-819b-68e7444e01e5 x1"},
      {"ChanceStone", "{'Name':'ChanceStone','Rarity':3,'amount':2,'Chance':10}",
       "0943ad3e-a16a-4c90-9688-47ab1a44789c x2"},
      {"ChanceStone", "{'name':'PowerfulChanceStone','rarity':4,'amount':1,'Chance':100}",
       "f0112152-1935-4bd7-b29a-be1d7578c7c4 x1"},
      // In old records, GemType had other numbers: 0 was the topaz. Records without a name are read
      // with the present numbers, in which 0 is the amethyst.
      {"Gem", "{'name':'SmallTopaz','rarity':2,'version':5,'GemType':0,'amount':4}",
       "topaz_uncommon x4"},
      {"Gem", "{'name':'','rarity':2,'version':5,'GemType':0,'amount':4}", "amethyst_uncommon x4"},
      {"Gem", "{'name':'RadiantTopaz','rarity':6,'version':7,'GemType':4,'amount':1}",
       "topaz_legendary x1"},
      {"Gem", "{'name':'?','rarity':9,'version':7,'GemType':4,'amount':1}", "? x1"},
      {"Artifact", "{'name':'GoldRaven','rarity':5,'ArtType':5}", "2 x1"},
      {"Artifact", "{'name':'GoldRaven','rarity':4,'ArtType':5}", "GoldRaven"},
      {"Artifact", "{'name':'BloodyRing','rarity':7,'ArtType':0}", "BloodyRing"},
      {"Potion",
       "{'name':'PotionOfGeneralDamagePer','rarity':7,'version':0,'amount':2,"
       "'Stat':{'name':22,'Value':10}}",
       "bb0f131c-1a7c-4041-ac42-ffa1228c5251 x2"},
      {"Potion", "{'name':'Any','rarity':2,'version':4,'amount':2,'Stat':{'name':3}}", "Any x2"},
      {"UniqueArmorPack", "{'name':'UniqueArmorPack','amount':1}",
       "88753799-a1d1-4eec-a54f-e688c3ddfd44 x1"},
      {"Fang", "{'name':'Fang','rarity':1,'amount':7}", "Fang x7"},
      {"SkillBook", "{'name':'Old','rarity':3,'version':4}", "SkillBookRank3"},
      {"SkillBook", "{'name':'','rarity':3,'version':4}", ""},
      // Unknown types and damaged records can't be read.
      {"SavableItem", "{'name':'Fang'}", "nothing"},
      {"Resource", "{'name':'Fang'}", "nothing"},
      {"Player", "{'name':'Fang'}", "nothing"},
      {"", "{'name':'Fang'}", "nothing"},
      {"Fang", "", "nothing"},
      {"Fang", "[]", "nothing"},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(Show(Read(each.type, each.record)), each.expected) << each.type << each.record;
  }
}

// Old save files contain these ids, so an item of the right kind must still exist for each of them.
TEST_F(OldRecords, ReferOnlyToExistingItems) {
  // Maps the exact class of the items to their ids.
  const std::map<std::string, std::vector<const char*>> ids = {
      {"GemItemBase",
       {"c4482018-9fbc-458f-a870-704937ac2c17", "05e6a235-3479-4fc4-b152-bf08f9c48834",
        "024e823b-6573-4507-a4a6-0f09021c3af2", "170c7e4e-9b7f-476c-8cce-8fd5041533da",
        "9758e73d-dfca-4c56-90e5-46cc55d39397", "d9988782-6ad7-4e9e-920e-d3ad5406eaa7",
        "67ba5910-d9fa-4106-aefc-e730aca6fd2e", "26424874-2752-42e8-bdae-9e94fdfb1dcf",
        "19cef495-7cee-4ee3-9cb0-cfc9b4d7c0c6", "cbf67796-25a3-4cd5-bd9a-caa2b9e7ef05",
        "f91a9e39-9f82-45ff-baa0-9a869fe2b0d4", "5c53f620-c402-44a8-9ef3-0af1d69325c7",
        "2f455502-2acb-4afa-932c-bdb37987129b", "bfe779fb-a74b-4d27-a5c2-c07c78f36513",
        "66aae355-7473-4d0d-a411-f83898c73480", "dd805646-ed76-4735-892b-ea35b217ffc2",
        "f698bd11-42b4-4e6a-a7af-ac3a53e7bf7f", "d7d62d81-f97c-430b-b486-61a6935fc64b",
        "5e629468-d732-45c5-a789-4fecb8f0b0f4", "8b723790-fcc2-411a-a741-506c360189b0",
        "af6f2987-1ae1-4ab4-8725-bd81a2bc4f9e", "26c4a8c7-8cc2-4c56-a6ba-0e01948759d7",
        "b0e56b91-7deb-408c-9d7c-b5c2cceff4d6", "0812d754-7c07-450e-9af3-038b12615e34",
        "632c163c-7aec-43ae-8f7d-7b03df097001", "500b5350-9fd6-4343-ac95-afb337e65a10",
        "7cd36d1c-2b31-45f1-80d9-ec028d899ca2", "809d0c96-7ff0-49f9-b13a-851577d6380a",
        "bbb18d4e-747c-4d25-90a6-4b61062f6996", "06648b1b-1974-4907-8be4-e3cb26ee6bc8",
        "3c42d52c-cfe6-40d7-81af-ad6003931dc4", "6bc0cc7b-77e8-4afd-90fc-d1b1d0760c5f",
        "7dfaed0d-2afe-466f-ba82-54ccac9801e9", "716b8723-310e-4b65-b8a4-9c233343d864",
        "c8c7be72-5f48-4354-9a3e-e1670cf12024", "d41264c2-4e0c-46b5-b838-7c9e4dd41c96",
        "b07c9af9-8a07-41c2-bd89-e825fdbdf10e", "bf36a7a7-1ced-4229-9c71-3d11f9b8b932",
        "7eca6d5d-1d76-483f-8e58-dee1441d137c", "c32d796b-c8bd-4b8c-94a7-d3a88064599a",
        "72288d67-4a8b-49fa-b308-ceabe3b7b54e", "ef7c9a7f-898c-4a6d-8b10-0c21ff7b4714"}},
      {"FoodItemAsset",
       {"47fc87c8-f999-45d0-aadc-f247390dad5b", "68817523-528b-4fa1-bf27-e617bf3dd4c4",
        "ebb061c3-4d64-4708-b889-7e4422ee13ee", "bb0f131c-1a7c-4041-ac42-ffa1228c5251",
        "c5884ebf-a4e7-4b37-b0f8-5ebc38321b76", "ae088a62-09ee-4aa1-a5bb-5c85fb8dfd8f",
        "5099bb68-504d-4bfe-b602-641e5a51f750", "b51c1ce0-be43-43da-8c20-549cc08d8930",
        "ced6b9aa-35e5-4d86-b77a-8fa9fc336475", "740baf46-23d7-454c-857d-20011db06ceb",
        "e889a4ee-2dd2-4d22-930b-15afbaf53955", "ac42942b-5202-44a8-aab0-6ba1d95bbe1a",
        "6ad2d3bc-7a52-492a-8f3f-f27059d24d39", "27760360-3f8b-4ee3-8f89-a20ce5e24d23",
        "ae898eb7-1cc7-4959-989b-5cfdb9d3e8ad", "54fcfe95-fdd9-4574-9d84-d882f70e4ae5",
        "39696aa6-f2ff-490d-a2dd-fac91dacb38c", "83ce212e-2b90-4b61-aff7-dfb6d3d43c70",
        "2c271129-a637-4728-817a-4939e6f2c6c8", "19fa994f-a5e7-4243-a0a2-b8b3ddd57f4d"}},
      {"ChanceStoneItemBase",
       {"f0112152-1935-4bd7-b29a-be1d7578c7c4", "0943ad3e-a16a-4c90-9688-47ab1a44789c"}},
      {"ResourceItemBase",
       {"cd49d63a-ef2d-4f3f-9b8d-66ffdce462e6", "e4208216-413f-439f-bac2-6b547252d641",
        "9d8faee7-b8eb-4e1e-83e1-ff9cb3a2e335", "69ac8490-eb36-469c-8e7f-8b8fdcd63521",
        "6ae9eeed-ac38-4549-93f9-59079c9d8dff", "3da33fa5-a7f8-42c4-a7c1-4a3f6a1c5364",
        "31a96322-5a3b-496d-819b-68e7444e01e5"}},
      {"ChestItemAsset",
       {"8424709f-1587-44de-b6da-8c86508b79b4", "9025bcbd-e721-4331-9559-ce718cddf55e",
        "88753799-a1d1-4eec-a54f-e688c3ddfd44"}},
      {"EquipmentItemBase", {"2"}}};
  std::size_t count = 0;
  for (const auto& [kind, list] : ids) {
    count += list.size();
    for (const char* id : list) {
      const auto* asset = ItemFiles::Instance()->TryGetItemBase(id);
      // Stops the test here if the item is missing, because the next line dereferences it.
      ASSERT_TRUE(asset) << id;
      // Compares the class of the object itself, so an item of a derived class would fail, too.
      EXPECT_EQ(engine::PlainName(typeid(*asset)), kind) << id;
    }
  }
  // The sum of 42 gems, 20 foods, 2 chance stones, 7 resources, 3 chests and 1 piece of equipment.
  // It fails if an id is dropped from the lists by mistake.
  EXPECT_EQ(count, 75u);
}

TEST_F(OldRecords, ConvertArmourFromEveryVersion) {
  // Each record shows one step of the conversion, but it also goes through the steps of all later
  // versions. For example, the record of version 2 has its level halved from 10 to 5, just as the
  // record of version 11 has it halved from 7 to 3, rounded down. The same special modifier of 20
  // becomes 5 for rarity 3, but 0 for rarity 1.
  const struct {
    const char* record;
    const char* expected;  // only the fields that are checked
  } cases[] = {
      {"{'version':11,'lvl':7}", "{'lvl':3}"},
      // Version 2 had other stats, such as critical damage, which is now part of the critical
      // rating. The values of version 2 also included the growth with the level.
      {"{'version':2,'lvl':10,'rarity':1,'Stats':[{'name':9,'Value':1},{'name':5,'Value':4}]}",
       "{'lvl':5,'Stats':[],'mainModifiers':[],'baseMainModifiers':"
       "[{'name':7,'Value':4.17},{'name':5,'Value':1}]}"},
      // Up to version 3, speed was a main stat. Now it is a special modifier.
      {"{'version':3,'rarity':7,'mainModifiers':[{'name':14,'Value':5,'MaxValue':20}]}",
       "{'specialModifiers':[{'name':14,'Value':5,'MinValue':5,'MaxValue':10}]}"},
      {"{'version':4,'enchantment':20}", "{'enchantment':7}"},
      {"{'version':4,'enchantment':3}", "{'enchantment':3}"},
      {"{'version':7,'rarity':3,'specialModifiers':[{'name':0,'Value':20,'ModifierType':1},"
       "{'name':1,'Value':20,'ModifierType':1}]}",
       "{'specialModifiers':[{'name':0,'Value':5},{'name':1,'Value':5}]}"},
      {"{'version':7,'rarity':1,'specialModifiers':[{'name':0,'Value':20,'ModifierType':1}]}",
       "{'specialModifiers':[{'name':0,'Value':0}]}"},
      // Up to version 9, a socket contained the whole record of its gem. There were also locked
      // sockets, which no longer exist.
      {"{'version':9,'gemSlots':[{'Status':2,'Gem':{'name':'SmallRuby','rarity':2,'version':7,"
       "'GemType':1,'amount':1}},{'Status':1},{'Status':0}]}",
       "{'gemSlots':[],'gemSlotsData':[{'unlocked':true,'gemItemData':"
       "{'baseItemId':'ruby_uncommon','amount':1}},"
       "{'unlocked':true,'gemItemData':{'baseItemId':''}}]}"},
      // Records without a name aren't converted. The game never had such items, so their values
      // don't matter.
      {"{'name':'','version':2,'lvl':10}", "{'lvl':10}"},
  };
  // Returns whether "all" contains everything that "wanted" contains.
  const std::function<bool(const engine::Json&, const engine::Json&)> has =
      [&has](const engine::Json& all, const engine::Json& wanted) {
        // Converted values are results of float arithmetic, such as 4.17, so they are compared
        // with a tolerance.
        if (wanted.is_number()) return std::abs(all.get<double>() - wanted.get<double>()) < 0.001;
        // Texts, booleans and null have no parts to compare and must be equal.
        if (!wanted.is_structured()) return all == wanted;
        // An object may have more fields than wanted, but a list must have the same length. So
        // "'Stats':[]" demands that the list is really empty.
        if (wanted.is_array() && all.size() != wanted.size()) return false;
        for (const auto& [key, value] : wanted.items()) {
          // For a list, items() returns the indexes as text, so they are turned back into numbers.
          // They are in range because the lengths have been compared above. For an object,
          // contains must be asked first, because a constant JSON object can't be indexed with a
          // key that it lacks.
          const engine::Json* found = wanted.is_array()   ? &all[std::stoul(key)]
                                      : all.contains(key) ? &all[key]
                                                          : nullptr;
          if (!found || !has(*found, value)) return false;
        }
        return true;
      };
  for (const auto& each : cases) {
    std::string record = each.record;
    // Adds a name right after the opening brace, because a record without a name wouldn't be
    // converted. The case that starts with its own empty name is left alone.
    if (!record.starts_with("{'name'")) record.insert(1, "'name':'OldSword',");
    auto armor = Read("Armor", record);
    ASSERT_TRUE(armor) << record;
    const engine::Json saved = SavedFields(*armor);
    EXPECT_TRUE(has(saved, engine::Json::parse(Quoted(each.expected))))
        << record << "\nbecame " << saved;
    // This also holds for the record without a name: its fields stay the same, but it is saved
    // with the latest version.
    EXPECT_EQ(saved["version"], 12);
    // Reading the converted record again must change nothing.
    EXPECT_EQ(SavedFields(*Read("Armor", saved.dump())), saved);
  }
}

// The type names of all old kinds, as they stand in the records, with the latest version of each.
// The tests below use it to check the saved version and to make records of every version from 0 up
// to the latest. When the version of a kind is raised, its number must be raised here, too. The
// map is sorted by name, so adding a kind also changes which kinds the random rounds below pick.
const std::map<std::string, int> kindsAndVersions = {{"Armor", 12},
                                                     {"Artifact", 6},
                                                     {"Gem", 7},
                                                     {"Currency", 0},
                                                     {"Potion", 4},
                                                     {"SkillBook", 5},
                                                     {"ChanceStone", 5},
                                                     {"KeyOfPower", 4},
                                                     {"ScrollOfTransferring", 4},
                                                     {"MagicDust", 0},
                                                     {"MagicSubstance", 0},
                                                     {"LightEssence", 0},
                                                     {"Rock", 0},
                                                     {"ScrollOfOblivion", 0},
                                                     {"WolfSkin", 0},
                                                     {"Fang", 0},
                                                     {"Bone", 0},
                                                     {"Carrot", 0},
                                                     {"MeatBone", 0},
                                                     {"FishSkeleton", 0},
                                                     {"AbsurdHat", 0},
                                                     {"CoodTreeBranch", 0},
                                                     {"CureForEverything", 0},
                                                     {"FredsPackage", 0},
                                                     {"RobertsChest", 0},
                                                     {"RebeccasVase", 0},
                                                     {"GemPack", 0},
                                                     {"SkillBookPack", 0},
                                                     {"UniqueArmorPack", 0},
                                                     {"RandomArmor", 0},
                                                     {"RandomArtifact", 0},
                                                     {"RandomPotion", 0},
                                                     {"RandomGem", 0},
                                                     {"RandomSkillBook", 0}};

TEST_F(OldRecords, AreSavedInTheirLatestVersion) {
  // The cast gives access to the list of items. It throws if the reader of older items isn't the
  // database.
  const auto& database = dynamic_cast<const ItemDatabase&>(*ItemFiles::Instance()->OlderItems);
  for (const auto& entry : database.items.List()) {
    const auto item = database.GetItemCopy(entry.Key);
    // A kind that isn't in the map makes at() throw, so a new kind can't be forgotten.
    EXPECT_EQ(SavedFields(*item)["version"], kindsAndVersions.at(item->Type())) << entry.Key;
  }
}

// Returns a record with the fields of all kinds of items. Each kind reads only its own fields.
std::string RecordOf(const std::string& kind, int version) {
  // Doubled braces stand for single ones, because {0} and {1} are the places for the kind and the
  // version. Some things appear in both their older and their newer form, such as "gemSlots" and
  // "gemSlotsData", so that armour of each version finds the fields that it knows.
  return Format(
      R"({{"name":"{0}","rarity":3,"Unique":true,"version":{1},"locked":true,"ArmorType":8,"lvl":4,)"
      R"("enchantment":5,"baseMainModifiers":[{{"name":0,"Value":4,"ModifierType":0}}],)"
      R"("specialModifiers":[{{"name":14,"Value":20,"ModifierType":1}}],"maxDurability":140,)"
      R"("currentDurability":30,"gemSlotsData":[{{"unlocked":true,"gemItemData":)"
      R"({{"baseItemId":"ruby_rare","amount":1}}}}],"Stats":[{{"name":9,"Value":7}}],)"
      R"("mainModifiers":[{{"name":5,"Value":7}}],"gemSlots":[{{"Status":2,"Gem":{{"name":"x",)"
      R"("GemType":1,"rarity":2,"amount":1}}}}],"ArtType":6,"GemType":3,"modifiers":[],"amount":2,)"
      R"("CurrencyType":1,"Stat":{{"name":3,"Value":7}},"Duration":60,"Rank":3,"SkillName":"s",)"
      R"("Chance":10}})",
      kind, version);
}

// Tests with a whole saved bag, which goes through the file on disk and a newly created player,
// and not only through the reader of single records.
class OldSave : public RealHeroTest {
 protected:
  std::filesystem::path File() { return memory.path / (Bag().SaveKey() + ".qvx"); }
  // Acts as if the game was closed and then started with this text as the saved bag. Returns the
  // text that the game saves for the bag afterwards.
  std::string Reload(const std::string& saved) {
    // The path depends on the key of the bag, so it must be taken while the old player still
    // exists.
    const auto file = File();
    player->Object().Destroy();
    Run(0.02);
    // Whatever the old player still had to save must be on disk before the file is replaced.
    // Otherwise it could be written later, over the text of the test.
    SaveSystem::Settings().SyncToDisk();
    engine::WriteFile(file, saved);
    // The backup still has the bag from before. Without it, the given text is the only one that
    // can be loaded.
    std::filesystem::remove(file.string() + ".backup");
    player =
        assets.Get<engine::Template>("characters/players/warrior")->CreateAt({0, 20}).Get<Player>();
    Run(0.1);
    // Reports a change of each item, so that the bag is saved again. Otherwise the file could
    // still contain the given text, and a comparison with it would prove nothing.
    for (const auto& item : Bag().GetItems()) item->CallChanged();
    Run(0.02);
    SaveSystem::Settings().SyncToDisk();
    return engine::ReadFile(file).value();
  }
};

TEST_F(OldSave, KeepsEachKindOfItemFromEachVersion) {
  // Load a bag with records of all kinds and versions. The first record is of an unknown kind and
  // must stay as it is.
  std::vector<ObjectData> records;
  // Version 0 and the latest version are both included, so armour alone gives 13 records. Together
  // there are 81.
  for (const auto& [kind, last] : kindsAndVersions) {
    for (int version = 0; version <= last; ++version) {
      records.push_back({kind, RecordOf(kind, version)});
    }
  }
  const ObjectData unknown{"Moonstone", R"({"name":"moon"})"};
  const std::size_t places = Bag().Slots().size();
  // One place less than the bag has, because the unknown record is loaded each time as well. With
  // 30 places, for example, the 81 records would be loaded in groups of 29, 29 and 23.
  for (std::size_t begin = 0; begin < records.size(); begin += places - 1) {
    const auto end = std::min(begin + places - 1, records.size());
    std::string text = "{\"Objects\":[" + engine::ToJson(unknown);
    for (std::size_t i = begin; i < end; ++i) text += "," + engine::ToJson(records[i]);
    const std::string saved = Reload(text + "]}");
    // The unknown record isn't counted among the items, though it stays in the saved text. The
    // count also shows that no record was lost or merged into the stack of another.
    EXPECT_EQ(Bag().GetItems().size(), end - begin);
    EXPECT_TRUE(saved.starts_with("{\"Objects\":[" + engine::ToJson(unknown) + ",")) << saved;
    // The first loading may convert the records, so its result can differ from the given text. A
    // second loading has nothing left to convert and must save exactly the same.
    EXPECT_EQ(Reload(saved), saved);
  }
}

// However a record is damaged, the records before and after it must still be read.
TEST_F(OldRecords, NeverCrashWhenTheyAreDamaged) {
  const std::string neighbour = engine::ToJson(ObjectData{"Fang", RecordOf("Fang", 0)});
  int read = 0;
  for (int seed = 0; seed < engine::Rounds(5000); ++seed) {
    SCOPED_TRACE(seed);
    // The number of the round is the seed, so a round that fails can be repeated with the number
    // shown by the trace.
    engine::SeededRandom random(seed);
    auto kind = kindsAndVersions.begin();
    // A map has no access by index, so the iterator is moved forward by a random number of kinds.
    std::advance(kind, random.Next(static_cast<int>(kindsAndVersions.size())));
    ObjectData record{kind->first, RecordOf(kind->first, random.Next(kind->second + 1))};
    // In about one of ten rounds the name of the type is damaged, and otherwise the fields.
    std::string& damaged = random.Next(10) == 0 ? record.Type : record.SerializedObject;
    damaged = engine::Mutate(damaged, random);
    // The damaged text is written as a JSON string, with its special characters escaped. So the
    // list around it stays valid, and only the one record is broken.
    SaveSystem::SaveText("Old", "{\"Objects\":[" + neighbour + "," + engine::ToJson(record) + "," +
                                    neighbour + "]}");
    SavedItemList file("Old", [] { return SavedItemList::Items(); });
    const auto items = file.Load();
    // A record that can't be read must leave an empty entry in its place, so that the entries
    // after it don't move up.
    ASSERT_EQ(items.size(), 3u);
    ASSERT_TRUE(items[0] && items[2]);
    const auto& item = items[1];
    // It is fine if the damaged record can't be read. If it can, the item may have strange values,
    // and the calls below must cope with them.
    if (!item) continue;
    ++read;
    // The results of these calls are ignored, as there is no right value for a damaged item. They
    // must only return without a crash.
    item->GetInspectableData(nullptr);
    item->GetPrice(CurrencyType::Crystals);
    item->Clone()->GetSavedText();
    if (auto* armor = dynamic_cast<Armor*>(item.get())) {
      armor->GetStatModifiers();
      armor->GetRepairPrice();
      armor->GemContainer().GetNextSocketPrice();
      // Each of the two numbers fits into an int of 32 bits, but their sum doesn't. So the
      // durability must be kept within its limits, even if the record has a damaged maximum.
      armor->DealDamage(1'000'000'000);
      armor->RepairPartially(2'000'000'000);
      // Asked again, because the durability has changed since the first call.
      armor->GetStatModifiers();
    }
  }
  // Makes sure that enough damaged records could still be read, because the calls above are
  // skipped for the others. Both this limit and the number of rounds go through Rounds, so they
  // change together.
  EXPECT_GT(read, engine::Rounds(500));
}

TEST_F(OldSave, OldArmourShowsItsSockets) {
  // The armour has two open sockets: the first holds a ruby, and the second has no gem data at
  // all, which must count as empty.
  Reload("{\"Objects\":[" +
         engine::ToJson(ObjectData{
             "Armor", Quoted("{'name':'OldSword','rarity':3,'version':12,'ArmorType':8,'lvl':1,"
                             "'gemSlotsData':[{'unlocked':true,'gemItemData':{'baseItemId':"
                             "'ruby_rare','amount':1}},{'unlocked':true}]}")}) +
         "]}");
  const std::string text = Bag().Slots()[0].Item()->GetInspectableData(player).DescriptionText();
  // The expected name is taken from the current ruby, so the test doesn't depend on the wording of
  // the localization.
  EXPECT_THAT(text, testing::HasSubstr(Make("items/gems/ruby_rare")->LocalizedName()));
  EXPECT_THAT(text, testing::HasSubstr("<sprite name=EmptySlot> " + Localize("EmptySlot")));
}

TEST_F(OldSave, OldArmourCanBeWornAndRepairedAndWearsOut) {
  Reload("{\"Objects\":[" +
         engine::ToJson(ObjectData{"Armor", Quoted("{'name':'OldSword','rarity':3,'version':12,"
                                                   "'ArmorType':8,'lvl':1,'maxDurability':12,"
                                                   "'currentDurability':3,'baseMainModifiers':"
                                                   "[{'name':0,'Value':4}]}")}) +
         "]}");
  // Shares the ownership of the sword, so it stays valid when it moves from the bag to the
  // equipment.
  auto sword = std::dynamic_pointer_cast<Armor>(Bag().Slots()[0].Item());
  ASSERT_TRUE(sword);
  auto& worn = *player->Object().Get<Equipment>();
  // The hero starts with a weapon in the main hand. It must be taken off first, so that the damage
  // measured next has no part that comes from a weapon.
  worn.RemoveItem(*worn.GetItemInSlot(EquipmentSlotTypeEnum::MainHand));
  const float unarmed = player->Stats().GetStatValue(StatName::MaxDamage);
  worn.Equip(sword);
  ASSERT_TRUE(worn.Contains(*sword));
  // The sword adds 13.2 damage: 4 from its record, times 1.1 for its level, times 3 for its rarity.
  EXPECT_NEAR(player->Stats().GetStatValue(StatName::MaxDamage), unarmed + 13.2f, 0.1f);
  const float before = sword->GetTotalGearScore();
  sword->Enchant();
  EXPECT_GT(sword->GetTotalGearScore(), before);
  // The sword has 3 of 12 points of durability, so there is something to repair.
  EXPECT_GT(sword->GetRepairPrice(), 0);
  // GetPrice multiplies 16 for the rarity, 1.1 for the enchantment, 1.1 for the level, and a fixed
  // factor of 10 for prices in gold.
  EXPECT_EQ(sword->GetPrice(CurrencyType::Gold), 193);
  EXPECT_EQ(sword->GetMeltResource().Amount(), 4);

  // More than the 3 points that the record has left, so the sword breaks.
  sword->DealDamage(5);
  EXPECT_TRUE(sword->IsBroken());
  // Breaking also lowers the maximum of 12, by one or two points. The test accepts both.
  EXPECT_GE(sword->MaxDurability(), 10);
  EXPECT_LE(sword->MaxDurability(), 11);
  // The sword is still worn, but while it is broken it must add nothing to the damage.
  EXPECT_EQ(player->Stats().GetStatValue(StatName::MaxDamage), unarmed);
  sword->Repair();
  // The repair has filled the durability up to the new maximum, so 2 points less are expected
  // below. With a maximum of 11, for example, that is 9.
  sword->DealDamage(2);
  // Old armour raises no event when it loses durability, but the loss must be saved, too.
  EXPECT_THAT(sword->GetSavedText(),
              testing::HasSubstr("\\\"currentDurability\\\":" +
                                 std::to_string(sword->MaxDurability() - 2)));
}

}  // namespace
}  // namespace game
