// The best chefs of the level that was just won: the player, their friends, and the level's goal as one more chef. Without a
// login it shows only the player's score and a button to log in.
#pragma once
#include "platform/scene/Component.h"

struct DataScore {
    static constexpr int TopChef = -1;  // the level's goal
    int id = 0;                         // on the game server
    int score = 0, rank = 0;
};

// Inserts the goal before the first score below it and moves the others down one rank. Keeps the first `rows` entries; the
// player (`playerId`) takes the last row if they would be cut off.
std::vector<DataScore> WithTopChef(std::vector<DataScore> scores, int goalScore, int playerId, size_t rows);

class HighScores : public Component {
  public:
    void Begin();    // sends the player's score, then fetches those of friends
    void Refresh();  // does the same for an account that the player has logged in to since

    void Fields(FieldList& f) override;

  private:
    void Show();
    void Send();
    void FetchScores();
    void ShowScores(const std::vector<DataScore>& scores);
    void LogIn();

    bool isLoggedIn = false;
    int sentAs = 0;  // the account that the score was sent for
};
