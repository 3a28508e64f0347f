/*
 * Checks how the card table writes amounts of money, using a bare window that builds nothing but
 * the table's layout.
 */
#include <gtest/gtest.h>

#include "bonus/CardTable.h"
#include "common/UIManger.h"
#include "common/UIWindow.h"

using namespace engine;

namespace {

struct TableWindow : Common::UIWindow {
    TableWindow() : UIWindow("Table") {}
    Widget* build() { return buildLayout(CardTable::layout(), windowName()); }
};

}  // namespace

TEST(CardTable, ShowsCentsOnlyWhereThereAreAny) {
    const Ptr<TableWindow> window = make<TableWindow>();
    CardTable table(window->build(), window->windowName());
    // The tiny negative amount stands for what rounding leaves after sums of doubles; it must show
    // neither a minus sign nor cents.
    const std::pair<double, const char*> amounts[] = {
        {1500, "1500"}, {12.5, "12.50"}, {0, "0"}, {-1e-12, "0"}, {0.25, "0.25"}, {123456789, "123456789"}};
    for (const auto& [money, text] : amounts) {
        table.showMoney(money);
        EXPECT_EQ(Common::widget<BitmapText>("TableWinText")->text(), text);
    }
    Common::UIManger::getInstance()->clear();
}
