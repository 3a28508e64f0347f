#pragma once

#include "common/UIWindow.h"
#include "net/ShopRecords.h"

// The coin shop: the store's packages with their bonus and price, one of them chosen. Beside them hang the
// daily wheel with its countdown and the marks of promotions that run. Whoever opens it has fetched the
// catalogue before.
class CoinsShopDialog : public Common::UIWindow {
  public:
    explicit CoinsShopDialog(std::string name) : UIWindow(std::move(name)) {}

    bool initUI() override;
    bool initMsg() override;
    bool bindUICallback() override;

  private:
    void showGoods();
    void addRow(size_t item);
    void select(size_t item);
    void buySelected();
    void addWheel();
    void showWheel();
    void showFaster();

    ST_StoreInfo store_;
    engine::ScrollView* list_ = nullptr;
    std::vector<engine::Button*> rows_;
    engine::Ptr<engine::Node> light_;  // on the chosen row
    size_t selected_ = 0;
    engine::Node* wheel_ = nullptr;
};
