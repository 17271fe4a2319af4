// Dialogues, which are defined in content files (JSON). Each is a graph of numbered nodes.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "game/core/Localization.h"

namespace game {

// A text in all languages that is stored where it is used, not in the common localization files.
struct Translation : LocalizationAssetEntry {
  // Returns the English text if there is no text in this language.
  const std::string& GetLanguageValue(Language language) const;

  static void Describe(engine::Description<Translation>& d);
};

namespace DialoguesV2 {

ENGINE_ENUM(EndResult, int, Failed, Successful);

// An answer that the player can choose.
class IVariant {
 public:
  virtual ~IVariant() = default;
  // In the player's current language.
  virtual const std::string& Text() const = 0;
};

class DialogueNodeAsset : public engine::Authored {
 public:
  int Id() const { return id; }

  static void Describe(engine::Description<DialogueNodeAsset>& d);

 private:
  int id = 0;
};

class StartAsset : public DialogueNodeAsset {
 public:
  int NextNodeId() const { return nextNodeId; }

  static void Describe(engine::Description<StartAsset>& d);

 private:
  int nextNodeId = 0;
};

class VariantAsset : public IVariant {
 public:
  int NextNodeId() const { return nextNodeId; }
  const Translation& Texts() const { return text; }
  const std::string& Text() const override;

  static void Describe(engine::Description<VariantAsset>& d);

 private:
  int nextNodeId = 0;
  Translation text;
};

// A text that the NPC says, and the player's possible answers to it.
class ReplicaAsset : public DialogueNodeAsset {
 public:
  const Translation& Text() const { return text; }
  const std::vector<VariantAsset>& VariantAssets() const { return variantAssets; }

  static void Describe(engine::Description<ReplicaAsset>& d);

 private:
  Translation text;
  std::vector<VariantAsset> variantAssets;
};

class EndAsset : public DialogueNodeAsset {
 public:
  DialoguesV2::EndResult EndResult() const { return endResult; }

  static void Describe(engine::Description<EndAsset>& d);

 private:
  DialoguesV2::EndResult endResult = EndResult::Successful;
};

// A dialogue. It needs a StartAsset. Each nextNodeId must be the id of an existing node, and each
// ReplicaAsset needs at least one answer.
class DialogueAsset : public engine::Asset {
 public:
  using Node = std::shared_ptr<const DialogueNodeAsset>;

  // A title for the people who edit the dialogue. The player never sees it.
  const std::string& Title() const { return title; }
  const std::vector<Node>& Nodes() const { return nodes; }
  // Returns the first node with this id, or null if there is none.
  const DialogueNodeAsset* GetNode(int id) const;
  const StartAsset* GetStartNode() const;

  static void Describe(engine::Description<DialogueAsset>& d);

 private:
  std::string title;
  std::vector<Node> nodes;
};

}  // namespace DialoguesV2
}  // namespace game
