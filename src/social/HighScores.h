// The high scores of the level that was just won: those of the player and their friends, and that of an invented
// "top chef", whose score is the level's goal. If the goal is a number of dishes or likes, each is worth ten points.
// Players who aren't logged in see only their own score and a button to log in.
#pragma once
#include <vector>

#include "platform/scene/Component.h"

struct DataScore {
    static constexpr int TopChefId = -1;  // the id of the entry for the level's goal
    int id = 0;                           // of the player on the game server
    int score = 0, rank = 0;
};

// Inserts the goal before the first score below it, and moves all lower scores down one rank. Keeps the first
// `maxRows` entries. If that would cut off the player, they take the last row.
std::vector<DataScore> WithTopChef(std::vector<DataScore> scores, int goalScore, int playerId, size_t maxRows);

class HighScores : public Component {
  public:
    void ShowAndSendScore();  // shows the player's score; if online, sends it and fetches those of friends
    void Refresh();           // called when the player may have logged in; if so, updates the list

    void Fields(FieldList& f) override;

  private:
    void ShowOwnScore();
    void SendScore();
    void FetchScores();
    void ShowScores(const std::vector<DataScore>& scores);
    void LogIn();

    bool wasLoggedIn = false;      // when the list was last updated
    int scoreSentForPlayerId = 0;  // 0 until the score is sent
};
