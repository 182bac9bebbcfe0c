/*
 * Hands requests to open something or to end the process to OUTSIDE. The local default for Open()
 * is to report success to the callback.
 */
#include "util/system.h"

#include <cstdlib>

#include "testing/outside.h"

namespace util::system {
namespace {

void Opened(const std::function<void(bool)>& done) {
  // The callback is optional, and calling an empty std::function would throw.
  if (done) done(true);
}

// Exits the process, unless a test client exists.
void ExitUnlessTesting(unsigned exit_code) {
  // The recorder does nothing. Only the result of Record() matters here.
  const bool has_test_client = platform_test::Record([](platform_test::Stage&) {});
  // _Exit() ends the process without running destructors of static objects or atexit handlers.
  if (!has_test_client) std::_Exit(static_cast<int>(exit_code));
}

}  // namespace

void Open(const std::string& address, std::function<void(bool opened)> done) {
  OUTSIDE(system::Open, Opened(done), address, done);
}

void OpenDirectory(const std::string& folder, const std::string& file) {
  OUTSIDE(system::OpenDirectory, void(), folder, file);
}

void Terminate(unsigned exit_code) { OUTSIDE(system::Terminate, ExitUnlessTesting(exit_code), exit_code); }

}  // namespace util::system
