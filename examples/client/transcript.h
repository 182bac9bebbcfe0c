#pragma once

#include <cstddef>
#include <iosfwd>
#include <set>
#include <string>
#include <vector>

#include "testing/client.h"

struct Line {
  std::string label, text;
};

// Omits an empty `content` and empty buttons.
Line RenderAlert(const std::string& title, const std::string& content, const std::vector<std::string>& buttons);

// Prints what the views show and what the client does: pages, alerts, analytics events, and the model calls that change
// something. Queries are left out.
class Transcript {
 public:
  using Renderer = Line (*)(int property, const framework::Variant& value);

  Transcript(const platform_test::Client& client, std::ostream& out);

  // Includes the properties of `view` in the transcript. A line that repeats the view's previous one is left out.
  void Watch(const platform_test::View& view, Renderer renderer);

  void PrintStep(const std::string& text);

  // Prints everything since the last call, first the views and then the rest.
  void Flush();

 private:
  struct WatchedView {
    const platform_test::View* view;
    Renderer renderer;
    size_t next_write = 0;
    std::string last_text = "";
  };

  Line RenderCall(const platform_test::Call& call);
  Line RenderOpen(const std::string& page);
  Line RenderClose(const std::string& page);
  void Print(const Line& line);

  const platform_test::Client& client_;
  std::ostream& out_;
  std::vector<WatchedView> views_;
  std::set<std::string> open_pages_;
  size_t next_call_ = 0;
  size_t next_alert_ = 0;
  size_t next_event_ = 0;
};
