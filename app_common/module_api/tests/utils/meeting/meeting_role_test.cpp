#include "module_api/utils/meeting/meeting_role.h"

#include <gtest/gtest.h>

#include "framework/models/account.h"
#include "framework/models/authorization.h"
#include "framework/models/in_meeting.h"
#include "testing/client.h"

namespace velmo_common::utils {
namespace {

using models::authorization::kQueryAuthData;

TEST(MeetingRole, HostIsKnownByUniqueIdElseByAccount) {
  const struct {
    const char *host_unique_id, *host_uid, *host_appid, *unique_id, *app_uid, *app_id;
    bool is_host;
  } cases[] = {
      {"h", "u", "a", "h", "other", "other", true},
      {"h", "u", "a", "other", "u", "a", false},
      {"", "u", "a", "h", "u", "a", true},
      {"h", "u", "a", "", "u", "a", true},
      {"", "u", "a", "", "u", "other", false},
      {"", "", "a", "", "", "a", false},
      {"", "", "", "", "", "", false},
  };
  platform_test::Client client;
  for (const auto& it : cases) {
    SCOPED_TRACE(&it - cases);
    const Variant item =
        VariantMap{{"host_unique_id", it.host_unique_id}, {"host_uid", it.host_uid}, {"host_appid", it.host_appid}};
    const Variant user = VariantMap{{"unique_id", it.unique_id}, {"app_uid", it.app_uid}, {"app_id", it.app_id}};
    EXPECT_EQ(IsMeetingHost(&item, &user), it.is_host);
    EXPECT_EQ(IsMeetingHost(&item, it.app_uid, it.app_id, it.unique_id), it.is_host);
  }
}

TEST(MeetingRole, CreatorIsKnownByAccount) {
  platform_test::Client client;
  const Variant item = VariantMap{{"creator_uid", "u"}, {"creator_appid", "a"}};
  const Variant user = VariantMap{{"app_uid", "u"}, {"app_id", "a"}};
  const Variant nobody = VariantMap{{"creator_uid", "u"}, {"app_uid", "u"}};
  EXPECT_TRUE(IsMeetingCreator(&item, &user));
  EXPECT_FALSE(IsMeetingCreator(&item, &nobody));
  EXPECT_FALSE(IsMeetingCreator(&nobody, &nobody));

  EXPECT_FALSE(IsMeetingCreator(&item));
  client.Answer(kQueryAuthData, user);
  EXPECT_TRUE(IsMeetingCreator(&item));
  EXPECT_FALSE(IsMeetingCreator(&nobody));
  EXPECT_FALSE(IsMeetingCreator());
  client.Answer(models::in_meeting::kGetCurrentMeeting, VariantMap{{"meeting_item", item}});
  EXPECT_TRUE(IsMeetingCreator());
}

TEST(MeetingRole, AppointedHostsAreListed) {
  const VariantArray hosts{VariantMap{{"app_uid", "u"}, {"app_id", "a"}},
                           VariantMap{{"app_uid", "v"}, {"app_id", "b"}}};
  const Variant item = VariantMap{{"appointed_host_list", hosts}}, other = VariantMap();
  EXPECT_TRUE(IsMeetingAppointedHost(&item, "v", "b"));
  EXPECT_FALSE(IsMeetingAppointedHost(&item, "u", "b"));
  EXPECT_FALSE(IsMeetingAppointedHost(&other, "", ""));
  EXPECT_FALSE(IsMeetingAppointedHost(nullptr, "u", "a"));
}

TEST(LocalAccount, KeepsTheCallersTextsWhenNobodyIsSignedIn) {
  platform_test::Client client;
  std::string app_id = "old a", app_uid = "old u";
  EXPECT_TRUE(GetPersonalAppIdAndAppUid(app_id, app_uid));
  EXPECT_EQ(app_id + app_uid, "old aold u");
  client.Answer(kQueryAuthData, VariantMap{{"app_uid", "u"}});
  EXPECT_FALSE(GetPersonalAppIdAndAppUid(app_id, app_uid));
  EXPECT_EQ(app_id + app_uid, "u");
  EXPECT_TRUE(IsSelf("u", ""));
  EXPECT_FALSE(IsSelf("u", "a"));
}

TEST(LocalAccount, BelongsToAnOrganization) {
  platform_test::Client client;
  const VariantMap self{{"auth_state", 2}, {"auth_type", 1}, {"app_id", "a"}, {"app_uid", "u"}};
  const auto is_corp_user = [&](const char* field, Variant value) {
    Variant changed = self;
    changed.Set(field, std::move(value));
    client.Answer(kQueryAuthData, changed);
    return IsCorpUser();
  };
  EXPECT_FALSE(IsCorpUser());
  EXPECT_TRUE(is_corp_user("auth_state", 2));
  EXPECT_FALSE(is_corp_user("auth_state", 1));
  EXPECT_FALSE(is_corp_user("auth_type", 2));
  EXPECT_FALSE(is_corp_user("app_uid", ""));
  client.Answer(models::account::kIsPersonalAccount, true);
  EXPECT_FALSE(is_corp_user("auth_state", 2));
}

TEST(LocalAccount, DecidesByItsType) {
  platform_test::Client client;
  client.SetSwitch("default", "force_watermark_visible", true);
  EXPECT_FALSE(IsMeetingEnterpriseMember() || IsPersonalFreeNeedPay() || IsWaterMarkVisible());  // not known

  const auto set_type = [&](int type) {
    client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", type}});
  };
  set_type(3);
  EXPECT_TRUE(IsWaterMarkVisible());
  client.SetSwitch("default", "force_watermark_visible", false);
  std::string members, watermarked;
  for (int type = 0; type < 20; ++type) {
    set_type(type);
    if (IsMeetingEnterpriseMember()) members += std::to_string(type) + " ";
    if (IsWaterMarkVisible()) watermarked += std::to_string(type) + " ";
  }
  EXPECT_EQ(members, "2 11 15 16 18 ");
  EXPECT_EQ(watermarked, "1 2 15 18 ");
}

TEST(LocalAccount, MustPayOnceItsPlanIsOver) {
  platform_test::Client client;
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 1}});
  EXPECT_FALSE(IsPersonalFreeNeedPay());
  const std::tuple<VariantMap, bool> kPlans[] = {
      {{{"pay_type", 0}, {"pay_status", 1}}, true},
      {{{"pay_type", 17}, {"pay_status", 2}}, true},
      {{{"pay_type", 17}, {"pay_status", 1}}, false},
      {{{"pay_type", 2}, {"pay_status", 2}}, false},
      {{{"pay_type", 0}}, false},
  };
  for (const auto& [plan, must_pay] : kPlans) {
    client.Answer(models::account::kGetPayPlan, plan);
    EXPECT_EQ(IsPersonalFreeNeedPay(), must_pay) << Variant(plan).ToString();
  }
  client.Answer(models::account::kGetAccountType, VariantMap{{"account_type", 0}});
  EXPECT_TRUE(IsPersonalFreeNeedPay());
}

}  // namespace
}  // namespace velmo_common::utils
