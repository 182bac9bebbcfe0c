/*
 * Checks that AnimationEditor gathers modifications and that Commit returns them as one map,
 * without entries for what was not set.
 */
#include "module_api/utils/imaging/animation_editor.h"

#include <gtest/gtest.h>

#include "testing/client.h"

namespace velmo {
namespace {

using platform_test::Map;

TEST(AnimationEditor, KeepsTheLastValueOfEachSetter) {
  AnimationEditor editor("a.json");
  const AnimationEditor copy = editor;
  editor.ReplaceImage(2, "old.png");
  // This replaces the modifier for index 2 although the index differs, so the committed list has
  // one entry.
  editor.ReplaceImage(5, "new.png");
  editor.ReplaceText(0, "old");
  editor.ReplaceText(1, "new");
  editor.ReplaceTransform("flip");
  editor.SetDarkPath("dark.json");
  EXPECT_EQ(editor.Commit(), Map(R"({"path": "a.json", "image_modifiers": [{"index": 5, "path": "new.png"}],
      "text_modifiers": [{"index": 1, "text": "new"}], "transform": "flip", "dark_path": "dark.json"})"));
  EXPECT_EQ(copy.Commit(), Map(R"({"path": "a.json"})"));
}

}  // namespace
}  // namespace velmo
