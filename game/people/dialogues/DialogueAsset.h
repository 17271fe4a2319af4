// Talks as they are written: numbered nodes, each leading on to others.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "game/core/Localization.h"

namespace game {

// A text that stands where it is said, in every language.
struct Translation : LocalizationAssetEntry {
  // In English where there is none.
  const std::string& GetLanguageValue(Language language) const;

  static void Describe(engine::Description<Translation>& d);
};

namespace DialoguesV2 {

// How a talk ended.
ENGINE_ENUM(EndResult, int, Failed, Successful);

// Something that the player can answer.
class IVariant {
 public:
  virtual ~IVariant() = default;
  // In the player's language.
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

// What the person says, and the answers to it.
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

// It needs one start. Every node that a node names has to be there, and every replica an answer.
class DialogueAsset : public engine::Asset {
 public:
  using Node = std::shared_ptr<const DialogueNodeAsset>;

  // Only for whoever writes it.
  const std::string& Title() const { return title; }
  const std::vector<Node>& Nodes() const { return nodes; }
  // The first with this number; null when there is none.
  const DialogueNodeAsset* GetNode(int id) const;
  const StartAsset* GetStartNode() const;

  static void Describe(engine::Description<DialogueAsset>& d);

 private:
  std::string title;
  std::vector<Node> nodes;
};

}  // namespace DialoguesV2
}  // namespace game
