#pragma once

#include <optional>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/device/KeyValueStore.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/collections/SerializablePair.h"

namespace game {

// A value of the key-value store that is read far more often than it changes. It is read from the
// store once and then kept in memory. Each change raises an event and is saved. Numbers, switches
// and enums are saved as integers.
template <class T>
class CachedPrefsValue : public engine::Tracked {
 public:
  CachedPrefsValue(std::string storeKey, T valueWhenAbsent)
      : key(std::move(storeKey)), baseValue(valueWhenAbsent) {}

  const std::string& Key() const { return key; }
  T BaseValue() const { return baseValue; }

  T Value() const {
    engine::KeyValueStore& now = SaveSystem::Settings();
    if (!value || !(store == &now)) {
      // Before the store has read its file, GetInt only returns the default value. In this case
      // don't remember the store, so that the next call of Value() reads the number again.
      store = now.IsRead() ? &now : nullptr;
      int number = now.GetInt(key, static_cast<int>(baseValue));
      // Every number except 0 means true.
      if constexpr (std::is_same_v<T, bool>) {
        value = number != 0;
      } else {
        value = static_cast<T>(number);
      }
    }
    return *value;
  }
  operator T() const { return Value(); }

  void SetValue(T newValue) {
    if (Value() == newValue) return;
    value = newValue;
    Changed(newValue);
    SaveSystem::Settings().SetInt(key, static_cast<int>(newValue));
  }

  engine::Event<T> Changed;

 private:
  std::string key;
  T baseValue;
  mutable std::optional<T> value;
  mutable engine::Ref<engine::KeyValueStore> store;  // the store from which `value` was read
};

// A key and its value in the key-value store. Backup copies of the save data contain such pairs
// (see CloudServicesData).
template <class T>
using PrefData = SerializablePair<std::string, T>;

inline PrefData<int> ReadIntPrefData(const std::string& key) {
  return {key, SaveSystem::Settings().GetInt(key)};
}

}  // namespace game
