#pragma once

#include "common/SystemFeature.h"

namespace Common {

// What the app's activity offers beyond what the game asks of it.
class ActivityFeatures {
  public:
    static void GameExit() { callActivity("openQuitAlert", "()V"); }  // it asks whether to quit
    static void SubmitScore(int score) { callActivity("submitscore", "(I)V", {score}); }
    static void OpenRank() { callActivity("openRank", "()V"); }
    static void moreGame() { callActivity("moreGame", "()V"); }
    static void shareGame() { callActivity("shareGame", "()V"); }

    // For the statistics.
    static void LevelStart(int level, int value) { callActivity("startLevel", "(II)V", {level, value}); }
    static void LevelOver(int level, bool isWon, int value) {
        callActivity(isWon ? "finishLevel" : "failLevel", "(II)V", {level, value});
    }
    static void LevelStar(int level, int stars, int value) {
        callActivity("levelStar", "(III)V", {level, stars, value});
    }
    static void appUpdate(bool isDone, int version) {  // of the data files
        callActivity("appUpdate", "(II)V", {int{isDone}, version});
    }
};

}  // namespace Common
