// Measures how fast items and other objects become JSON. "GeneralJson" in names means the JSON
// library, used directly. "EngineJson" means the engine's own functions, which use the fields that
// classes list in Describe.
#include <nlohmann/json.hpp>

#include "engine/device/Cipher.h"
#include "engine/device/Random.h"
#include "game/core/CachedPrefsValue.h"
#include "game/core/SavedRecords.h"
#include "game/devtools/CustomJson.h"
#include "game/devtools/experiments/Experiment.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game::Testing {
namespace {

using Json = nlohmann::ordered_json;

// Compares ways to turn records and items into JSON, some started by a key or a call and others
// running in Awake or in each frame. The JSON library writes a record through its to_json
// function, the engine through Describe and CustomJson through JsonProperties, so the compared
// types list their fields more than once. SerializationTest creates its items in Awake and then
// writes them again in each frame, with the results kept in string fields. The long ids made here
// are 16 random bytes, written as 32 hexadecimal digits.
std::string MakeLongId() { return engine::ToHex(engine::RandomBytes(16)); }

// Compares how long it takes to create items and to create assets of items.
class CreateItemsTest : public Experiment {
 public:
  void CreateItems() {
    SimpleStopwatch stopwatch("CreateItems");
    // Adds to the items of earlier runs, so two runs with an amount of 100 leave 200. Keeping them
    // also keeps their destruction out of the measured time.
    for (int i = 0; i < amount; ++i) items.push_back(itemAsset->GetItemInstance());
  }
  void CopyItemAsset() {
    SimpleStopwatch stopwatch("CopyItemAsset");
    for (int i = 0; i < amount; ++i) {
      itemAssets.push_back(engine::ClassOf(*itemAsset)->create());
    }
  }

  static void Describe(engine::Description<CreateItemsTest>& d) {
    d.Field("amount", &CreateItemsTest::amount)
        .Needed("itemAsset", &CreateItemsTest::itemAsset)
        .Method("CreateItems", &CreateItemsTest::CreateItems)
        .Method("CopyItemAsset", &CreateItemsTest::CopyItemAsset);
  }

 protected:
  void Update() override {
    if (WasPressed(engine::Key::Q)) CreateItems();
    if (WasPressed(engine::Key::W)) CopyItemAsset();
  }

 private:
  int amount = 100;
  engine::Ref<ItemAsset> itemAsset;
  std::vector<std::shared_ptr<Item>> items;
  std::vector<std::unique_ptr<engine::Authored>> itemAssets;
};
ENGINE_CLASS(CreateItemsTest);

// Lists its fields twice, for CustomJson and for the engine. Both lists have to name the same
// fields, or the two timings would no longer measure the same work.
struct TestClass {
  int lvl = 10;
  std::string desc = "hah";
  float exp = 112;
  std::vector<int> numbers{1, 2, 3, 4, 5};

  static std::vector<CustomJsonProperty<TestClass>> JsonProperties() {
    return {CustomJson::Property("lvl", &TestClass::lvl),
            CustomJson::Property("desc", &TestClass::desc),
            CustomJson::Property("exp", &TestClass::exp),
            CustomJson::Property("numbers", &TestClass::numbers)};
  }
  static void Describe(engine::Description<TestClass>& d) {
    d.Field("lvl", &TestClass::lvl)
        .Field("desc", &TestClass::desc)
        .Field("exp", &TestClass::exp)
        .Field("numbers", &TestClass::numbers);
  }
};

class CustomJsonTesting : public Experiment {
 public:
  void Serialize() {
    SimpleStopwatch stopwatch;
    // Builds a new object in each round, as SerializeEngineJson does, so that this cost is the
    // same on both sides. Only the last result is kept.
    for (int i = 0; i < iterations; ++i) result = customJson.ToJson(TestClass());
  }
  void SerializeEngineJson() {
    SimpleStopwatch stopwatch;
    for (int i = 0; i < iterations; ++i) engineJsonResult = engine::ToJson(TestClass(), true);
  }

  static void Describe(engine::Description<CustomJsonTesting>& d) {
    d.Field("iterations", &CustomJsonTesting::iterations)
        .Method("Serialize", &CustomJsonTesting::Serialize)
        .Method("SerializeEngineJson", &CustomJsonTesting::SerializeEngineJson);
  }

 protected:
  void Update() override {
    if (WasPressed(engine::Key::Q)) Serialize();
    if (WasPressed(engine::Key::W)) SerializeEngineJson();
  }

 private:
  int iterations = 100;
  CustomJson customJson;
  std::string result;
  std::string engineJsonResult;
};
ENGINE_CLASS(CustomJsonTesting);

struct ItemRecord {
  std::string id;
  int itemLvl = 0;
  int other = 0;

  static void Describe(engine::Description<ItemRecord>& d) {
    d.Field("id", &ItemRecord::id)
        .Field("itemLvl", &ItemRecord::itemLvl)
        .Field("other", &ItemRecord::other);
  }
};
// The library finds this function by its name and by the namespace of the record, so it has to
// stay beside ItemRecord.
void to_json(Json& json, const ItemRecord& record) {
  // A list of pairs that start with a text becomes a JSON object, and the ordered type keeps the
  // sequence id, itemLvl, other.
  json = {{"id", record.id}, {"itemLvl", record.itemLvl}, {"other", record.other}};
}
void from_json(const Json& json, ItemRecord& record) {
  // Relies on the order of the fields in ItemRecord. A missing key makes at() throw, so the record
  // isn't filled in part.
  record = {json.at("id"), json.at("itemLvl"), json.at("other")};
}

class GeneralJsonTest : public Experiment {
 public:
  static void Describe(engine::Description<GeneralJsonTest>&) {}

 protected:
  void Awake() override {
    engine::Random& random = engine::SharedRandom();
    for (int i = 0; i < 10; ++i) {
      itemsData.push_back({MakeLongId(), random.Range(1, 201), random.Range(1, 10)});
    }
    const std::string text = Json(itemsData).dump();
    Print(text);
    const Json read = Json::parse(text);
    itemsData = read.get<std::vector<ItemRecord>>();
    try {
      // The array holds objects and not strings, so this conversion throws on the first record,
      // and the handler prints null.
      read.get<std::vector<std::string>>();
    } catch (const Json::exception&) {
      Print("null");
    }
  }

 private:
  std::vector<ItemRecord> itemsData;
};
ENGINE_CLASS(GeneralJsonTest);

// Converts a thousand records with long ids and a thousand with short ids to JSON in each frame, so
// that a profiler can compare the two.
class SerializationSpeedTest : public Experiment {
 public:
  static void Describe(engine::Description<SerializationSpeedTest>&) {}

 protected:
  void Awake() override {
    engine::Random& random = engine::SharedRandom();
    for (int i = 0; i < 1000; ++i) {
      // The third field isn't given and stays 0. These ids have 32 characters and those below at
      // most 3, so the length of the id is what sets the two lists apart.
      longIdsData.Objects.push_back({MakeLongId(), random.Range(1, 200)});
      shortIdsData.Objects.push_back({std::to_string(random.Range(1, 500)), random.Range(1, 200)});
    }
  }
  void Update() override {
    engine::ToJson(longIdsData);
    engine::ToJson(shortIdsData);
  }

 private:
  Envelope<ItemRecord> longIdsData;
  Envelope<ItemRecord> shortIdsData;
};
ENGINE_CLASS(SerializationSpeedTest);

// Saves a list of items in three ways: as a list of JSON strings, as one JSON document, and by
// reusing the texts that the items have kept since they were last saved.
class SerializationTest : public Experiment {
 public:
  void SerializeItemsComposite() {
    // The item texts are JSON already and go in as strings, so their quotes are escaped: {"a":1}
    // becomes "{\"a\":1}".
    compositeData = engine::ToJson(Envelope<std::string>{GetTexts()});
  }
  void SerializeItemsCompositeGeneralJson() { generalJsonData = Json(GetTexts()).dump(); }
  void SerializeItemsCompositeCached() {
    std::vector<std::string> texts;
    for (const auto& item : items) texts.push_back(item->GetSavedText());
    compositeCachedData = engine::ToJson(Envelope<std::string>{std::move(texts)});
  }
  void SerializeItemsGeneralJson() {
    // Starts as an array, so that an empty list gives [] and not null.
    Json all = Json::array();
    // Parsing each text first nests the items as real objects without escaped quotes, at the price
    // of reading them all again.
    for (const std::string& text : GetTexts()) all.push_back(Json::parse(text));
    generalJsonData = all.dump();
  }
  void SerializeDirectrly() { directData = engine::ToJson(Envelope<PrefData<int>>{dataList}); }
  void SerializeGeneralJson() {
    Json all = Json::array();
    for (const auto& each : dataList) all.push_back({{"key", each.key}, {"value", each.value}});
    generalJsonData = all.dump();
  }
  void SerializeEngineJson() {
    SerializeItemsComposite();
    Print(compositeData);
  }

  static void Describe(engine::Description<SerializationTest>& d) {
    d.Field("assets", &SerializationTest::assets)
        .Field("dataList", &SerializationTest::dataList)
        .Method("SerializeItemsComposite", &SerializationTest::SerializeItemsComposite)
        .Method("SerializeItemsCompositeGeneralJson",
                &SerializationTest::SerializeItemsCompositeGeneralJson)
        .Method("SerializeEngineJson", &SerializationTest::SerializeEngineJson);
  }

 protected:
  void Awake() override {
    for (const auto& asset : assets) items.push_back(asset->GetItemInstance());
  }
  void Update() override {
    {
      // The braces around it end this stopwatch before the next one starts, so the two times don't
      // overlap.
      SimpleStopwatch stopwatch("EngineJson");
      SerializeItemsComposite();
    }
    SimpleStopwatch stopwatch("GeneralJson");
    SerializeItemsCompositeGeneralJson();
  }

 private:
  // Asks the items for their data anew on each call, so this cost is part of both times taken in
  // Update.
  std::vector<std::string> GetTexts() const {
    std::vector<std::string> texts;
    for (const auto& item : items) texts.push_back(item->GetSerializedData());
    return texts;
  }

  std::vector<engine::Ref<ItemAsset>> assets;
  std::vector<PrefData<int>> dataList;
  std::vector<std::shared_ptr<ItemInstance>> items;
  // Three methods write generalJsonData, so it holds the result of the one called last.
  std::string directData, compositeData, compositeCachedData, generalJsonData;
};
ENGINE_CLASS(SerializationTest);

}  // namespace
}  // namespace game::Testing
