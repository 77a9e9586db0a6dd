// The login of the invented friends: who would you like to be?
#pragma once
#include <optional>

#include "platform/peers/Friends.h"
#include "popups/UIPopup.h"

class TestLogin : public UIPopup {
  public:
    void Ask(std::vector<Person> among, std::function<void(std::optional<Person>)> then);
    void Choose(int player);
    void LogIn();

    void Fields(FieldList& f) override;
    void OnDestroy() override;  // closed, or its scene ended: that is a no

  private:
    std::vector<Person> players;
    std::function<void(std::optional<Person>)> answer;
    size_t chosen = 0;
};
