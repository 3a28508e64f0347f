/*
 * Loads a banner page by name: "sale" and "page1" give the path "activity/sale/sale_small/page1".
 */
#include "lobby/spare/ShippedBanner.h"

#include "engine/LayoutFile.h"
#include "lobby/ActivityContainer.h"

void createActivityItems(ActivityContainer& banners, const std::string& name, const std::string& file) {
    engine::Node* banner = engine::loadLayout("activity/" + name + "/" + name + "_small/" + file);
    if (banner) banners.addPage(banner, name);
}
