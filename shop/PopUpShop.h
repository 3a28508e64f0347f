#pragma once

#include "common/UIWindow.h"
#include "net/ActivityRecords.h"
#include "shop/Offers.h"

// A small shop that comes up when the player can't pay his spin: a few offers, each with its own button.
class PopUpShop : public Common::UIWindow {
  public:
    bool initUI() override;

  protected:
    struct Offer {
        double coins;
        std::string price;
        Sale sale;
    };
    PopUpShop(std::string name, const char* layout, const char* sound)
        : UIWindow(std::move(name)), layout_(layout), sound_(sound) {}
    virtual std::vector<Offer> offers() const = 0;
    virtual void bought() = 0;
    virtual void failed() {}
    virtual void leave();
    void showOffers();

    engine::Node* panel_ = nullptr;

  private:
    const char* layout_;
    const char* sound_;  // as it appears
};

// The packages of the coin shop that the server recommends, and the way into the shop itself.
class PopUpShopOne : public PopUpShop {
  public:
    explicit PopUpShopOne(std::string name);
    bool initUI() override;

  private:
    std::vector<Offer> offers() const override;
    void bought() override;
    void leave() override;
};

// The special deal, for players who can't even pay the smallest stake.
class PopUpShopTwo : public PopUpShop {
  public:
    explicit PopUpShopTwo(std::string name);
    bool initUI() override;

  private:
    std::vector<Offer> offers() const override;
    void bought() override;
    void failed() override;
    ST_ActivityInfo deal_;
};

// Tells a player without coins, and without a special deal, where there are some.
class MoneyWarningDialog : public Common::UIWindow {
  public:
    explicit MoneyWarningDialog(std::string name) : UIWindow(std::move(name)) {}
    bool initUI() override;
};

// One more turn of the prize wheel, for money.
class PopUpShopThree : public Common::UIWindow {
  public:
    explicit PopUpShopThree(std::string name) : UIWindow(std::move(name)) {}
    bool initUI() override;
};

// The same, for watching an advert.
class PopUpShopFour : public Common::UIWindow {
  public:
    explicit PopUpShopFour(std::string name) : UIWindow(std::move(name)) {}
    bool initUI() override;
    bool initMsg() override;

  private:
    void giveTurn();
};
