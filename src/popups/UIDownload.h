// A place that is not on this device yet arrives in a parcel. The screen asks first or loads at once, shows how far it is, and
// offers to try again when the delivery got lost. Whoever closes it finds the place ready later. Without a question it is
// only seen if the delivery takes a while.
#pragma once
#include "popups/UIPopup.h"

class DownloadHandle;
struct Restaurant;

class UIDownload : public UIPopup {
  public:
    struct Wish {
        std::vector<std::string> packs;
        std::string title, picture;
        std::string location;                    // for the statistics
        std::function<void(bool isHere)> ended;  // the screen has gone; an older one counts as here
    };
    static void OfRestaurant(const Restaurant& its, std::function<void(bool isHere)> ended = {});
    static void OfWorld(int world, std::string location, std::function<void(bool isHere)> ended = {});

    static void OfResort(const std::string& pack, const std::string& picture);

    void ShowPopup(std::function<void()> callBack) override;
    void Load();
    void TryAgain();

    void Fields(FieldList& f) override;
    void OnUpdate() override;
    void OnUncovered() override;

  protected:
    void OnClose() override;

  private:
    void Begin(Wish what, bool asksFirst);
    using Begins = std::function<void(DownloadHandle&)>;
    void Start(const Begins& begin);
    void Show(std::string_view state);  // "asks", "loads" or "failed"
    Task ShowIfItTakesLong(std::function<void()> callBack);
    Task Unwrap();

    Wish wish;
    Begins lacksConnection;  // goes on when there is one
    bool asks = false, loads = false, isHere = false, isSeen = false;
    float filled = 0;
};
