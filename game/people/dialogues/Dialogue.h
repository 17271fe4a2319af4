#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/people/dialogues/DialogueAsset.h"

namespace game::DialoguesV2 {

// One talk, and how far it has come.
class Dialogue {
 public:
  // Fails when the asset has no start.
  explicit Dialogue(const DialogueAsset& dialogueAsset);
  // Begins elsewhere.
  Dialogue(const DialogueAsset& dialogueAsset, int firstNodeId);

  // What is said now, in the player's language; empty when nothing is.
  std::string Text() const;
  std::vector<const IVariant*> Variants() const;
  // Whether it is the last word.
  bool IsLast(const IVariant& variant) const;
  // Does nothing unless it is one of the present answers.
  void SelectVariant(const IVariant& variant);
  // None while the talk goes on.
  std::optional<EndResult> Ended() const { return ended; }

  std::function<void()> CurrentNodeChanged;
  std::function<void(EndResult)> EndedEvent;

 private:
  // Null also for what is no present answer.
  const VariantAsset* Present(const IVariant& variant) const;
  void SetCurrentNode(const DialogueNodeAsset* node);

  engine::Ref<const DialogueAsset> asset;
  const DialogueNodeAsset* currentNode = nullptr;
  std::optional<EndResult> ended;
};

}  // namespace game::DialoguesV2
