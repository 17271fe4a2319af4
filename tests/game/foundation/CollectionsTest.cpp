/*
 * Tests the small containers and helpers that the game's foundation is built on, each with its
 * ordinary case, its ends and its failures. Where chance is involved, two generators start from
 * the same seed: the tested code draws from one, and the test draws from the other to work out
 * what must come out. Store and Metals serve the last test, which fills them from JSON through
 * their Describe functions and compares the text that Store is written back as.
 */
#include <deque>

#include "engine/content/Describe.h"
#include "game/foundation/Cached.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/foundation/collections/Group.h"
#include "game/foundation/collections/InspectorDictionary.h"
#include "game/foundation/collections/Lists.h"
#include "game/foundation/collections/LoopedList.h"
#include "game/foundation/collections/SerializablePair.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/foundation/deprecated/FlattenedCollection.h"
#include "game/foundation/deprecated/Pair.h"

namespace game {
namespace {

using testing::ElementsAre;

ENGINE_ENUM(Metal, int, Tin, Iron, Gold);

// The names given to Field are the keys in JSON, and their order is the order in which ToJson
// writes them, so renaming or moving a field changes the text expected by the last test. The 800
// of damage is a default that must survive when the JSON does not mention the field.
struct Store {
  Cached<float> damage = 800;
  Cached<int> manaCost;
  InspectorDictionary<Metal, float> prices;
  std::vector<Weightable<std::string>> finds;
  SerializablePairs<std::string, int> counts;
  static void Describe(engine::Description<Store>& d) {
    d.Field("damage", &Store::damage)
        .Field("manaCost", &Store::manaCost)
        .Field("prices", &Store::prices)
        .Field("finds", &Store::finds)
        .Field("counts", &Store::counts);
  }
};

// Describes only its base, which is enough for the "elements" of a JSON object to reach the group.
class Metals : public Group<Metal> {
 public:
  static void Describe(engine::Description<Metals>& d) { d.Base<Group<Metal>>(); }
};

}  // namespace

TEST(WeightedRandom, FollowsTheWeights) {
  std::vector<Weightable<char>> options{{1, 'a'}, {0, 'n'}, {3, 'b'}};
  // Both generators must keep the same seed and be drawn from equally often, or the prediction
  // drifts away from the choice.
  engine::SeededRandom random(7), same(7);
  int counts[128] = {};
  for (int i = 0; i < 4000; ++i) {
    // Each choice must take exactly one number from the generator. A number that is equal to the
    // first weight must still choose the first option.
    char expected = Next(same, 0, 4) <= 1 ? 'a' : 'b';
    char chosen = ChooseElement(options, &random);
    ASSERT_EQ(chosen, expected);
    ++counts[static_cast<int>(chosen)];
  }
  // The weights add up to 4 and 'a' has 1 of them, so about 4000 / 4 = 1000 choices fall on it.
  // The seed is fixed, so the count is the same in each run.
  EXPECT_NEAR(counts['a'], 1000, 100);
  // Works without a generator of its own, so the outcome is not known. What must hold for any draw
  // is that the option of weight 0 is left out.
  EXPECT_NE(Choose(options)->weight, 0);
}

TEST(WeightedRandom, FallsBackOnTheFirst) {
  std::vector<Weightable<char>> options{{2, 'a'}, {5, 'b'}, {1, 'c'}}, none;
  // A filter that rejects everything still yields the first option, although the filter rejects
  // that one too.
  EXPECT_EQ(ChooseElement(options, [](char) { return false; }), 'a');
  EXPECT_EQ(ChooseElement(options, [](char element) { return element == 'c'; }), 'c');
  // An empty list has no first option to fall back on. Choose can express that with a null
  // pointer, while ChooseElement has to throw.
  EXPECT_EQ(Choose(none), nullptr);
  EXPECT_THROW(ChooseElement(none), std::invalid_argument);
  // With a sum of 0 there is nothing to weigh, and the first option is taken again.
  options = {{0, 'a'}, {0, 'b'}};
  EXPECT_EQ(ChooseElement(options), 'a');
}

// ChooseElement draws a number up to the sum of the weights, and subtracts one weight after another
// until the next weight is at least as large as the rest. With thousands of small weights and a
// huge one, rounding errors add up, and the rest can be larger even than the last weight. Even
// then, ChooseElement must not return the first option, 'x', which is excluded.
TEST(WeightedRandom, NeverChoosesAnExcludedOptionByRounding) {
  std::vector<Weightable<char>> options{{1, 'x'}};
  // Keeps 'x' at the front and fills up with 19,999 small weights. The order matters: 'x' has to
  // be first to be the fallback, and the huge weight has to come last, after the errors have added
  // up.
  options.resize(20'000, {0.9f, 'a'});
  options.push_back({16'777'216, 'b'});
  engine::SeededRandom random(1);
  for (int i = 0; i < 5000; ++i) {
    ASSERT_NE(ChooseElement(
                  options, [](char element) { return element != 'x'; }, &random),
              'x');
  }
}

TEST(Lists, SortSearchAndShuffle) {
  std::vector<int> sorted;
  for (int number : {7, 1, 3, 5}) AddSorted(sorted, number);
  EXPECT_THAT(sorted, ElementsAre(1, 3, 5, 7));
  std::vector<std::string> equals;
  auto sameLength = [](const auto& one, const auto& other) { return one.size() < other.size(); };
  // All four texts have length 1 and so count as equal. The expected order pins down where a new
  // equal goes: b before a, c before both, and d between c and b. Callers can't rely on equals
  // staying in the order in which they were added.
  for (std::string text : {"a", "b", "c", "d"}) AddSorted(equals, text, sameLength);
  EXPECT_THAT(equals, ElementsAre("c", "d", "b", "a"));
  EXPECT_EQ(IndexOf(sorted, 5), 2);
  EXPECT_EQ(IndexOf(sorted, 4), -1);
  EXPECT_FALSE(IndexIsValid(sorted, 4) || IndexIsValid(sorted, -1));
  EXPECT_TRUE(IndexIsLast(sorted, 3));
  EXPECT_EQ(*TryGetAt(sorted, 3), 7);
  EXPECT_EQ(TryGetAt(sorted, 4), nullptr);
  // The search runs from the front, so 5 is found and not 7. Like TryGetAt, it answers with a
  // pointer that is null when there is no match.
  EXPECT_EQ(*TryFind(sorted, [](int number) { return number > 3; }), 5);
  EXPECT_EQ(TryFind(sorted, [](int number) { return number > 7; }), nullptr);
  EXPECT_THAT(Merge(std::vector{1}, {2, 3}), ElementsAre(1, 2, 3));

  // Shuffle takes one element after another at random from those that are left. So it draws a
  // number below 4, then below 3, then below 2.
  engine::SeededRandom random(3), same(3);
  std::vector<int> shuffled = sorted;
  Shuffle(shuffled, random);
  // Repeats the shuffle by hand on sorted, which is no longer in order afterwards. Each round
  // swaps a random element of those left with the last of them, which is then settled.
  for (int left = 4; left > 1; --left) {
    std::swap(sorted[static_cast<std::size_t>(same.Next(left))],
              sorted[static_cast<std::size_t>(left - 1)]);
  }
  EXPECT_EQ(shuffled, sorted);
  // Equal next numbers show that Shuffle drew exactly as many numbers as the loop above, three for
  // four elements.
  EXPECT_EQ(random.Next(1000), same.Next(1000));
}

TEST(Lists, PickAnyElement) {
  const std::vector<int> list{0, 1, 2};
  engine::SeededRandom random(1);
  std::set<int> seen, seenSeeded;
  // One form takes no generator and can't be seeded here. With 200 draws, the chance of missing
  // one of three elements is about (2/3)^200, which is too small to matter.
  for (int i = 0; i < 200; ++i) {
    seen.insert(GetRandomElement(list));
    seenSeeded.insert(GetRandomElement(list, random));
  }
  EXPECT_THAT(seen, ElementsAre(0, 1, 2));
  EXPECT_THAT(seenSeeded, ElementsAre(0, 1, 2));
  std::vector<int> none;
  EXPECT_THROW(GetRandomElement(none), std::invalid_argument);
}

TEST(AutoIncreasedList, ReusesItsRows) {
  int made = 0;
  // The function makes a row only when the list has run out of them. The list starts with 100, so
  // three calls give 100, 1 and 2, and their sum doesn't depend on the order in which the calls
  // are evaluated.
  AutoIncreasedList<int> rows([&made] { return ++made; }, {100});
  EXPECT_EQ(rows.GetNext() + rows.GetNext() + rows.GetNext(), 103);
  rows.ResetIndex();
  EXPECT_EQ(rows.GetNext(), 100);
  // The row after the reset came from the list, so the function has still run only twice.
  EXPECT_EQ(made, 2);
  EXPECT_THAT(rows.GetElementsFromCurrentIndex(), ElementsAre(1, 2));
  EXPECT_EQ(rows.Count(), 3);
  EXPECT_THROW(AutoIncreasedList<int>(nullptr), std::invalid_argument);
}

TEST(AutoIncreasedList, HidesAndClearsWhatIsLeftOver) {
  // Object() returns the row itself, so that one struct can play both the row and the scene object
  // that is switched on and off.
  struct Row {
    std::string text;
    bool active = false;
    Row& Object() { return *this; }
    void SetActive(bool on) { active = on; }
    void Clear() { text.clear(); }
  };
  // A deque, because the list keeps pointers to the rows and emplace_back on a deque leaves its
  // existing elements where they are. A vector could move them.
  std::deque<Row> made;
  AutoIncreasedList<Row*> rows([&made] { return &made.emplace_back(); });
  // "old" makes three rows, "new" reuses them all, and "a" needs only one, so two are left over.
  for (const std::string word : {"old", "new", "a"}) {
    rows.Show(word, [](Row& row, char letter) { row.text = letter; });
    std::string seen, kept;
    for (const Row& row : made) {
      if (row.active) seen += row.text;
      // Collects the text of hidden rows too. If they were hidden but not cleared, the last word
      // would give "aew" here and not "a".
      kept += row.text;
    }
    EXPECT_EQ(seen, word);
    EXPECT_EQ(kept, word);
  }
  EXPECT_EQ(made.size(), 3u);
}

TEST(LoopedList, BeginsAgainAfterTheLastElement) {
  LoopedList<char> list({'a', 'b', 'c'});
  std::string seen;
  for (int i = 0; i < 7; ++i) seen += list.GetNext();
  list.Reset();
  // Seven steps end on 'a', so the next would be 'b'. Only the reset makes it 'a' again.
  EXPECT_EQ(seen + list.GetNext(), "abcabcaa");
  EXPECT_THROW(LoopedList<char>().GetNext(), std::logic_error);
}

TEST(FlattenedCollection, Counts) {
  FlattenedCollection<std::string> items;
  items.Add("ore", 3);
  items.Add("ore", 4);
  // Removing what was never added is ignored and must not leave an entry with a negative count.
  items.Remove("wood", 1);
  EXPECT_EQ(items.Get("ore"), 7);
  // Taking 9 from 7 stops at 0 and drops the entry, so the collection is empty afterwards.
  items.Remove("ore", 9);
  EXPECT_EQ(items.Get("ore"), 0);
  EXPECT_EQ(items.begin(), items.end());
}

TEST(Pair, IgnoresTheOrderOfItsObjects) {
  EXPECT_EQ((Pair<int>{1, 2}), (Pair<int>{2, 1}));
  EXPECT_FALSE((Pair<int>{1, 2}) == (Pair<int>{1, 3}));
  // Guards against a comparison that only asks whether each object of one pair occurs in the
  // other: 1 and 1 both occur in {1, 2}.
  EXPECT_FALSE((Pair<int>{1, 1}) == (Pair<int>{1, 2}));
}

TEST(SerializablePair, IsLookedUpByKey) {
  // The key 'b' is there twice on purpose. A lookup takes the first match, while ToDictionary
  // refuses the duplicate until pop_back removes it.
  SerializablePairs<char, int> pairs{{'a', 1}, {'b', 2}, {'b', 3}};
  EXPECT_EQ(*TryGetValue(pairs, 'b'), 2);
  EXPECT_EQ(TryGetValue(pairs, 'c'), nullptr);
  EXPECT_EQ(FindOrFirst(pairs, 'c'), 1);
  EXPECT_EQ(GetValue(pairs, 'c'), 0);
  EXPECT_THROW(ToDictionary(pairs), std::invalid_argument);
  pairs.pop_back();
  auto dictionary = ToDictionary(pairs);
  EXPECT_EQ(*TryGetValue(dictionary, 'b'), 2);
  EXPECT_EQ(TryGetValue(dictionary, 'c'), nullptr);
  EXPECT_EQ(ToSerializablePairs(dictionary).size(), 2u);
}

TEST(InspectorDictionary, UsesTheFirstEntryOfAKey) {
  using Dictionary = InspectorDictionary<char, int>;
  // The list keeps all three entries, but the lookup has only two keys, with the first value of
  // 'a'.
  Dictionary dictionary({{'a', 1}, {'a', 2}, {'b', 3}});
  EXPECT_EQ(dictionary.Count(), 2);
  EXPECT_TRUE(dictionary.KeyCollision());
  EXPECT_EQ(dictionary['a'], 1);
  EXPECT_TRUE(dictionary.Remove('a'));
  EXPECT_FALSE(dictionary.Remove('a'));
  dictionary.Set('b', 9);
  EXPECT_EQ(dictionary.Count(), 1);
  ASSERT_EQ(dictionary.List().size(), 2u);
  // Remove took only the first entry of 'a' out of the list. The second one, with the value 2,
  // stays there, though the lookup no longer counts the key.
  EXPECT_EQ(dictionary.List()[0].Value, 2);
  EXPECT_EQ(dictionary.List()[1].Value, 9);
  dictionary.Set('a', 7);
  EXPECT_EQ(dictionary['a'], 7);
  EXPECT_THROW(dictionary['x'], std::out_of_range);
}

TEST(Cached, KeepsItsBase) {
  Cached<float> cached = 3;
  EXPECT_EQ((cached * 2).Value(), 6);
  EXPECT_EQ(static_cast<float>(cached), 3);
  // Multiplying and converting leave this false. It turns true only once Value() has been called.
  EXPECT_FALSE(cached.IsBase());
  EXPECT_EQ(cached.Value(), 3);
  EXPECT_TRUE(cached.IsBase());
  // Changes the current value to 5 and leaves the base at 3, which is what Reset goes back to.
  cached += 2;
  EXPECT_EQ(cached - 1.0, 4);
  EXPECT_EQ(cached.BaseValue(), 3);
  EXPECT_FALSE(cached.IsBase());
  cached.Reset();
  EXPECT_EQ(cached / 2, 1.5f);
}

TEST(Collections, AreWrittenInContent) {
  Store store;
  ASSERT_TRUE(engine::FromJson(R"({"manaCost": 10, "prices": {"Gold": 2.5, "Tin": 0.1},
      "finds": [{"element": "ring"}], "counts": [{"key": "ore", "value": 4}]})",
                               store));
  EXPECT_EQ(store.damage, 800);
  EXPECT_EQ(store.manaCost, 10);
  EXPECT_EQ(store.prices[Metal::Gold], 2.5f);
  Metals metals;
  ASSERT_TRUE(engine::FromJson(R"({"elements": ["Iron", "Gold"]})", metals));
  EXPECT_TRUE(Contains(metals, Metal::Gold));
  // The same group is listed twice, and its elements come out twice: groups are joined without
  // removing duplicates.
  MultiGroup<Metal> all;
  all.groups = {&metals, &metals};
  EXPECT_THAT(all.Elements(), ElementsAre(Metal::Iron, Metal::Gold, Metal::Iron, Metal::Gold));
  // Prices keep the order in which they were read, Gold before Tin, although the enum has Tin
  // first. The weight that the JSON left out is written as 1.
  EXPECT_EQ(engine::ToJson(store),
            R"({"damage":800,"manaCost":10,"prices":{"Gold":2.5,"Tin":0.1},)"
            R"("finds":[{"weight":1,"element":"ring"}],"counts":[{"key":"ore","value":4}]})");
}

}  // namespace game
