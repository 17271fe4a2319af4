// Checks everything in content/: each file loads, and every key that JSON or C++ code names exists.
// The message of a failure tells the file, and the place in that file.
#include <fstream>
#include <nlohmann/json.hpp>
#include <regex>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/content/ClassInfo.h"
#include "engine/content/Enum.h"
#include "engine/content/Json.h"
#include "engine/content/Writer.h"
#include "engine/device/Unicode.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteSeries.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/graphics/animation/AnimatorController.h"
#include "engine/graphics/animation/SpriteClip.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "game/Program.h"
#include "game/characters/Tag.h"
#include "game/characters/damage/HitData.h"
#include "game/core/CommonFiles.h"
#include "game/core/Localization.h"
#include "game/effects/assets/EffectAssetWithId.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/foundation/Rarity.h"
#include "game/items/ItemAsset.h"
#include "game/people/NPCName.h"
#include "game/people/Npc.h"
#include "game/people/dialogues/DialogueAsset.h"
#include "game/people/events/EventAsset.h"
#include "game/people/guides/Guide.h"
#include "game/quests/QuestAsset.h"
#include "game/skills/Skill.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationPassage.h"
#include "tests/TempFolder.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using engine::Json;

template <class T>
bool Is(const engine::Authored& object) {
  return dynamic_cast<const T*>(&object);
}

// Save files refer to items and effects only by their id, without their class. So the ids of all
// items must differ, whatever subclasses the items belong to, and so must the ids of all effects.
// The ids of other assets must differ only within the same class.
bool (*const kindsWithIds[])(const engine::Authored&) = {Is<EffectAssetWithId>, Is<ItemAsset>};

// The names of all values of these enumerations. They are shown to players, so there must be a text
// for each name.
template <class... E>
std::vector<std::string> NamesOfAll() {
  std::vector<std::string> names;
  auto add = [&names](const auto& values) {
    for (const auto& [value, name] : values) names.push_back(name);
  };
  (add(engine::NamesOf<E>()), ...);
  return names;
}
const auto shownNames = NamesOfAll<DamageType>();

std::string TextOf(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

// Returns the placeholders of a text, such as {0}, {1:F1} and {time}.
std::multiset<std::string> Placeholders(const std::string& text) {
  std::multiset<std::string> names;
  for (auto at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
    names.insert(text.substr(at, text.find_first_of(":}", at) - at));
  }
  return names;
}

// Whether "name" is "meant" with a typo: one letter is wrong, missing or too many, or letters are
// swapped. An additional number or "s" is no typo: "Mouth" and "Mouth2" can both be right, and so
// can "Holder" and "Holders".
bool IsMisspelt(const std::string& name, const std::string& meant) {
  const auto begin = std::ranges::mismatch(name, meant);
  std::string own(begin.in1, name.end()), other(begin.in2, meant.end());
  while (!own.empty() && !other.empty() && own.back() == other.back()) {
    own.pop_back();
    other.pop_back();
  }
  const std::string different = own + other;
  if (different == "s" || different.find_first_not_of("0123456789") == different.npos) return false;
  return std::max(own.size(), other.size()) <= 1 || std::ranges::is_permutation(own, other);
}

class ContentTest : public RealContentTest {
 protected:
  ContentTest() {
    for (const auto& file : assets.Get<Localization>("core/localization")->assets) {
      for (const auto& [key, entry] : file->texts) texts[key].push_back(file->key + ".json");
    }
  }

  void TearDown() override {
    if (!complaints.empty()) ADD_FAILURE() << complaints;
  }

  void Complain(const std::string& place, const std::string& what) {
    complaints += place + ": " + what + "\n";
  }

  void NeedText(const std::string& key, const std::string& place) {
    if (!texts.contains(key)) Complain(place, "there is no text \"" + key + "\"");
  }

  void NeedEveryLanguage(const LocalizationAssetEntry& entry, const std::string& place) {
    const std::pair<const char*, const std::string*> texts[] = {{"English", &entry.english},
                                                                {"Ukrainian", &entry.ukrainian},
                                                                {"Portuguese", &entry.portuguese},
                                                                {"Spanish", &entry.spanish},
                                                                {"Korean", &entry.korean}};
    for (const auto& [language, text] : texts) {
      if (text->empty()) {
        Complain(place, std::string("there is no ") + language + " text");
      } else if (Placeholders(*text) != Placeholders(entry.english)) {
        Complain(place, std::string("the ") + language +
                            " text has other placeholders than the English one");
      }
    }
  }

  // Notes a class that a JSON file uses, and checks that it isn't in a folder deprecated/.
  // Otherwise developers could delete that folder, and break the game.
  void NoteClass(const std::string& name, const std::string& file) {
    made.insert(name);
    const engine::RegisteredClass* known = engine::ClassByName(name);
    if (known && known->source.find("/deprecated/") != std::string::npos) {
      Complain(file, name + " is used here, so it must not be in " + known->source);
    }
  }

  // Notes the classes of all objects in a JSON file: assets, components and records.
  void NoteClasses(const Json& json, const std::string& file) {
    if (json.is_object()) {
      CheckGoalName(json, file);
      if (json.contains("$class")) NoteClass(json["$class"].get<std::string>(), file);
      for (const auto& [name, value] : json.items()) {
        if (name == "components" && value.is_object()) {
          for (const auto& [component, fields] : value.items()) {
            NoteClass(component.substr(0, component.find('#')), file);
          }
        }
        NoteClasses(value, file);
      }
    } else if (json.is_array()) {
      for (const Json& each : json) NoteClasses(each, file);
    }
  }

  // An object in a location can name a goal of a quest, to count for that goal. Checks that the
  // quest has a goal of this name.
  void CheckGoalName(const Json& fields, const std::string& place) {
    if (!fields.contains("questGoalName")) return;
    const std::string key = fields.value("questInProgress", fields.value("questAsset", ""));
    auto quest = assets.Get<QuestAsset>(key);
    const std::string name = fields["questGoalName"];
    bool found = false;
    if (quest) {
      for (const QuestStepAsset& step : quest->StepAssets()) {
        for (const auto& goal : step.goalAssets) found |= goal->Name() == name;
      }
    }
    if (!found) Complain(place, key + " has no goal \"" + name + "\"");
  }

  // What the game offers to reach the goals of quests:
  // - goals: "QUEST GOAL" for each goal that the player can reach with an object in some location
  // - gifts: items that somebody gives to the player
  // - tags: all tags of monsters
  struct Answers {
    std::set<std::string> goals, gifts, tags;
  };
  static void NoteAnswers(const Json& json, Answers& answers) {
    constexpr std::string_view counting[] = {"SimpleQuestInteractable", "GoalMessager",
                                             "IncreaseGoalProgress"};
    if (!json.is_object() && !json.is_array()) return;
    for (const auto& [name, value] : json.items()) {
      if (json.is_object() && std::ranges::count(counting, name.substr(0, name.find('#')))) {
        answers.goals.insert(value.value("questInProgress", "") + " " +
                             value.value("questGoalName", ""));
      }
      if (name == "itemInfo" || name == "itemBaseInfo") {
        answers.gifts.insert(value.value("itemBase", ""));
      }
      if (name == "tags") {
        for (const Json& tag : value) answers.tags.insert(tag.get<std::string>());
      }
      NoteAnswers(value, answers);
    }
  }

  // All quests by their keys. Leaves out quests with errors: the test EverythingLoads reports
  // these.
  std::map<std::string, Json> Quests() {
    const std::vector<std::string> errors = assets.CheckAll();
    std::map<std::string, Json> quests;
    for (const auto& quest : assets.GetAll<QuestAsset>("quests")) {
      const std::string file = quest->key + ".json";
      const auto isOfIt = [&file](const std::string& error) { return error.starts_with(file); };
      std::string reason;
      if (std::ranges::any_of(errors, isOfIt)) continue;
      Json& json = quests[quest->key];
      engine::ParseJson(TextOf(options.content[0] / file), json, reason);
      for (const char* module : {"startModule", "endModule"}) {
        json.emplace(module, Json::object());
      }
      for (Json& step : json["stepAssets"]) {
        if (step.emplace("goalAssets", Json::array()).second) Complain(file, "a step has no goals");
      }
    }
    return quests;
  }

  // Adds all locations that are opened somewhere in this part of a quest's JSON.
  static void NoteOpened(const Json& json, std::set<std::string>& places) {
    if (!json.is_object() && !json.is_array()) return;
    if (json.is_object() && json.value("$class", "") == "OpenLocation") {
      places.insert(json["locationAsset"].get<std::string>());
    }
    for (const Json& each : json) NoteOpened(each, places);
  }
  // Adds the locations that are certainly open when the player accepts this quest: those that the
  // quest itself opens at its start, and those that its required quests open.
  void NoteOpenFor(const std::string& key, const std::map<std::string, Json>& quests,
                   std::set<std::string>& places, std::set<std::string> waiting = {}) {
    if (!waiting.insert(key).second) return Complain(key + ".json", "the quest requires itself");
    for (const Json& each : quests.at(key).value("questRequirements", Json::array())) {
      const auto before = quests.find(each.value("questAsset", ""));
      if (before == quests.end()) continue;
      NoteOpened(before->second, places);
      NoteOpenFor(before->first, quests, places, waiting);
    }
    NoteOpened(quests.at(key)["startModule"], places);
  }

  // The NPCs of a location, by the keys of their names.
  const std::set<std::string>& PeopleIn(const std::string& location) {
    auto [people, isNew] = residents.try_emplace(location);
    Json asset;
    std::string error;
    const std::string text = TextOf(options.content[0] / (location + ".json"));
    if (!isNew || !engine::ParseJson(text, asset, error)) return people->second;
    auto place = assets.Get<engine::Template>(asset["templateReference"].get<std::string>());
    for (const Npc* person : place->CreateAsleep().GetAllInChildren<Npc>(true)) {
      people->second.insert(person->Name().key);
    }
    return people->second;
  }
  void NeedPerson(const Json& module, const std::string& place) {
    const std::string name = module.value("npcName", ""), where = module.value("locationAsset", "");
    if (!PeopleIn(where).contains(name)) Complain(place, name + " isn't in " + where);
  }

  // Prints all classes that no JSON file uses. That is no failure: the objects may be created in
  // C++ code, or the JSON is still to be written.
  void NoteClassesWithoutContent() {
    std::string names;
    ForEachSource([&](const std::string& code, const std::string&) {
      constexpr std::string_view registration = "\nENGINE_CLASS(";
      for (auto at = code.find(registration); at != code.npos;
           at = code.find(registration, at + 1)) {
        auto begin = at + registration.size();
        std::string name = code.substr(begin, code.find(')', begin) - begin);
        const engine::RegisteredClass* known = engine::ClassByName(name);
        if (known && known->create && !made.contains(name)) names += " " + name;
      }
    });
    if (!names.empty()) std::cout << "Content has no object of:" << names << "\n";
  }

  // Finds objects that were duplicated by mistake, for example by a merge. If two chests lay at the
  // same position, both would give their loot.
  void CheckForTwins(const Json& object, const std::string& place) {
    auto children = object.find("children");
    if (!object.is_object() || children == object.end()) return;
    std::set<std::string> seen;
    for (const Json& child : *children) {
      std::string name = place + "/" + child.value("name", "?");
      if (child.contains("position") && !seen.insert(child.dump()).second) {
        Complain(name, "the same object lies there twice");
      }
      CheckForTwins(child, name);
    }
  }

  // Finds misspelt names of children. An object can inherit children from a template. A child in
  // the JSON that has the name of an inherited child changes that child. With any other name, it
  // becomes an additional child. If the two names are almost the same, that is probably a mistake.
  void CheckNames(const Json& object, const engine::SceneObject* changed,
                  const std::string& place) {
    if (!object.contains("children")) return;
    if (object.contains("from")) {
      const auto base = assets.Get<engine::Template>(object["from"]);
      changed = base ? &base->CreateAsleep() : nullptr;
    }
    for (const Json& child : object["children"]) {
      const std::string name = child.value("name", "");
      const engine::SceneObject* same = changed ? changed->Find(name) : nullptr;
      if (changed && !same && !child.contains("from")) {
        for (const engine::SceneObject* each : changed->Children()) {
          if (!IsMisspelt(name, each->name)) continue;
          Complain(place, "\"" + name + "\" becomes an additional child; is \"" + each->name +
                              "\" meant?");
        }
      }
      CheckNames(child, same, place + "/" + name);
    }
  }

  static void ForEachSource(
      const std::function<void(const std::string& code, const std::string& path)>& visit) {
    for (const auto& file : fs::recursive_directory_iterator(fs::path(SOURCE_FOLDER) / "game")) {
      if (!file.is_regular_file()) continue;
      visit(TextOf(file.path()), fs::relative(file.path(), SOURCE_FOLDER).string());
    }
  }

  // Returns the first argument of a call. Leaves out the contents of nested brackets.
  static std::string FirstArgument(const std::string& code, std::size_t bracket) {
    std::string argument;
    int depth = 0;
    for (auto i = bracket + 1; i < code.size(); ++i) {
      if (depth == 0 && (code[i] == ',' || code[i] == ')')) break;
      if (code[i] == ')') --depth;
      const auto end = code[i] == '"' ? code.find('"', i + 1) : i;
      if (depth == 0) argument += code.substr(i, end + 1 - i);
      if (code[i] == '(') ++depth;
      i = end;
    }
    return argument;
  }

  // Returns the strings that an argument can stand for. The argument "A" stands only for "A", but
  // the argument isDay ? "A" : "B" stands for both "A" and "B".
  static std::vector<std::string> TextsIn(const std::string& argument) {
    std::vector<std::string> texts;
    static const std::regex whole(R"re((^|[?:])\s*"([^"]*)"\s*(?=$|:))re");
    for (std::sregex_iterator each(argument.begin(), argument.end(), whole), end; each != end;
         ++each) {
      texts.push_back((*each)[2]);
    }
    return texts;
  }

  // Visits all calls in the C++ code that begin with the text "beginning", and whose first argument
  // is a string literal or a choice between string literals. For each literal, passes to `visit`:
  // - function: the code from "beginning" up to the bracket, such as Get<Sprite>
  // - text: the literal
  // - place: the file and the line number
  using Visit = std::function<void(const std::string& function, const std::string& text,
                                   const std::string& place)>;
  static void ForEachCallInCode(const std::string& beginning, const Visit& visit) {
    ForEachSource([&](const std::string& code, const std::string& path) {
      for (auto at = code.find(beginning); at != code.npos; at = code.find(beginning, at + 1)) {
        const auto bracket = code.find('(', at);
        auto line = 1 + std::count(code.begin(), code.begin() + static_cast<long>(at), '\n');
        for (const std::string& text : TextsIn(FirstArgument(code, bracket))) {
          visit(code.substr(at, bracket - at), text, path + ":" + std::to_string(line));
        }
      }
    });
  }

  std::map<std::string, std::vector<std::string>> texts;  // the files that define each text key
  std::set<std::string> made;                             // classes that are used in some JSON file
  std::map<std::string, std::set<std::string>> residents;  // the NPCs of each location
  std::string complaints;
};

// Loading also finds misspelt fields, and keys of images and sounds that the bake tool doesn't
// make.
TEST_F(ContentTest, EverythingLoads) {
  for (const std::string& error : assets.CheckAll()) complaints += error + "\n";
  std::vector<std::string> keys = assets.KeysBelow("");
  for (auto twice = std::ranges::adjacent_find(keys); twice != keys.end();
       twice = std::adjacent_find(twice + 1, keys.end())) {
    Complain(*twice + ".json", "the bake makes a file with the same key");
  }
}

TEST_F(ContentTest, EveryIdBelongsToOneAsset) {
  // The file that owns each id; the key is the kind of asset and the id.
  std::map<std::pair<std::string, std::string>, std::string> owners;
  for (const std::string& key : assets.KeysBelow("")) {
    engine::Ref<engine::Asset> asset = assets.Get<engine::Asset>(key);
    const engine::RegisteredClass* known = asset ? engine::ClassOf(*asset) : nullptr;
    const engine::FieldInfo* field = known ? known->info().Field("id") : nullptr;
    if (!field) continue;
    engine::Writer id;
    field->write(known->cast(asset.Get()), id);
    std::string kind = known->name;
    for (auto& belongsTo : kindsWithIds) {
      if (belongsTo(*asset)) kind = "kind " + std::to_string(&belongsTo - kindsWithIds);
    }
    // The event of a season (the Candle Weeks, for example) has the same id every year.
    if (const auto* season = dynamic_cast<const EventAsset*>(asset.Get())) {
      kind += " of " + std::to_string(season->start.year);
    }
    auto [owner, isNew] = owners.try_emplace({kind, id.Result()}, key + ".json");
    if (!isNew || id.Result() == "\"\"") {
      Complain(key + ".json: id", "expected a unique id, found " + id.Result() +
                                      (isNew ? "" : ", which " + owner->second + " has"));
    }
  }
  EXPECT_GT(owners.size(), 10u);
}

TEST_F(ContentTest, EveryTextIsThereInEveryLanguage) {
  for (const auto& file : assets.GetAll<LocalizationAsset>("")) {
    for (const auto& [key, entry] : file->texts) {
      std::string place = file->key + ".json: texts." + key;
      if (!texts.contains(key)) {
        Complain(place, "core/localization.json doesn't list this file");
      } else if (texts[key].size() > 1 && texts[key].front() != file->key + ".json") {
        Complain(place, "this key stands in " + texts[key].front() + " too");
      }
      NeedEveryLanguage(entry, place);
    }
  }
}

TEST_F(ContentTest, EveryTextThatIsNamedExists) {
  assets.CheckAll();
  for (const auto& [text, place] : assets.NamedTexts()) NeedText(text, place);
  EXPECT_GT(assets.NamedTexts().size(), 500u);
  for (const fs::path& folder : options.content) {
    for (const std::string& key : assets.KeysBelow("")) {
      Json json;
      std::string error;
      if (!engine::ParseJson(TextOf(folder / (key + ".json")), json, error)) continue;
      NoteClasses(json, key + ".json");
    }
  }
  for (const auto& guide : assets.GetAll<GuideAsset>("people")) {
    for (const GuidePage& page : guide->Pages()) {
      NeedText(page.headerKey, guide->key + ".json");
      NeedText(page.textKey, guide->key + ".json");
    }
  }
  // Finds in the C++ code how ranks improve skills. Such a line looks like {2, "Damage",
  // damageMultip, Share(10)}.
  const std::regex rankStep(R"re(\{\s*\w+,\s*"(\w+)",[^{}]*\b(Share|Times|Plus)\()re");
  int rankSteps = 0;
  ForEachSource([&](const std::string& code, const std::string& path) {
    if (!path.starts_with("game/skills")) return;
    for (std::sregex_iterator each(code.begin(), code.end(), rankStep), end; each != end; ++each) {
      NeedText((*each)[1], path + ": a rank");
      ++rankSteps;
    }
  });
  EXPECT_GT(rankSteps, 100);
  NoteClassesWithoutContent();
  for (const char* function : {"Localize(", "GetValueString(", "GetDurationString("}) {
    ForEachCallInCode(function, [this](const std::string&, const std::string& key,
                                       const std::string& place) { NeedText(key, place); });
  }
  for (const std::string& name : shownNames) {
    if (name != "None") NeedText(name, "an enumeration that is shown to players");
  }
}

TEST_F(ContentTest, EveryQuestCanBeDone) {
  Answers answers;
  for (const fs::path& folder : options.content) {
    for (const std::string& key : assets.KeysBelow("")) {
      Json json;
      std::string error;
      if (!engine::ParseJson(TextOf(folder / (key + ".json")), json, error)) continue;
      NoteAnswers(json, answers);
    }
  }
  auto need = [this](const std::set<std::string>& known, const std::string& what,
                     const std::string& place, const std::string& complaint) {
    if (!known.contains(what)) Complain(place, complaint + " " + what);
  };
  const std::map<std::string, Json> quests = Quests();
  for (const auto& [key, quest] : quests) {
    if (quest.value("isLegacy", false)) continue;
    NeedPerson(quest["startModule"], key + ".json: startModule");
    NeedPerson(quest["endModule"], key + ".json: endModule");
    for (const Json& step : quest["stepAssets"]) {
      std::set<std::string> names;
      for (const Json& goal : step["goalAssets"]) {
        const std::string kind = goal["$class"], name = goal["name"];
        const std::string place = key + ".json: " + name, item = goal.value("itemBase", "");
        if (!names.insert(name).second) Complain(place, "two goals of a step have this name");
        if (kind == "TalkGoalAsset") NeedPerson(goal, place);
        if (kind == "MessageGoalAsset") {
          need(answers.goals, key + " " + name, place, "nothing counts");
        }
        // Only items of the rarity "special" are picked up while the bag is full. A quest item of
        // another rarity would stay on the ground.
        if (item.starts_with("items/quest/") &&
            *assets.Get<ItemAsset>(item)->Rarity() != Rarity::Special) {
          Complain(place, item + " isn't of the rarity special");
        }
        if (goal.contains("enemyTag")) {
          need(answers.tags, goal["enemyTag"], place, "no monster carries");
        } else if (item.starts_with("items/quest/")) {
          need(answers.gifts, item, place, "nothing gives");
        }
      }
    }
  }
  EXPECT_GT(quests.size(), 30u);
}

TEST_F(ContentTest, EveryGoalLiesInAnOpenLocation) {
  assets.Get<Localization>("core/localization")->Initialize();
  const std::map<std::string, Json> quests = Quests();
  std::set<std::string> titles, everOpened;
  for (const auto& [key, quest] : quests) {
    NoteOpened(quest, everOpened);
    const std::string title = Localize(quest["name"]);
    if (!titles.insert(title).second) Complain(key, "another quest is called " + title);
  }
  std::string places;
  for (const std::string& key : assets.KeysBelow("locations")) {
    places += TextOf(options.content[0] / (key + ".json"));
  }
  for (const auto& [key, quest] : quests) {
    std::set<std::string> open;
    NoteOpenFor(key, quests, open);
    for (const Json& step : quest["stepAssets"]) {
      for (const Json& goal : step["goalAssets"]) {
        const std::string name = key + ".json: " + goal["name"].get<std::string>();
        std::set<std::string> where = goal.value("locationBases", std::set<std::string>());
        for (const char* field : {"locationAsset", "locationBase"}) {
          if (goal.contains(field)) where.insert(goal[field].get<std::string>());
        }
        for (const std::string& each : where) {
          if (everOpened.contains(each) && !open.contains(each)) {
            Complain(name, each + " may still be closed when the quest begins");
          }
        }
        // If the goal names no location, at least one location must offer the goal's item.
        const std::string item = goal.value("itemBase", "items/quest/");
        if (where.empty() && !item.starts_with("items/quest/") &&
            places.find('"' + item + '"') == places.npos) {
          Complain(name,
                   "no location has " + item +
                       "; if a monster drops it, name the monster's location as locationBase");
        }
      }
    }
  }
}

TEST_F(ContentTest, EveryLocationCanBeEntered) {
  const auto places = assets.GetAll<LocationAsset>("locations");
  std::map<std::string, std::vector<LocationPassage*>> ways;
  for (const auto& place : places) {
    const std::string file = place->key + ".json";
    if (place->difficulties.empty()) Complain(file, "difficulties: expected at least one");
    if (place->lvls.min > place->lvls.max) Complain(file, "lvls: min is above max");
    auto inside = assets.Get<engine::Template>(place->templateReference.key);
    if (!inside || !inside->Has<Location>()) {
      Complain(file, "templateReference: there is no Location");
      continue;
    }
    ways[place->key] = inside->CreateAsleep().GetAllInChildren<LocationPassage>(true);
  }
  for (const auto& place : places) {
    for (const LocationPassage* way : ways[place->key]) {
      const auto& [to, id] = way->PassageData();
      if (!to || id.empty() || std::ranges::count(ways[to->key], id, &LocationPassage::Id))
        continue;
      Complain(place->templateReference.key + ".json: " + way->Object().name,
               "passageId: " + to->key + " has no passage \"" + id + "\"");
    }
  }
}

// A sound source without an output ignores the volume settings. Players who have switched the
// sounds off would still hear it.
TEST_F(ContentTest, EverySoundInALocationHasAnOutput) {
  for (const std::string& key : assets.KeysBelow("locations")) {
    auto* things = dynamic_cast<engine::Template*>(assets.Get<engine::Asset>(key).Get());
    if (!things) continue;
    for (auto* source : things->CreateAsleep().GetAllInChildren<engine::AudioSource>(true)) {
      if (!source->output) Complain(key + ".json", source->Object().name + " has no output");
    }
  }
}

TEST_F(ContentTest, EveryMonsterSoundHasAClip) {
  for (const std::string& key : assets.KeysBelow("characters/monsters")) {
    auto* monster = dynamic_cast<engine::Template*>(assets.Get<engine::Asset>(key).Get());
    // Skip monster.json: it is only the template from which all monsters inherit.
    if (!monster || key == "characters/monsters/monster") continue;
    engine::SceneObject& made = monster->CreateAsleep();
    for (const char* cry : {"Hurt", "Death"}) {
      const auto* object = made.Find(cry);
      const auto* source = object ? object->Get<engine::AudioSource>() : nullptr;
      if (source && !source->clip) Complain(key + ".json", std::string(cry) + " has no clip");
    }
  }
}

TEST_F(ContentTest, NoChildHasAMisspeltName) {
  for (const std::string& key : assets.KeysBelow("")) {
    Json json;
    std::string error;
    if (!engine::ParseJson(TextOf(options.content[0] / (key + ".json")), json, error)) continue;
    if (json.is_object() && !json.contains("$class")) CheckNames(json, nullptr, key + ".json");
  }
}

TEST_F(ContentTest, NoObjectIsDuplicated) {
  for (const std::string& key : assets.KeysBelow("locations")) {
    for (const fs::path& folder : options.content) {
      Json json;
      std::string error;
      if (!engine::ParseJson(TextOf(folder / (key + ".json")), json, error)) continue;
      CheckForTwins(json, key + ".json");
    }
  }
}

// When the hero jumps, the camera moves up, and the sky image scrolls down a little. If the image
// is at least as high as the view, the game stops it before its upper edge comes into view. A
// smaller image must be placed so high that no jump reaches above its upper edge.
TEST_F(ContentTest, NoJumpReachesAboveTheSky) {
  constexpr float view = 180, highestJump = 300;
  int skies = 0;
  for (const std::string& key : assets.KeysBelow("places")) {
    for (const fs::path& folder : options.content) {
      Json json;
      std::string error;
      if (!engine::ParseJson(TextOf(folder / (key + ".json")), json, error)) continue;
      const Json& sky = json["components"]["PlaceBackdrop"]["layers"][0];
      const float height = assets.Get<engine::Sprite>(sky["sprite"].get<std::string>())->Size().y;
      const float above = sky["at"][1].get<float>() + height - view / 2;
      if (height < view && above < highestJump * sky["speed"].get<float>()) {
        Complain(key, "a jump reaches above the sky");
      }
      ++skies;
    }
  }
  EXPECT_GT(skies, 5);
}

TEST_F(ContentTest, EveryAssetThatCodeNamesExists) {
  const std::map<std::string, const std::type_info*> baked = {
      {"Sprite", &typeid(engine::Sprite)},
      {"SpriteSeries", &typeid(engine::SpriteSeries)},
      {"SpriteClip", &typeid(engine::SpriteClip)},
      {"AudioClip", &typeid(engine::AudioClip)}};
  int named = 0;
  ForEachCallInCode(
      "Get<", [&](std::string type, const std::string& key, const std::string& place) {
        ++named;
        type = type.substr(type.find_last_of("<:") + 1);
        type.pop_back();
        auto kind = baked.find(type);
        std::string reason;
        if (!assets.Resolve(key, kind == baked.end() ? typeid(engine::Asset) : *kind->second,
                            nullptr, reason)) {
          Complain(place, reason);
        }
      });
  EXPECT_GT(named, 0);
}

TEST_F(ContentTest, EveryPassiveSkillHasADescription) {
  LoadRegistries(assets);
  assets.Get<Localization>("core/localization")->Initialize();
  for (const auto& passive : assets.GetAll<PassiveSkillAsset>("passives")) {
    std::string text = passive->GetDescription();
    if (text.empty() || text.ends_with("Description") || text.find('{') != text.npos) {
      Complain(passive->key + ".json", "its description reads \"" + text + "\"");
    }
  }
}

// Checks that each answer leads on to an existing node, and that all texts exist in every language.
TEST_F(ContentTest, EveryDialogueIsComplete) {
  using namespace DialoguesV2;
  for (const auto& talk : assets.GetAll<DialogueAsset>("people")) {
    std::string place = talk->key + ".json";
    auto needNode = [&](int id) {
      if (!talk->GetNode(id)) Complain(place, "there is no node " + std::to_string(id));
    };
    if (const StartAsset* start = talk->GetStartNode()) {
      needNode(start->NextNodeId());
    } else {
      Complain(place, "the dialogue has no start");
    }
    std::set<int> ids;
    for (const auto& node : talk->Nodes()) {
      if (!ids.insert(node->Id()).second) Complain(place, "two nodes have the same id");
      auto* replica = dynamic_cast<const ReplicaAsset*>(node.get());
      if (!replica) continue;
      if (replica->VariantAssets().empty()) Complain(place, "a node has no answers");
      NeedEveryLanguage(replica->Text(), place);
      for (const VariantAsset& variant : replica->VariantAssets()) {
        NeedEveryLanguage(variant.Texts(), place);
        needNode(variant.NextNodeId());
      }
    }
  }
}

// All characters share one AnimatorController, so that each of them can show the animation of every
// skill. The controller must have all these animations.
TEST_F(ContentTest, EveryAnimationOfASkillExists) {
  LoadRegistries(assets);
  auto& figure = app.world.scene.Create("figure");
  auto& animator = figure.Add<engine::Animator>([this](engine::Animator& added) {
    added.SetController(assets.Get<engine::AnimatorController>("characters/shared/motion"));
  });
  auto triggers = animator.Parameters(engine::AnimatorParameter::Trigger);
  auto need = [&](const std::string& trigger, const std::string& place) {
    if (!trigger.empty() && std::ranges::find(triggers, trigger) == triggers.end()) {
      Complain(place, "the animations of characters have no trigger \"" + trigger + "\"");
    }
  };
  for (const std::string& key : assets.KeysBelow("skills")) {
    auto skillTemplate = assets.Get<engine::Template>(key);
    if (!skillTemplate || !skillTemplate->Has<Skill>()) continue;
    for (auto* skill : skillTemplate->CreateAsleep().GetAllInChildren<Skill>(true)) {
      need(skill->AnimatorTriggerName(), key + ".json");
    }
  }
  ForEachCallInCode("SetTrigger(",
                    [&](const std::string&, const std::string& name, const std::string& place) {
                      if (place.starts_with("game/skills")) need(name, place);
                    });
  ForEachCallInCode("Animator().Play(",
                    [&](const std::string&, const std::string& state, const std::string& place) {
                      animator.Play(state);
                      if (!animator.IsIn(state))
                        Complain(place, "characters have no animation \"" + state + "\"");
                    });
}

// The name of a rarity without a colour would be shown in black. Players couldn't read it.
TEST_F(ContentTest, EveryRarityHasAColor) {
  LoadRegistries(assets);
  for (const auto& rarity : assets.GetAll<FixedRarity>("items/rarities")) {
    if (!CommonFiles::Instance()->rarityColorsDictionary.ContainsKey(*rarity)) {
      Complain("core/catalogue.json", rarity->Name() + " has no colour");
    }
  }
}

// An item's name must not contain the name of another rarity. For example, an epic book with the
// word "rare" in its name would seem less valuable than it is.
TEST_F(ContentTest, NoItemIsNamedAfterAnotherRarity) {
  assets.Get<Localization>("core/localization")->Initialize();
  const auto rarities = assets.GetAll<FixedRarity>("items/rarities");
  int compared = 0;
  auto compare = [&](const ItemAsset& item, const FixedRarity& other, Language language) {
    const auto name = Localization::Find(item.Name(), language);
    for (const char* form : {"", "(F)"}) {
      const auto word = Localization::Find(other.Name() + form, language);
      if (!name || !word) continue;
      ++compared;
      const std::string words = " " + engine::ToLower(*name);
      if (words.find(" " + engine::ToLower(*word)) == words.npos) continue;
      Complain(item.key + ".json", *name + " is " + item.Rarity()->Name());
    }
  };
  for (const auto& item : assets.GetAll<ItemAsset>("items")) {
    for (const auto& other : rarities) {
      if (item->Rarity() == other) continue;
      for (const auto& [language, name] : engine::NamesOf<Language>()) {
        compare(*item, *other, static_cast<Language>(language));
      }
    }
  }
  EXPECT_GT(compared, 10'000);
}

TEST_F(ContentTest, EveryEffectHasAnIcon) {
  LoadRegistries(assets);
  for (const auto& [kind, name] : engine::NamesOf<EffectKind>()) {
    if (!MakeEffect(kind, 1)->Icon()) Complain("effects/files.json", name + " has no icon");
    NeedText(name + "Effect", "EffectKind");
  }
  if (!DefenseIncreasement(1, 1, ModifierType::Flat).Icon()) {
    Complain("effects/files.json", "DefenseIncreasement has no icon");
  }
}

}  // namespace
}  // namespace game
