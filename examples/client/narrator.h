#pragma once

#include <iosfwd>
#include <map>
#include <string>
#include <vector>

#include "modules.h"
#include "testing/client.h"

// Tells what happens in the client, a line each: what the views show first, then the rest in its order.
class Narrator {
 public:
  Narrator(platform_test::Client& client, const Modules& modules, std::ostream& out);

  // From now on also what this view shows. `properties`: their names by number.
  void Watch(const platform_test::View& view, std::map<int, std::string> properties);

  void SayUser(const std::string& what);
  bool TellWhatIsNew();  // since the last time; false: nothing was

 private:
  void Say(const std::string& who, const std::string& what);
  void Tell(size_t call);
  void TellAlert(const platform_test::Alert& alert);
  void TellEvent(const platform_test::Event& event);

  struct Watched {
    const platform_test::View* view;
    std::map<int, std::string> properties;
    size_t told_writes = 0;
  };

  platform_test::Client& client_;
  const Modules& modules_;
  std::ostream& out_;
  size_t told_lines_ = 0;
  size_t told_calls_ = 0;
  size_t told_alerts_ = 0;
  size_t told_events_ = 0;
  std::vector<Watched> views_;
};
