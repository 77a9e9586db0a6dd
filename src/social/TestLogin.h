// The login for the invented friends: the player picks which one to be.
#pragma once
#include <optional>

#include "platform/services/Friends.h"
#include "popups/UIPopup.h"

class TestLogin : public UIPopup {
  public:
    void Ask(std::vector<Person> candidates, std::function<void(std::optional<Person>)> then);
    void Choose(int player);
    void LogIn();

    void Fields(FieldList& f) override;
    void OnDestroy() override;  // counts as a no if the popup was closed or its scene has ended

  private:
    std::vector<Person> players;
    std::function<void(std::optional<Person>)> onChosen;
    size_t chosen = 0;
};
