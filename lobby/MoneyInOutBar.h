#pragma once

#include "common/UIWindow.h"
#include "net/ShopRecords.h"

// The player's latest coins won, given and spent, on a panel that drops from the top bar:
// ST_TradeInfo. A touch beside it closes it.
class MoneyInOutBar : public Common::UIWindow {
  public:
    explicit MoneyInOutBar(const std::string& name) : UIWindow(name) {}
    bool initUI() override;
    bool initMsg() override;  // message 118 opens it

  private:
    void open();
    void close();
    void updateInOutItems();

    engine::ImageView* panel_ = nullptr;
    engine::ScrollView* list_ = nullptr;
    ST_TradeFlow newest_;  // that it shows
};
