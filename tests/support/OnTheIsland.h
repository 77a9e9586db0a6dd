// The island of the resort. A piece is something that the player rebuilds, such as the hotel.
#pragma once
#include <gtest/gtest.h>

#include <chrono>
#include <string>

#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Input.h"
#include "popups/UIPopup.h"
#include "resort/ManageResort.h"
#include "resort/ManageResortItem.h"
#include "resort/TutorialDecorate.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"

class OnTheIsland : public testing::Test {
  protected:
    OnTheIsland() {
        GameSetting.IDWorldMap = 1;
        Storage().SetString("Decorate", "Ok");  // the player has seen the story of the resort
    }

    // Opens the resort with the first pieces rebuilt, all in their first style.
    void OpenWithPieces(int rebuiltPieces) {
        for (int piece = 1; piece <= rebuiltPieces; ++piece) {
            Storage().SetInt("UnlockResortItem" + std::to_string(piece), 1);            // shows style 1
            Storage().SetString("BuyResortItem" + std::to_string(piece) + "_1", "OK");  // the player owns style 1
        }
        TheStage().Open("Resort");
        play.Advance(0.1s);
        TutorialDecorate::Instance()->CancelAllCalls();  // so that no tutorial step blocks taps
        play.Advance(1.4s);
        if (rebuiltPieces == 0) return;  // the list of jobs opens by itself only after the first job
        EXPECT_TRUE(WaitForPopup("missions")) << "the list of jobs should open by itself";
        play.Advance(1s);
        play.Tap("button-close");
        play.Advance(1s);
    }
    // Waits until this popup is on top. The node "cover" blocks all taps while it is active.
    bool WaitForPopup(const std::string& popup, std::chrono::duration<double> timeout = 10s) {
        return play.AdvanceUntil([&] { return TopPopupName() == popup && !play.IsShown("cover"); }, timeout);
    }
    static Vec2 PiecePosition(int piece) {
        Node& firstPart = ManageResort::Instance()->Item(piece)->node().Child(0);
        return firstPart.ToCanvas() * firstPart.Bounds().Centre();
    }
    void LongPressPiece(int piece) {
        TheInput().Down(PiecePosition(piece));
        play.Advance(0.6s);
        TheInput().Up(PiecePosition(piece));
        play.Advance(1s);
    }

    Playthrough play{{}};
};
