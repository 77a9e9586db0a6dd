// The popup that downloads the packs of a restaurant, a world or a part of the resort. It shows a parcel that
// opens at the end. For a restaurant, the popup asks the player first, unless the download is already running.
// For a world, the download starts at once, and the popup only appears if that takes longer than a second or fails.
// For the resort, the download also starts at once, but the popup appears even if it is quick. After a failure, the
// player can try again. If they close the popup, the download continues in the background.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "popups/UIPopup.h"

class DownloadHandle;
struct Restaurant;

class UIDownload : public UIPopup {
  public:
    struct Request {
        std::vector<std::string> packs;  // the player can enter as soon as the first one is installed
        std::string titleTextKey, picture;
        // For analytics: where the player asked for the download. Not used for packs with a Pack::analyticsSource.
        std::string analyticsSource;
        // Called when the popup has closed. An older version of the first pack counts as installed.
        std::function<void(bool isInstalled)> onFinished;
    };
    static void OpenForRestaurant(const Restaurant& restaurant,
                                  std::function<void(bool isInstalled)> onFinished = {});
    static void OpenForWorld(int world, std::string analyticsSource,
                             std::function<void(bool isInstalled)> onFinished = {});
    static void OpenForResort(const std::string& pack, const std::string& picture);

    void ShowPopup(std::function<void()> callBack) override;
    void Load();      // starts the download
    void TryAgain();  // after a failure

    void Fields(FieldList& f) override;
    void OnUpdate() override;
    void OnUncovered() override;

  protected:
    void OnClose() override;

  private:
    enum class Start { AtOnce, WhenPlayerAgrees };
    void SetUp(Request newRequest, Start start);  // `start` says when the download begins
    using DownloadCall = std::function<void(DownloadHandle&)>;
    void StartIfOnline(const DownloadCall& startDownload);
    void ShowState(std::string_view state);  // "asks", "loads" or "failed"
    Task ShowUnlessQuick(std::function<void()> callBack);
    Task OpenParcel();  // the animation after the download; closes the popup

    Request request;
    DownloadCall startWhenOnline;  // called when the popup "No connection" closes, if the player is online by then
    bool asksFirst = false, isLoading = false, isComplete = false, isVisible = false;
    float shownProgress = 0;
};
