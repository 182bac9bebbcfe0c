/*
 * Keeps the attached views in step with the pages in the client's window stack. Update does the
 * work: it detaches the views of closed pages and then creates a view for an open page that has
 * none. Both decisions rest on views_, which pairs each view with the name of its page. Several
 * views can share a page, as the panels and the notes tab do with the in-meeting page, and they
 * are detached together.
 */
#include "screen.h"

#include <algorithm>
#include <utility>

#include "framework/models/extension_view.h"
#include "framework/resource_provider.h"
#include "module_api/framework/compiled_resource.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/pages.h"
#include "resources.h"
#include "velmosdk/environment.h"
#include "view_models/audio_alert_page.h"
#include "view_models/chat_panel.h"
#include "view_models/home_page.h"
#include "view_models/in_meeting_page.h"
#include "view_models/member_list.h"
#include "view_models/side_bar.h"
#include "view_models/time_bar.h"
#include "view_models/video_grid.h"
#include "views.h"

namespace pages = velmo_common::utils::pages;
using base::variant::Variant;
using base::variant::VariantMap;

namespace {

void LoadTexts(platform_test::Client& client) {
  namespace settings = velmosdk::utils::settings;
  constexpr char kLanguage[] = "en-us";
  client.Answer(settings::default_settings, settings::DefaultSettings{kLanguage});
  framework::CompiledResource::Init({kLanguage, "", kResourceMd5}, kResourceFolder);
  framework::Resource::InitInstance();
  framework::SetAppResourceProvider(framework::Resource::GetInstance());
}

}  // namespace

Screen::Screen(platform_test::Client& client, Transcript& transcript) : client_(client), transcript_(transcript) {
  LoadTexts(client);
  NotesExtension::Register();
  // The view is created and its event fired inside the call, before the caller gets true back.
  client.Answer(models::extension_view::kCreateView, [this](const Variant* item, Variant*) {
    CreateExtensionView(*item);
    return true;
  });
  Show(pages::kHome, std::make_shared<HomePage>(), RenderHomePage);
}

Screen::~Screen() { platform_test::CloseViews(); }

void Screen::Update() {
  // Flushed before anything is detached and again at the end, so that the changes the closing
  // views made come ahead of what the new views show.
  transcript_.Flush();
  DetachClosedPages();
  if (NeedsView(pages::kInMeeting)) {
    // Takes the latest push to be the one that opened the in-meeting page, so Update has to run
    // before another page is pushed on top.
    const Variant view_params = VariantMap{{"view_params", client_.Last("Navigator::Push")["parameters"]}};
    Show(pages::kInMeeting, std::make_shared<InMeetingPage>(), RenderInMeetingPage, view_params);
  }
  if (NeedsView(AudioAlertPage::kUrl)) Show(AudioAlertPage::kUrl, std::make_shared<AudioAlertPage>(), RenderAudioAlert);
  transcript_.Flush();
}

bool Screen::IsOpen(const std::string& page) const {
  const auto open = client_.Pages(framework::PageStack::kWindow);
  // The home page counts as open whatever the stack holds, so DetachClosedPages leaves its view
  // attached.
  return page == pages::kHome || std::find(open.begin(), open.end(), page) != open.end();
}

// There is no check for panels that are already there, so a second call would add a second set.
void Screen::ShowMeetingPanels() {
  Show(pages::kInMeeting, std::make_shared<MemberList>(), RenderMemberList);
  Show(pages::kInMeeting, std::make_shared<TimeBar>(), RenderTimeBar);
  Show(pages::kInMeeting, std::make_shared<ChatPanel>(), RenderChatPanel);
  Show(pages::kInMeeting, std::make_shared<SideBar>(), RenderSideBar);
  Show(pages::kInMeeting, std::make_shared<VideoGrid>(), RenderVideoGrid);
}

void Screen::Show(const std::string& page, std::shared_ptr<framework::ViewModel> model, Transcript::Renderer renderer,
                  const Variant& view_params) {
  platform_test::View& view = client_.Show(std::move(model), view_params);
  // The view is listed only after client_.Show has returned; while the model is being attached,
  // Act and NeedsView do not find it yet.
  views_.push_back({page, &view});
  transcript_.Watch(view, renderer);
}

bool Screen::NeedsView(const std::string& page) const {
  return IsOpen(page) && std::none_of(views_.begin(), views_.end(), [&](const auto& it) { return it.page == page; });
}

void Screen::DetachClosedPages() {
  // Moves the list out and puts the open pages back in their old order. As the loop walks the old
  // list, a view added during Detach lands in views_ without disturbing it.
  for (const PageView& shown : std::exchange(views_, {})) {
    if (IsOpen(shown.page)) {
      views_.push_back(shown);
    } else {
      shown.view->Detach();
    }
  }
}

// The notes are the example's only extension. A real client selects the view model by the item's "vm_type".
void Screen::CreateExtensionView(Variant item) {
  const auto tab = std::make_shared<NotesTab>();
  Show(pages::kInMeeting, tab, RenderSideBarTab, item);
  // The event returns the requested item with the tab's context added, so the receiver gets the
  // item's own fields back as well.
  item.Set("view", tab->view_context());
  client_.Fire(models::extension_view::kViewCreated, item);
}
