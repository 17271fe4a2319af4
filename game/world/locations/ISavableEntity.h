#pragma once

#include <string>

namespace game {

template <class State = void>
class ISavableEntity;

// An object whose state is saved with its location, under its id. If several objects have the same
// id, they are numbered in their order in the location.
template <>
class ISavableEntity<> {
 public:
  virtual ~ISavableEntity() = default;
  virtual std::string Id() const = 0;
  virtual std::string GetData() const = 0;
  // Changes nothing if the text can't be read.
  virtual void SetData(const std::string& data) = 0;
};

// An ISavableEntity whose state is a struct. The source file of each derived class has to include
// SavedState.h.
template <class State>
class ISavableEntity : public ISavableEntity<> {
 public:
  virtual State GetState() const = 0;
  virtual void RestoreState(const State& state) = 0;

  std::string GetData() const final;
  void SetData(const std::string& data) final;
};

}  // namespace game
