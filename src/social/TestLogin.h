// The login of the test network: the player chooses which of the invented friends to log in as.
#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "platform/services/SocialNetwork.h"
#include "popups/UIPopup.h"

class TestLogin : public UIPopup {
  public:
    void Ask(std::vector<Person> candidates, std::function<void(std::optional<Person>)> callback);
    void Choose(int tile);  // selects the person on this tile, counted from 1; LogIn then logs in as them
    void LogIn();

    void Fields(FieldList& f) override;
    void OnDestroy() override;  // calls the callback with nullopt if the player hasn't logged in

  private:
    std::vector<Person> loginChoices;
    std::function<void(std::optional<Person>)> onAnswer;
    size_t chosenIndex = 0;  // an index into `loginChoices`
};
