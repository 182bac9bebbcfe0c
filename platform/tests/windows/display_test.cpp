/*
 * Checks the simulated display functions against a fixed set of monitors, which the fixture gives
 * to the client's computer. One route asks for the active paths and then looks up the name of each
 * source and target by card and id. The other lists outputs and their monitors by device name.
 * Both must stay correct when ids repeat across cards and when two monitors share an output.
 */
#include "windows/display.h"

#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "testing/client.h"
#include "windows/error.h"

namespace windows {
namespace {

using Names = std::vector<std::u16string>;

// The cards differ only in the second half of the LUID, so comparing just the first half would
// confuse them.
constexpr LUID kCard = {7, 0}, kOtherCard = {7, 1};

// Simulates a laptop with its built-in screen off, two monitors on two graphics cards that use the same ids, and a
// projector that mirrors the first monitor.
struct Display : testing::Test {
  // Each entry has the card, the source id, the target id, the flags, the output, the monitor's
  // own name and its device description. The projector shares source 1 with the left monitor but
  // has target 12. The name of 100 letters is there to be cut.
  Display() {
    client.computer.monitors = {
        {kCard, 0, 10, 0, u"\\\\.\\DISPLAY1", u"Panel", u"Generic"},
        {kCard, 1, 11, DISPLAYCONFIG_PATH_ACTIVE, u"\\\\.\\DISPLAY2", u"Left", u"Generic"},
        {kOtherCard, 1, 11, DISPLAYCONFIG_PATH_ACTIVE, u"\\\\.\\DISPLAY3", std::u16string(100, u'R'), u"Generic"},
        {kCard, 1, 12, DISPLAYCONFIG_PATH_ACTIVE, u"\\\\.\\DISPLAY2", u"Projector", u"Wall"},
    };
  }

  template <class Request>
  int32_t QueryInfo(Request& request, uint32_t type, LUID adapter, uint32_t id) {
    // The header comes first in each request and states the size of the whole structure, which the
    // function checks before it fills in a name.
    request.header = {type, sizeof request, adapter, id};
    return DisplayConfigGetDeviceInfo(&request.header);
  }

  static Names Devices(const char16_t* device) {
    Names names;
    DISPLAY_DEVICEW found = {};
    // The caller has to state the structure's size before the first call.
    found.cb = sizeof found;
    for (uint32_t index = 0; EnumDisplayDevicesW(device, index, &found); ++index) {
      names.push_back(std::u16string(found.DeviceName) + u"|" + found.DeviceString);
    }
    return names;
  }

  platform_test::Client client;
};

TEST_F(Display, ReturnsTheNamesOfActiveMonitors) {
  uint32_t paths = 0, modes = 0;
  ASSERT_EQ(GetDisplayConfigBufferSizes(QDC_ONLY_ACTIVE_PATHS, &paths, &modes), 0);
  std::vector<DISPLAYCONFIG_PATH_INFO> path(paths);
  std::vector<DISPLAYCONFIG_MODE_INFO> mode(modes);
  // Three monitors are active, so this offers room for two. The call must refuse and not return a
  // shortened list.
  uint32_t few = paths - 1;
  EXPECT_EQ(QueryDisplayConfig(QDC_ONLY_ACTIVE_PATHS, &few, path.data(), &modes, mode.data()),
            static_cast<int32_t>(ERROR_INSUFFICIENT_BUFFER));
  ASSERT_EQ(QueryDisplayConfig(QDC_ONLY_ACTIVE_PATHS, &paths, path.data(), &modes, mode.data()), 0);

  Names names;
  for (const auto& [source, target, flags] : path) {
    DISPLAYCONFIG_SOURCE_DEVICE_NAME output = {};
    DISPLAYCONFIG_TARGET_DEVICE_NAME monitor = {};
    EXPECT_EQ(QueryInfo(output, DISPLAYCONFIG_DEVICE_INFO_GET_SOURCE_NAME, source.adapterId, source.id), 0);
    EXPECT_EQ(QueryInfo(monitor, DISPLAYCONFIG_DEVICE_INFO_GET_TARGET_NAME, target.adapterId, target.id), 0);
    names.push_back(std::u16string(output.viewGdiDeviceName) + u"|" + monitor.monitorFriendlyDeviceName);
  }
  // The panel is missing because it is off. The long name is cut to 63 letters, which leaves room
  // for the terminating zero in a field of 64.
  EXPECT_EQ(names, (Names{u"\\\\.\\DISPLAY2|Left", u"\\\\.\\DISPLAY3|" + std::u16string(63, u'R'),
                          u"\\\\.\\DISPLAY2|Projector"}));
}

TEST_F(Display, RefusesAnUnknownMonitorAndAWrongSize) {
  DISPLAYCONFIG_TARGET_DEVICE_NAME monitor = {};
  // Target 12 exists only on the first card, so the id alone must not be enough to find it.
  EXPECT_NE(QueryInfo(monitor, DISPLAYCONFIG_DEVICE_INFO_GET_TARGET_NAME, kOtherCard, 12), 0);
  EXPECT_EQ(GetLastError(), ERROR_INVALID_PARAMETER);
  // The card and id are right this time, but the size covers only the header. The name must stay
  // unwritten.
  monitor.header = {DISPLAYCONFIG_DEVICE_INFO_GET_TARGET_NAME, sizeof monitor.header, kCard, 12};
  EXPECT_NE(DisplayConfigGetDeviceInfo(&monitor.header), 0);
  EXPECT_EQ(monitor.monitorFriendlyDeviceName[0], 0);
}

TEST_F(Display, ListsOutputsOnceAndTheirMonitors) {
  // Without a device the outputs are listed, including the one that is off, and DISPLAY2 appears
  // once although two monitors use it. With a device its monitors are listed, numbered from 0.
  EXPECT_EQ(Devices(nullptr), (Names{u"\\\\.\\DISPLAY1|", u"\\\\.\\DISPLAY2|", u"\\\\.\\DISPLAY3|"}));
  EXPECT_EQ(Devices(u"\\\\.\\DISPLAY2"),
            (Names{u"\\\\.\\DISPLAY2\\Monitor0|Generic", u"\\\\.\\DISPLAY2\\Monitor1|Wall"}));
  EXPECT_EQ(Devices(u"\\\\.\\DISPLAY4"), Names());
}

}  // namespace
}  // namespace windows
