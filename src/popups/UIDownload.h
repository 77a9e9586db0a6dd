// Downloads the packs of a restaurant, a world or a part of the resort, shown as a parcel that arrives. The
// screen either asks first or starts at once; it shows the progress and offers another try after a failure. If
// the player closes it, the download continues in the background. If it doesn't ask, it appears only when the
// download takes a while.
#pragma once
#include "popups/UIPopup.h"

class DownloadHandle;
struct Restaurant;

class UIDownload : public UIPopup {
  public:
    struct Request {
        std::vector<std::string> packs;  // the player can enter as soon as the first one is installed
        std::string title, picture;      // the title is a text key
        std::string location;            // where the player asked for it, for the analytics
        // Called when the screen has closed. An older version of the first pack counts as installed.
        std::function<void(bool isInstalled)> onFinished;
    };
    static void OpenForRestaurant(const Restaurant& restaurant,
                                  std::function<void(bool isInstalled)> onFinished = {});
    static void OpenForWorld(int world, std::string location,
                             std::function<void(bool isInstalled)> onFinished = {});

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
    void Begin(Request newRequest, bool askFirst);
    using DownloadCall = std::function<void(DownloadHandle&)>;
    void Start(const DownloadCall& startDownload);
    void ShowState(std::string_view state);  // "asks", "loads" or "failed"
    Task ShowIfItTakesLong(std::function<void()> callBack);
    Task Unwrap();

    Request request;
    DownloadCall startWhenOnline;  // what the player asked for without an internet connection
    bool asksFirst = false, isLoading = false, isComplete = false, isVisible = false;
    float shownProgress = 0;
};
