/*
 * Walks through the node graph of a DialogueAsset. Every move goes through SetCurrentNode, which
 * reports the new node and, at an EndAsset, stores the result that Ended returns. Text and
 * Variants read the current node afresh on each call and come back empty unless it is a
 * ReplicaAsset.
 */
#include "game/people/dialogues/Dialogue.h"

#include <stdexcept>

namespace game::DialoguesV2 {

Dialogue::Dialogue(const DialogueAsset& dialogueAsset) : asset(&dialogueAsset) {
  const StartAsset* start = asset->GetStartNode();
  if (!start) throw std::invalid_argument(asset->key + " has no StartAsset");
  // The StartAsset itself never becomes current. The callbacks are still empty in a constructor,
  // so nobody is told of this first node, and a caller must read the state or Ended instead.
  SetCurrentNode(asset->GetNode(start->NextNodeId()));
}

Dialogue::Dialogue(const DialogueAsset& dialogueAsset, int firstNodeId) : asset(&dialogueAsset) {
  SetCurrentNode(asset->GetNode(firstNodeId));
}

std::string Dialogue::Text() const {
  auto* replica = dynamic_cast<const ReplicaAsset*>(currentNode);
  return replica ? replica->Text().GetLanguageValue(Settings::CurrentLanguage) : "";
}

std::vector<const IVariant*> Dialogue::Variants() const {
  std::vector<const IVariant*> variants;
  if (auto* replica = dynamic_cast<const ReplicaAsset*>(currentNode)) {
    for (const VariantAsset& each : replica->VariantAssets()) variants.push_back(&each);
  }
  return variants;
}

const VariantAsset* Dialogue::Present(const IVariant& variant) const {
  auto* replica = dynamic_cast<const ReplicaAsset*>(currentNode);
  if (!replica) return nullptr;
  for (const VariantAsset& each : replica->VariantAssets()) {
    // Compares addresses, not texts: two answers may read the same. Pass a pointer from Variants,
    // since a copy of a variant isn't found.
    if (&each == &variant) return &each;
  }
  return nullptr;
}

bool Dialogue::IsLast(const IVariant& variant) const {
  const VariantAsset* answer = Present(variant);
  // Looks one step ahead without moving. An id without a node gives null, which the cast turns
  // into false.
  return answer && dynamic_cast<const EndAsset*>(asset->GetNode(answer->NextNodeId()));
}

void Dialogue::SelectVariant(const IVariant& variant) {
  if (const VariantAsset* answer = Present(variant)) {
    SetCurrentNode(asset->GetNode(answer->NextNodeId()));
  }
}

void Dialogue::SetCurrentNode(const DialogueNodeAsset* node) {
  currentNode = node;
  if (CurrentNodeChanged) CurrentNodeChanged();
  if (auto* end = dynamic_cast<const EndAsset*>(currentNode)) {
    if (EndedEvent) EndedEvent(end->EndResult());
    ended = end->EndResult();
  }
}

}  // namespace game::DialoguesV2
