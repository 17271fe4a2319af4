/*
 * Holds the content side of dialogues: the nodes, their texts and the lookups by which a running
 * dialogue gets from one node to the next. Nodes refer to each other by id, not by pointer, so
 * each step is a search through the list in GetNode. The Describe functions bind the content's
 * field names to the members, so renaming such a string also means changing the content files.
 */
#include "game/people/dialogues/DialogueAsset.h"

#include "engine/content/Describe.h"

namespace game {

const std::string& Translation::GetLanguageValue(Language language) const {
  // Only an empty text falls back to English. The result is empty if the English text is missing
  // too.
  const std::string& text = Text(language);
  return text.empty() ? english : text;
}

void Translation::Describe(engine::Description<Translation>& d) {
  d.Base<LocalizationAssetEntry>();
}

namespace DialoguesV2 {

ENGINE_CLASS(StartAsset);
ENGINE_CLASS(ReplicaAsset);
ENGINE_CLASS(EndAsset);
ENGINE_CLASS(DialogueAsset);

void DialogueNodeAsset::Describe(engine::Description<DialogueNodeAsset>& d) {
  d.Field("id", &DialogueNodeAsset::id);
}

void StartAsset::Describe(engine::Description<StartAsset>& d) {
  d.Base<DialogueNodeAsset>().Field("nextNodeId", &StartAsset::nextNodeId);
}

const std::string& VariantAsset::Text() const {
  // The language is read on each call, so a change of the setting shows the next time the text is
  // fetched.
  return text.GetLanguageValue(Settings::CurrentLanguage);
}

void VariantAsset::Describe(engine::Description<VariantAsset>& d) {
  d.Field("nextNodeId", &VariantAsset::nextNodeId).Field("text", &VariantAsset::text);
}

void ReplicaAsset::Describe(engine::Description<ReplicaAsset>& d) {
  d.Base<DialogueNodeAsset>()
      .Field("text", &ReplicaAsset::text)
      .Field("variantAssets", &ReplicaAsset::variantAssets);
}

void EndAsset::Describe(engine::Description<EndAsset>& d) {
  d.Base<DialogueNodeAsset>().Field("endResult", &EndAsset::endResult);
}

const DialogueNodeAsset* DialogueAsset::GetNode(int id) const {
  for (const Node& node : nodes) {
    // If two nodes share an id, the earlier one in the list wins and the later one can't be
    // reached by id.
    if (node->Id() == id) return node.get();
  }
  return nullptr;
}

const StartAsset* DialogueAsset::GetStartNode() const {
  for (const Node& node : nodes) {
    // Finds the start by its type, whatever its id or place in the list. With several StartAssets
    // the first one counts.
    if (auto* start = dynamic_cast<const StartAsset*>(node.get())) return start;
  }
  return nullptr;
}

void DialogueAsset::Describe(engine::Description<DialogueAsset>& d) {
  d.Field("title", &DialogueAsset::title).Needed("nodes", &DialogueAsset::nodes);
}

}  // namespace DialoguesV2
}  // namespace game
