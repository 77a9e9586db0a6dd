// Downloads packs from the web host, one after the other. Downloads continue when the player closes the download
// popup or changes scenes. Posts the notification "PackArrived" for each pack, "PacksFailed" after a failure.
#pragma once
#include <deque>
#include <string>
#include <vector>

#include "platform/net/HttpClient.h"
#include "state/Singleton.h"

struct Pack;

class DownloadHandle : public Singleton<DownloadHandle> {
  public:
    // Queues the packs that aren't up to date. `analyticsSource` says where the player asked for them.
    void Enqueue(const std::vector<std::string>& packs, const std::string& analyticsSource);
    void Reload();         // tries again after a failure
    void CloseDownload();  // only tells analytics that the player closed the popup; the download continues

    static bool IsDownloading(std::string_view pack);  // downloading or waiting
    bool IsRunning() const { return task.IsRunning(); }
    // Text key of the message for the player; "" if nothing has failed.
    const std::string& FailureTextKey() const { return failureTextKey; }
    float Progress() const;  // of all requested packs together, from 0 to 1

    void OnEnable() override;

  private:
    Task DownloadQueue();
    Task Download(const Pack& pack);
    void Start();
    void Fail(const std::string& textKey, const std::string& detail);
    std::string AnalyticsSource() const;  // Pack::analyticsSource of the current pack, or else requestSource

    std::deque<std::string> queue;  // the first pack is being downloaded
    size_t installedCount = 0;      // packs that have left the queue, for Progress()
    HttpRequest request;
    TaskHandle task;
    std::string requestSource;  // where the player last asked for a download; "Reload" after a retry
    std::string failureTextKey;
};
