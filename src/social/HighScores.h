// The best chefs of the level that was just won: the player, his friends, and the level's goal as one more chef. Without a
// login the player stands there alone beside the way to his friends.
#pragma once
#include "platform/scene/Component.h"

struct DataScore {
    static constexpr int TopChef = -1;  // the goal
    int id = 0;                         // on the game server
    int score = 0, rank = 0;
};

// The goal stands before the first who stayed below it, and everybody from there on is one place further down. Of more than
// `rows` the first ones are shown; the player (`own`) takes the last row if he is not among them.
std::vector<DataScore> WithTopChef(std::vector<DataScore> best, int goal, int own, size_t rows);

class HighScores : public Component {
  public:
    void Begin();    // sends the player's score, then asks for those of his friends
    void Refresh();  // the same for an account he has logged in to since

    void Fields(FieldList& f) override;

  private:
    void Show();
    void Send();
    void Ask();
    void List(const std::vector<DataScore>& best);
    void LogIn();

    bool isLoggedIn = false;
    int sentAs = 0;  // the account that has the score
};
