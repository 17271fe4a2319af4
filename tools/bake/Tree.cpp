/*
 * Builds a tree as two pictures of the same size. The leaves behind and then the trunk go into
 * `body`, and the front clusters go one after another into `crown`, each on top of its own shade.
 * `all` collects both, because shade must fall on everything drawn so far.
 */
#include "tools/bake/Tree.h"

#include "tools/bake/Drawing.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// The leaves may reach this many pixels beyond the trunk's picture, to both sides and upwards.
constexpr int margin = 160;

const Grade bark = {.saturation = 0.5f, .multiply = {1.28f, 1.21f, 1.08f}};
// Darkens red most and blue least, so that these leaves look dimmer and colder.
const Grade leavesBehind = {.multiply = {0.55f, 0.62f, 0.70f}};

struct Cluster {
  Picture picture;
  int x = 0, y = 0;
};

Cluster MakeCluster(const Json& data, Sources& sources) {
  AllowOnly(data, {"leaves", "x", "y", "scale", "mirror", "behind"});
  std::string file = "svg/leaves" + std::to_string(data.at("leaves").get<int>()) + ".svg";
  Cluster cluster{Load(sources.Find(file), data.at("scale").get<float>())};
  if (data.value("mirror", false)) cluster.picture = Mirrored(cluster.picture);
  // The recipe gives the middle of a cluster, but this is its upper left corner in the picture
  // with margins: x = 100 and a width of 60 give 100 + 160 - 30 = 230.
  cluster.x = data.at("x").get<int>() + margin - cluster.picture.Width() / 2;
  cluster.y = data.at("y").get<int>() + margin - cluster.picture.Height() / 2;
  return cluster;
}

// Draws the shade that a cluster of leaves throws, a little to its lower right. The shade darkens
// only what is visible in `drawn`, and not the transparent background.
void ThrowShade(Picture& picture, const Cluster& cluster, const Picture& drawn) {
  // `room` is an empty border into which the blur can spread. Without it, the shade would be cut
  // off at the edges of the leaves' picture.
  static constexpr int room = 30, right = 6, down = 22;
  static constexpr float softness = 10, strength = 0.5f;
  const Picture& leaves = cluster.picture;
  Picture shade = Blurred(
      Silhouette(Crop(leaves, -room, -room, leaves.Width() + 2 * room, leaves.Height() + 2 * room),
                 Color("#080e0e")),
      softness);
  int x = cluster.x - room + right, y = cluster.y - room + down;
  Draw(picture, Masked(shade, Crop(drawn, x, y, shade.Width(), shade.Height())), x, y, strength);
}

}  // namespace

Baked BakeTree(const Row& row, Sources& sources) {
  AllowOnly(row.data, {"atlas", "shape", "scale", "grade", "stands"});
  const Json& shape = row.shared.at("shapes").at(row.data.at("shape").get<std::string>());
  Picture trunk = Graded(Load(sources.Find(shape.at("trunk").get<std::string>())), bark);

  // There is no margin below, so the trunk's picture still ends at the lower edge.
  Picture body(trunk.Width() + 2 * margin, trunk.Height() + margin);
  std::vector<Cluster> front;
  for (const Json& data : shape.at("leaves")) {
    Cluster cluster = MakeCluster(data, sources);
    if (data.value("behind", false))
      Draw(body, Graded(cluster.picture, leavesBehind), cluster.x, cluster.y);
    else
      front.push_back(std::move(cluster));
  }
  Draw(body, trunk, margin, margin);

  Picture crown(body.Width(), body.Height()), all = body;
  for (const Cluster& cluster : front) {
    // Both pictures get their shade masked by this same state. Masked by `crown` itself, the shade
    // on the trunk would be missing there.
    Picture before = all;
    for (Picture* picture : {&crown, &all}) {
      ThrowShade(*picture, cluster, before);
      Draw(*picture, cluster.picture, cluster.x, cluster.y);
    }
  }

  Baked baked;
  // Both get the same scale and pivot, so they fit together when drawn at one position.
  for (auto& [suffix, picture] : {std::pair("", &body), std::pair("_crown", &crown)}) {
    Sprite& sprite = baked.sprites.emplace_back();
    sprite.key = row.key + suffix;
    sprite.picture = Scaled(*picture, row.data.value("scale", 1.f));
    if (row.data.contains("grade"))
      sprite.picture = Graded(sprite.picture, ReadGrade(row.data["grade"], row.shared));
    sprite.pivotX = float(sprite.picture.Width()) / 2;
    sprite.pivotY = row.data.value("stands", 0.f);
  }
  return baked;
}

}  // namespace bake
