/*
 * Reads and writes the whole caption URL in the shared URL store, so a URL set here is what later
 * reads return.
 */
#include "module_api/utils/web/caption_url.h"

#include "utils/web/web_url_store.h"

namespace velmo_common::utils::caption {

std::string GetWholeCaptionUrl() { return web::GetUrl(web::WebUrl::kWholeCaption); }
void SetWholeCaptionUrl(const std::string& url) { web::SetUrl(web::WebUrl::kWholeCaption, url); }

}  // namespace velmo_common::utils::caption
