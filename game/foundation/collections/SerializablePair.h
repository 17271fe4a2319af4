// Dictionaries as lists of {"key": ..., "value": ...}. Save files and some content files (JSON)
// contain them in this form.
#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {
template <class T>
class Description;
}

namespace game {

template <class Key, class Value>
struct SerializablePair {
  Key key{};
  Value value{};

  static void Describe(engine::Description<SerializablePair>& d) {
    d.Field("key", &SerializablePair::key).Field("value", &SerializablePair::value);
  }
};

template <class Key, class Value>
using SerializablePairs = std::vector<SerializablePair<Key, Value>>;

template <class Key, class Value>
SerializablePairs<Key, Value> ToSerializablePairs(const std::map<Key, Value>& dictionary) {
  SerializablePairs<Key, Value> pairs;
  for (const auto& [key, value] : dictionary) pairs.push_back({key, value});
  return pairs;
}

template <class Key, class Value>
std::map<Key, Value> ToDictionary(const SerializablePairs<Key, Value>& pairs) {
  std::map<Key, Value> dictionary;
  for (const auto& [key, value] : pairs) {
    if (!dictionary.emplace(key, value).second) throw std::invalid_argument("a key exists twice");
  }
  return dictionary;
}

template <class Key, class Value>
const Value* TryGetValue(const SerializablePairs<Key, Value>& pairs, const Key& key) {
  for (const auto& pair : pairs) {
    if (pair.key == key) return &pair.value;
  }
  return nullptr;
}

template <class Key, class Value>
Value GetValue(const SerializablePairs<Key, Value>& pairs, const Key& key) {
  const Value* found = TryGetValue(pairs, key);
  return found ? *found : Value{};
}

// The first value with this key. When there is none, the value of the list's first pair. Throws an
// exception if the list is empty.
template <class Key, class Value>
const Value& FindOrFirst(const SerializablePairs<Key, Value>& pairs, const Key& key) {
  const Value* found = TryGetValue(pairs, key);
  return found ? *found : pairs.at(0).value;
}

}  // namespace game
