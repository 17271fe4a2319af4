/*
 * Checks that an ObjectReference in a subfolder is named after its file alone, and that its
 * templateReference is read as a TemplateReference.
 */
#include "game/core/deprecated/ObjectReference.h"
#include "tests/game/core/CoreTest.h"

namespace game {

TEST_F(CoreTest, AnObjectReferenceIsAnAssetThatRefersToATemplate) {
  AddContent("town", "{'name': 'town'}");
  AddContent("places/home", "{'$class': 'ObjectReference', 'templateReference': 'town'}");
  auto place = Content().Get<ObjectReference>("places/home");
  EXPECT_EQ(place->Name(), "home");
  EXPECT_EQ(place->TemplateReference(), TemplateReference{"town"});
}

}  // namespace game
