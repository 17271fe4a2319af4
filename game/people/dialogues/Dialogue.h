#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/people/dialogues/DialogueAsset.h"

namespace game::DialoguesV2 {

// A running dialogue: remembers which node of its DialogueAsset is the current one.
class Dialogue {
 public:
  // Throws if the asset has no start node.
  explicit Dialogue(const DialogueAsset& dialogueAsset);
  // Begins with the node of this id.
  Dialogue(const DialogueAsset& dialogueAsset, int firstNodeId);

  // What the NPC says now, in the player's language. Empty if the current node has no text.
  std::string Text() const;
  std::vector<const IVariant*> Variants() const;
  // Whether this answer ends the dialogue.
  bool IsLast(const IVariant& variant) const;
  // Does nothing if the variant isn't an answer to the current text.
  void SelectVariant(const IVariant& variant);
  // Empty while the dialogue goes on.
  std::optional<EndResult> Ended() const { return ended; }

  std::function<void()> CurrentNodeChanged;
  std::function<void(EndResult)> EndedEvent;

 private:
  // Returns the variant if it is an answer to the current text, otherwise null.
  const VariantAsset* Present(const IVariant& variant) const;
  void SetCurrentNode(const DialogueNodeAsset* node);

  engine::Ref<const DialogueAsset> asset;
  const DialogueNodeAsset* currentNode = nullptr;
  std::optional<EndResult> ended;
};

}  // namespace game::DialoguesV2
