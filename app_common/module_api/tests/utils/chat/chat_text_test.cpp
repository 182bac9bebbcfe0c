/*
 * Checks how message text is split into plain text, links and emoji. Most tests go through
 * MarkLinks, which joins the parsed items again with brackets around the links, so one string
 * shows both what was found and that no text was lost. Long texts get special attention, because
 * they are searched in pieces and a link may cross the border between two of them. Tests that need
 * another pattern set it through SetLinkUrlRegex before they parse.
 */
#include <locale>
#include <random>
#include <regex>
#include <vector>

#include "framework/models/emoji.h"
#include "module_api/utils/chat/chat_message_tools.h"
#include "utils/chat/chat_test.h"

namespace velmo {
namespace {

struct ChatText : ChatTest {
  // Returns the parsed text with its links in brackets.
  static std::string MarkLinks(const std::string& text) {
    std::string marked;
    const Variant items = ChatUtils::URLParseMessageContext(text);
    for (const Variant& item : items.AsArray()) {
      const std::string content = item.GetString("item_content");
      // An empty item would leave no trace in the joined string, so it has to be caught here.
      EXPECT_NE(content, "");
      marked += item["item_type"] == 2 ? "[" + content + "]" : content;
    }
    return marked;
  }

  // Fills `start` up to `length` bytes.
  static std::string Link(size_t length, std::string start = "http://a.com/") {
    start.resize(length, 'x');
    return start;
  }

  // A copy of the pattern in force when the fixture is built, used below as the yardstick for a
  // search over the whole text.
  const std::regex built_in = ChatUtils::GetLinkUrlRegex();
};

TEST_F(ChatText, TagsAreRemovedInPairs) {
  // A tag without its partner stays in the text. Nested pairs lose only one level, so the text is
  // not searched again after a removal.
  const std::pair<const char*, const char*> kCases[] = {
      {"<a>one</a> and <a>two</a>.", "one and two."},
      {"<a></a>tail", "tail"},
      {"a</a>b", "a</a>b"},
      {"<a>one</a> <a>two", "one <a>two"},
      {"<a><a>x</a></a>", "<a>x</a>"},
  };
  for (const auto& [text, trimmed] : kCases) EXPECT_EQ(ChatMessageTools::TrimUrlTag(text), trimmed);
}

TEST_F(ChatText, FindsLinks) {
  const std::pair<const char*, const char*> kCases[] = {
      {"", ""},
      {"www.a.com", "[www.a.com]"},
      {"see <a>HTTPS://Example.COM/A?b=c</a>, or ftp://b.org/.", "see [HTTPS://Example.COM/A?b=c], or [ftp://b.org]/."},
      {"example.com www.name.abcdefg", "example.com www.name.abcdefg"},
      {"ssh://www.a.com? 看www.b.cn吧", "ssh://[www.a.com]? 看[www.b.cn]吧"},
  };
  for (const auto& [text, marked] : kCases) EXPECT_EQ(MarkLinks(text), marked);
}

TEST_F(ChatText, FindsLinksOfAnyLength) {
  for (const std::string& link : {Link(2000), Link(2001), Link(1990) + std::string(3000, '.') + "x",
                                  Link(5000) + "?next=http://b.com/x", Link(1980) + "/www.b.com/" + Link(500)})
    EXPECT_EQ(MarkLinks("www.a.com " + link + "...,www.c.com"), "[www.a.com] [" + link + "]...,[www.c.com]");
}

TEST_F(ChatText, FindsLinksAcrossPieceBoundaries) {
  // The scheme and host of this link are as long as the pattern allows.
  const std::string link = "https://www." + std::string(256, 'h') + ".museum/p";
  // Scheme and host take 275 bytes, so they end at byte 1,999 for offset 1,724 and at 2,001 for
  // 1,726, just before and just after the border. With 1,999 only the first letter lies in front
  // of it, and with 2,000 the link starts there.
  for (size_t offset : {1690, 1700, 1724, 1726, 1990, 1999, 2000, 3500}) {
    const std::string filler(offset, ' ');
    EXPECT_EQ(MarkLinks(filler + link + filler), filler + "[" + link + "]" + filler) << offset;
  }
  // The first 2,000 bytes end after what looks like a top-level domain.
  const std::string no_link = std::string(1988, ' ') + "www.a.abcdefg";
  EXPECT_EQ(MarkLinks(no_link), no_link);
}

TEST_F(ChatText, LongTextsGiveTheSameLinksAsOneSearchOverTheWholeText) {
  const std::string kPieces[] = {"www.",
                                 "http://",
                                 "a.com",
                                 ".org",
                                 "/",
                                 "?",
                                 ".",
                                 "_",
                                 " ",
                                 ",",
                                 "看",
                                 "é",
                                 "\n",
                                 "abcdefg",
                                 std::string(240, 'x'),
                                 std::string(500, '/')};
  // The fixed seed gives the same texts in every run, so a failing round can be repeated.
  std::mt19937 random(1);
  int links = 0;
  for (int round = 0; round < 50; ++round) {
    std::string text, expected;
    while (text.size() < 7000) {
      text += kPieces[random() % std::size(kPieces)] + (random() % 8 ? "" : "www.a.com");
      // Ends a stretch without space, comma or newline once it exceeds 1,400 bytes. One step adds
      // at most 500 + 9 bytes, so no stretch grows beyond 1,909. If none of these characters has
      // occurred yet, npos + 1 is 0 and the whole text counts.
      if (text.size() - (text.find_last_of(" ,\n") + 1) > 1400) text += ' ';
    }
    size_t cursor = 0;
    // The prefix is the text since the previous match. What follows the last match is added after
    // the loop, starting at the cursor.
    for (std::sregex_iterator match(text.begin(), text.end(), built_in), end; match != end; ++match, ++links) {
      expected += match->prefix().str() + "[" + match->str() + "]";
      cursor = match->position() + match->length();
    }
    ASSERT_EQ(MarkLinks(text), expected + text.substr(cursor)) << round;
  }
  // Makes sure that the comparison was not passed by texts with hardly any links.
  EXPECT_GT(links, 100);
}

TEST_F(ChatText, ClientPatternIsUsed) {
  ChatUtils::SetLinkUrlRegex(std::regex(R"((go:\S+\b)?)"));
  EXPECT_EQ(MarkLinks("www.a.com GO:a,b!"), "www.a.com [GO:a,b]!");

  // A long text must not extend a link to a host that the pattern refuses.
  ChatUtils::SetLinkUrlRegex(std::regex(R"(https://own\.host(/\w*)?)"));
  for (const std::string& rest : {"@b.com/" + std::string(10, 'x'), "@b.com/" + std::string(3000, 'x'),
                                  "@b.com" + std::string(3000, 'x') + "/" + std::string(999, 'x')}) {
    // The link has 16 bytes, so with 984 dashes in front of it the host ends exactly at byte
    // 1,000.
    for (const std::string& start : {std::string(), std::string(984, '-')})
      EXPECT_EQ(MarkLinks(start + "https://own.host" + rest), start + "[https://own.host]" + rest);
  }
}

TEST_F(ChatText, RegexErrorLosesNoText) {
  // Makes a case-insensitive pattern fail when it reaches a "!".
  struct FailingCtype : std::ctype<char> {
    using std::ctype<char>::do_tolower;
    // A case-insensitive regex folds characters through this function while it searches, so the
    // exception comes up in the middle of the search.
    char do_tolower(char c) const override {
      if (c == '!') throw std::regex_error(std::regex_constants::error_complexity);
      return c;
    }
  };
  std::regex pattern;
  // The locale takes ownership of the facet, so nothing has to delete it. It must be set before
  // the pattern is assigned, because imbue discards the pattern a regex already has.
  pattern.imbue(std::locale(std::locale::classic(), new FailingCtype));
  pattern.assign("link", std::regex::icase);
  ChatUtils::SetLinkUrlRegex(pattern);
  EXPECT_EQ(MarkLinks("a link"), "a [link]");
  // After the error the whole text comes back as plain text, including the "link" that would
  // otherwise have matched.
  EXPECT_EQ(MarkLinks("a! link"), "a! link");
}

TEST_F(ChatText, ElementsBecomeEmojiTextAndLinkItems) {
  // The tip in front is left out, while the same text after the emoji stays. The custom element
  // produces no item.
  const VariantArray elements = {TextElement("tip"),
                                 Map(R"({"elem_type": 6, "face_elem_index": 4, "face_elem_buf": "[4]"})"),
                                 CustomElement("{}"), TextElement("tip")};
  std::string tip = "tip";
  // No face is known yet, so the emoji falls back to the text in its face_elem_buf.
  EXPECT_EQ(ChatUtils::ParseEmojiTextMixedMessage(elements, tip),
            Map(R"([{"item_type": 0, "item_content": "[4]"}, {"item_type": 0, "item_content": "tip"}])"));

  client.Answer(models::emoji::kGetFace, Map(R"({"path": "4.png", "index": 4, "face_type": "smile"})"));
  // The split text is searched for links again, which makes two items of the first one. The item
  // of the unknown type 9 is dropped, and the emoji item passes through with its extra member.
  client.Answer(models::emoji::kSplitText,
                Map(R"([{"item_content": "at www.a.com"}, {"item_type": 9}, {"item_type": 1, "more": 1}])"));
  EXPECT_EQ(ChatUtils::ParseEmojiTextMixedMessage(elements, tip),
            Map(R"([{"item_type": 1, "item_emoji_path": "4.png", "item_emoji_index": 4, "item_emoji_text": "smile"},
                    {"item_type": 0, "item_content": "at "}, {"item_type": 2, "item_content": "www.a.com"},
                    {"item_type": 1, "more": 1}])"));
  EXPECT_EQ(client.Calls(models::emoji::kGetFace).back(), 4);
  EXPECT_EQ(client.Calls(models::emoji::kSplitText).back(), "tip");
  EXPECT_EQ(client.InitialResults(models::emoji::kGetFace).back(), Map("{}"));
  EXPECT_EQ(client.InitialResults(models::emoji::kSplitText).back(), Map("[]"));
}

TEST_F(ChatText, OnlyASingleEmojiBecomesAFaceMessage) {
  Variant message = Map(R"({"chat_type": 0})");
  // An empty list, plain text, two emoji and a map are all returned unchanged. The flag starts as
  // true to prove that it is reset.
  for (const char* items : {"[]", R"([{"item_type": 0}])", R"([{"item_type": 1}, {"item_type": 1}])", R"({"a": 1})"}) {
    bool converted = true;
    EXPECT_EQ(ChatUtils::UpdateToFaceMesssageIfSingleEmojiItem(&message, Map(items), converted), Map(items));
    EXPECT_FALSE(converted);
    EXPECT_EQ(message["chat_type"], 0);
  }
  bool converted = false;
  // The single item is returned without the array around it, and the message changes to chat type
  // 1.
  EXPECT_EQ(ChatUtils::UpdateToFaceMesssageIfSingleEmojiItem(&message, Map(R"([{"item_type": 1}])"), converted),
            Map(R"({"item_type": 1})"));
  EXPECT_TRUE(converted);
  EXPECT_EQ(message["chat_type"], 1);
}

}  // namespace
}  // namespace velmo
