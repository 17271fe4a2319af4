/*
 * Keeps keyed entries in a vector and searches it from the front, so a lookup takes linear time
 * but the order survives. Lookups, changes and removals go through Find, which skips entries
 * marked isUnseen. The Format specialization connects the class to the JSON: Read fills an emptied
 * dictionary through Set, and Write puts out the entries that Find can reach.
 */
#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/content/Reader.h"
#include "engine/content/Writer.h"

namespace engine {
template <class T>
struct Format;
}

namespace game {

// A small dictionary in the JSON, such as {"Rare": "#4080ff", "Epic": "#a040ff"}. It keeps the
// order of its entries. If the constructor gets several entries with the same key, only the first
// counts. The others stay in List(), marked as isUnseen.
template <class K, class V>
class InspectorDictionary {
 public:
  struct KeyValuePair {
    K Key{};
    V Value{};
    bool isUnseen = false;
  };

  InspectorDictionary() = default;
  explicit InspectorDictionary(std::vector<KeyValuePair> entries) : list(std::move(entries)) {
    // Works from front to back: for the keys A, B, A the third entry finds the first instead of
    // itself and is marked, so Count() gives 2 and KeyCollision() gives true.
    for (KeyValuePair& entry : list) entry.isUnseen = Find(entry.Key) != &entry;
  }

  // The pointer leads into the vector, so a later Set with a new key, or a Remove, can invalidate
  // it.
  const V* TryGetValue(const K& key) const {
    const KeyValuePair* entry = Find(key);
    return entry ? &entry->Value : nullptr;
  }
  bool ContainsKey(const K& key) const { return Find(key) != nullptr; }
  const V& operator[](const K& key) const {
    if (const V* value = TryGetValue(key)) return *value;
    throw std::out_of_range("no such key");
  }

  void Set(const K& key, V value) {
    if (KeyValuePair* entry = Find(key)) {
      entry->Value = std::move(value);
    } else {
      list.push_back({key, std::move(value)});
    }
  }
  // Entries marked isUnseen stay marked, so the key is absent afterwards even if List() still
  // holds a duplicate.
  bool Remove(const K& key) {
    KeyValuePair* entry = Find(key);
    if (entry) list.erase(list.begin() + (entry - list.data()));
    return entry != nullptr;
  }

  // The number of different keys.
  int Count() const {
    return static_cast<int>(std::count_if(
        list.begin(), list.end(), [](const KeyValuePair& entry) { return !entry.isUnseen; }));
  }
  bool KeyCollision() const { return Count() < std::ssize(list); }
  const std::vector<KeyValuePair>& List() const { return list; }

 private:
  const KeyValuePair* Find(const K& key) const {
    for (const KeyValuePair& entry : list) {
      if (!entry.isUnseen && entry.Key == key) return &entry;
    }
    return nullptr;
  }
  KeyValuePair* Find(const K& key) {
    return const_cast<KeyValuePair*>(std::as_const(*this).Find(key));
  }

  std::vector<KeyValuePair> list;
};

}  // namespace game

template <class K, class V>
struct engine::Format<game::InspectorDictionary<K, V>> {
  using Dictionary = game::InspectorDictionary<K, V>;

  static void Read(const Reader& reader, Dictionary& value) {
    value = {};
    reader.ForEachMember([&value](std::string_view name, const Reader& member) {
      K key{};
      if constexpr (NamedEnum<K>) {
        auto known = ByName<K>(name);
        if (!known) {
          member.Complain("there is no such key");
          // Ends only this call of the lambda: the unknown name adds no entry.
          return;
        }
        key = *known;
      } else {
        key = name;
      }
      V element{};
      Format<V>::Read(member, element);
      // A name that arrives twice replaces the earlier value, whereas the constructor keeps the
      // first.
      value.Set(key, std::move(element));
    });
  }
  static void Write(const Dictionary& value, Writer& writer) {
    writer.BeginObject();
    for (const auto& entry : value.List()) {
      // Keeps each key to one member in the written object.
      if (entry.isUnseen) continue;
      if constexpr (NamedEnum<K>) {
        writer.Member(NameOf(entry.Key));
      } else {
        writer.Member(entry.Key);
      }
      Format<V>::Write(entry.Value, writer);
    }
    writer.EndObject();
  }
};
