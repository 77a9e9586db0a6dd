// Downloads a place that isn't on this device yet, shown as a parcel that arrives. The screen asks first or starts at once,
// shows the progress and offers another try after a failure. If the player closes it, the download goes on in the background.
// Without the question, the screen appears only if the download takes a while.
#pragma once
#include "popups/UIPopup.h"

class DownloadHandle;
struct Restaurant;

class UIDownload : public UIPopup {
  public:
    struct Request {
        std::vector<std::string> packs;
        std::string title, picture;
        std::string location;                    // for the statistics
        std::function<void(bool isHere)> ended;  // the screen has closed; an older version counts as here
    };
    static void OpenForRestaurant(const Restaurant& restaurant, std::function<void(bool isHere)> ended = {});
    static void OpenForWorld(int world, std::string location, std::function<void(bool isHere)> ended = {});

    static void OpenForResort(const std::string& pack, const std::string& picture);

    void ShowPopup(std::function<void()> callBack) override;
    void Load();
    void TryAgain();

    void Fields(FieldList& f) override;
    void OnUpdate() override;
    void OnUncovered() override;

  protected:
    void OnClose() override;

  private:
    void Begin(Request details, bool asksFirst);
    using Begins = std::function<void(DownloadHandle&)>;
    void Start(const Begins& begin);
    void Show(std::string_view state);  // "asks", "loads" or "failed"
    Task ShowIfItTakesLong(std::function<void()> callBack);
    Task Unwrap();

    Request request;
    Begins retryWhenOnline;  // starts the download once there is one
    bool asks = false, loads = false, isHere = false, isSeen = false;
    float filled = 0;
};
