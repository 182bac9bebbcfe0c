/*
 * Refuses requests to show the upgrade window while an interrupt is set. Such a request comes as
 * an event whose payload is also the reply, so the handler writes its refusal and the identifier
 * into it. Changes of the interrupt can also be announced to the upgrade module.
 */
#include "module_api/viewmodel/package_upgrade_interrupt_helper.h"

#include "base/threading.h"
#include "framework/models/event_bus.h"
#include "framework/models/package_upgrade.h"
#include "module_api/utils/foundation/model_call.h"

namespace velmo {

using namespace velmo_common::utils;

PackageUpgradeWindowInterruptHelper::PackageUpgradeWindowInterruptHelper(const std::string& identifier)
    : identifier_(identifier) {
  events_.Subscribe({
      {models::event_bus::kRequestShowUpgradeWindow,
       Handler(this, &PackageUpgradeWindowInterruptHelper::OnEventShowPackageUpgradeWindow)},
  });
}

PackageUpgradeWindowInterruptHelper::~PackageUpgradeWindowInterruptHelper() {
  // Dropped first, so that no request reaches the handler during destruction. The notice that
  // follows withdraws this identifier's interrupt.
  events_.Drop();
  SetInterrupt(/*interrupt=*/false, /*notify_upgrade_module=*/true);
}

void PackageUpgradeWindowInterruptHelper::SetInterrupt(bool interrupt, bool notify_upgrade_module) {
  interrupt_ = interrupt;
  if (!notify_upgrade_module) return;
  // The task takes a copy of this state and not the object, because the destructor posts one too.
  const Variant state = VariantMap{{"interrupt", interrupt}, {"identifier", identifier_}};
  base::threading::LooperThread::MainLooper()->PostTask(
      [state] { CallModel(models::package_upgrade::kInterruptChanged, state); }, BASE_HERE);
}

void PackageUpgradeWindowInterruptHelper::SetInterruptUserOpertion(bool interrupt) {
  interrupt_user_operation_ = interrupt;
}

void PackageUpgradeWindowInterruptHelper::OnEventShowPackageUpgradeWindow(const Variant* request) {
  Variant* reply = Writable(request);
  if (!interrupt_ || !reply) return;
  // A request made by the user is refused only if both flags are set.
  if (reply->GetBoolean("from_user_operation") && !interrupt_user_operation_) return;
  reply->Set("can_show", false);
  reply->Set("reason", identifier_);
}

}  // namespace velmo
