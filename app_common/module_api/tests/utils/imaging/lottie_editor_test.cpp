/*
 * Checks edits to Lottie animation JSON, from single layers up to whole documents. LayerEditor
 * changes a layer in place through a pointer, and LottieEditor parses a document, hands out
 * editors for its layers and assets, and writes the result with Commit. Setters return an editor
 * so that calls can be chained, while a failed lookup returns null. Unsuitable input must leave
 * the data as it was.
 */
#include "module_api/utils/imaging/lottie_editor.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "testing/client.h"

namespace velmo {
namespace {

using platform_test::Map;
using namespace testing;

// Three key frames describe three points. The middle point is stored twice, as "e" of the first
// frame and "s" of the second, and the last point is found in "e" of the second frame. The third
// coordinate, 7, must survive edits.
constexpr char kPath[] = R"({"ks": {"p": {"k": [
    {"s": [0, 0, 7], "e": [10, 20, 7], "to": [1, 0], "ti": [0, 2]},
    {"s": [10, 20, 7], "e": [30, 40, 7], "to": [3, 0], "ti": [0, 4]},
    {"t": 60, "to": [5, 0]}]}}})";

TEST(LottieEditor, MovesAndScalesStaticValues) {
  Variant layer = Map(R"({"ks": {"p": {"k": [100, 200.5]}, "s": {"k": [100, 100, 100]}}})");
  // The position becomes 100 + 10 and 200.5 - 5. A static position has no tangents, so the
  // rotation changes nothing, and the third scale component stays at 100.
  LayerEditor(&layer).OffsetPoint(0, 10, -5)->RotatePoint(0, 90)->SetScale(0, 50, 25);
  EXPECT_EQ(layer, Map(R"({"ks": {"p": {"k": [110.0, 195.5]}, "s": {"k": [50.0, 25.0, 100]}}})"));
}

TEST(LottieEditor, MovesAPointInBothAdjoiningKeyFrames) {
  Variant layer = Map(kPath), expected = layer;
  // Point 1 moves from (10, 20) to (10.5, 19) and must change in both frames, or the path would
  // jump there. Point 2 moves from (30, 40) to (31, 41).
  LayerEditor(&layer).OffsetPoint(1, 0.5, -1)->OffsetPoint(2, 1, 1);
  Variant& frames = expected["ks"]["p"]["k"];
  frames[0]["e"] = frames[1]["s"] = Map("[10.5, 19.0, 7]");
  frames[1]["e"] = Map("[31.0, 41.0, 7]");
  EXPECT_EQ(layer, expected);
}

TEST(LottieEditor, RotatesOnlyTheTangentsThatMeetAtThePoint) {
  // The expected values are "to" and "ti" of the first two key frames, and "to" of the last.
  const std::vector<double> cases[] = {
      {0, 1, 0, 2, 3, 0, 0, 4, 5, 0}, {1, 0, -2, 0, 0, 3, 0, 4, 5, 0}, {1, 0, 0, 2, 3, 0, -4, 0, 5, 0}};
  for (unsigned point = 0; point < std::size(cases); ++point) {
    Variant layer = Map(kPath);
    // A turn by 90 degrees maps (x, y) to (-y, x). For point 1, the incoming "ti" (0, 2) becomes
    // (-2, 0) and the outgoing "to" (3, 0) becomes (0, 3). For point 2 just the "ti" (0, 4) turns,
    // into (-4, 0); the "to" of the last frame stays.
    LayerEditor(&layer).RotatePoint(point, 90);
    std::vector<double> tangents;
    for (const Variant& frame : layer["ks"]["p"]["k"].AsArray()) {
      for (const char* name : {"to", "ti"}) {
        for (const Variant& number : frame[name].AsArray()) tangents.push_back(number.AsDouble());
      }
    }
    EXPECT_THAT(tangents, Pointwise(DoubleNear(1e-7), cases[point])) << point;
  }
}

TEST(LottieEditor, LeavesUnsupportedLayersUnchanged) {
  platform_test::Client client;
  for (const char* json : {
           "5",
           "{}",
           R"({"ks": {}, "t": {}})",
           R"({"ks": {"p": {"k": 5}, "s": {"k": 100}}, "t": {"d": {"k": 5}}})",
           R"({"ks": {"p": {"k": []}, "s": {"k": [100]}}, "t": {"d": {"k": [1, 2]}}})",
           R"({"ks": {"p": {"s": true, "x": {"k": 1}, "y": {"k": 2}}}})",
           R"({"ks": {"p": {"k": [{"t": 0}, {"s": ["a", "b"]}]}}, "t": {"d": {"k": [{"t": 0}]}}})",
       }) {
    Variant layer = Map(json);
    // The largest unsigned value catches bounds checks that add 1 to the index, since the sum
    // wraps round to 0.
    for (unsigned i : {0u, 1u, ~0u}) {
      LayerEditor(&layer).OffsetPoint(i, 1, 1)->RotatePoint(i, 90)->SetScale(i, 1, 1)->SetDocumentText(i, "x");
    }
    EXPECT_EQ(layer, Map(json));
  }
}

TEST(LottieEditor, EditsReachTheCommittedDocumentButNotACopy) {
  const std::string json =
      R"({"fr": 29.97, "chars": [1], "layers": [{"t": {"d": {"k": [{"s": {"t": "old", "f": "x"}}]}}}],
      "assets": [{"id": "image"}, {"id": "scene", "layers": [{"nm": "a"}, {"ks": {"s": {"k": [1, 1]}}}]}]})";
  // The length must limit the parser, because the bytes after it are not JSON.
  LottieEditor editor((json + "trailing bytes").c_str(), json.size());
  const LottieEditor copy = editor;
  editor.SetFrameRate(30)->ClearChars()->EditLayer(0)->SetDocumentText(0, "new");
  editor.EditAsset("image")->SetPath("a.png");
  // Removing layer 0 moves the next one down, so EditLayer(0) now reaches the layer that has a
  // scale.
  editor.EditAsset("scene")->RemoveLayer(0)->EditLayer(0)->SetScale(0, 2, 3);
  EXPECT_EQ(Map(editor.Commit()), Map(R"({"fr": 30, "layers": [{"t": {"d": {"k": [{"s": {"t": "new", "f": "x"}}]}}}],
      "assets": [{"id": "image", "p": "a.png"}, {"id": "scene", "layers": [{"ks": {"s": {"k": [2.0, 3.0]}}}]}]})"));
  EXPECT_EQ(Map(copy.Commit()), Map(json));
}

TEST(LottieEditor, LogsFailedLookupsWithoutChangingTheDocument) {
  platform_test::Client client;
  const std::string json = R"({"assets": [{}, {"id": "image"}, {"id": "scene", "layers": []}],
      "layers": [{}, {"t": {}}, {"t": {"d": {}}}, {"t": {"d": {"k": [{}]}}, "ks": {"p": {"k": [1, 2]}}}]})";
  LottieEditor editor(json);
  // An asset without an id must not match an empty id. This lookup also logs nothing.
  EXPECT_EQ(editor.EditAsset(""), nullptr);
  EXPECT_EQ(editor.EditLayer(4), nullptr);
  EXPECT_EQ(editor.EditAsset("image")->EditLayer(0), nullptr);
  editor.EditAsset("scene")->RemoveLayer(0);
  // Each layer gets one step further before it fails: no "t", no "d", no "k", and finally a single
  // key frame where index 1 is asked for.
  for (unsigned layer = 0; layer < 4; ++layer) editor.EditLayer(layer)->SetDocumentText(1, "x");
  editor.EditLayer(3)->OffsetPoint(2, 1, 1);
  EXPECT_THAT(client.TakeLog(1),
              ElementsAre("4 is over 4", "asset not contains layers", "0 is over 0", "no text info",
                          "no text document data", "no keyframes", "1 is over 1", "2 is larger than 1"));
  EXPECT_EQ(Map(editor.Commit()), Map(json));

  // After a parse error the setters still return the editor, so a chain does not crash, and the
  // document is committed as null.
  LottieEditor broken("{oops");
  EXPECT_EQ(broken.SetFrameRate(30)->ClearChars()->EditAsset("image"), nullptr);
  EXPECT_EQ(broken.EditLayer(0), nullptr);
  EXPECT_EQ(broken.Commit(), "null");
  EXPECT_THAT(client.TakeLog(1), ElementsAre("parse animation failed", "no assets", "0 is over 0"));
}

TEST(LottieEditor, CommitWritesMembersInTheOrderThatPlayersNeed) {
  for (const std::string json : {
           R"({"d":1,"ty":"el","a":1,"b":1})",
           R"({"layers":[{"ty":4,"ddd":1,"ind":1,"ks":1}]})",
           R"({"ty":"st","c":1,"d":1,"o":1,"w":1})",
           R"({"ty":"rc","d":3,"p":1,"r":1,"s":1})",
       }) {
    std::string text = LottieEditor(json).Commit();
    // Whitespace is dropped so that the comparison tests the order of the members and not the
    // formatting.
    text.erase(std::remove_if(text.begin(), text.end(), [](char c) { return c <= ' '; }), text.end());
    EXPECT_EQ(text, json);
  }
}

}  // namespace
}  // namespace velmo
