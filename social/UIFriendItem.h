#pragma once

#include <span>
#include <string>

#include "engine/Widgets.h"

// A round photo in a frame. An empty address, or "null", shows a guest's face.
struct Portrait {
    const std::string& url;
    int guestIcon;
    const char* frame;
};
engine::ImageView* addPortrait(engine::Node& board, const Portrait& portrait, engine::Vec2 place, float side);

// One person in a list: a board with a framed photo and lines of text.
class UIFriendItem : public engine::ImageView {
  public:
    struct Look {
        const char* board;
        const char* frame = nullptr;  // of the photo
    };
    static UIFriendItem* create(const Look& look);
    void setLook(const Look& look);

    void addPhoto(const std::string& url, float x, float side, int guestIcon = 0);
    // At the given part of the board's width and height; what is wider than its room is drawn smaller.
    // Returns its right edge.
    float addLine(const std::string& text, float fontSize, engine::Vec2 place, float room);

  private:
    Look look_;
    engine::ImageView* frame_ = nullptr;
};

// Puts the items below one another in a list, from the top, in so many columns.
void showInList(engine::ScrollView& list, std::span<UIFriendItem* const> items, int columns = 1);
