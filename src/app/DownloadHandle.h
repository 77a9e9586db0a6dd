// Downloads packs from the web host, one after the other. It outlives screens and scenes: a player who closes the
// popup finds the restaurant ready later. Posts "PackArrived" for each pack, or "PacksFailed" when it has to stop.
#pragma once
#include <deque>
#include <string>
#include <vector>

#include "platform/net/HttpClient.h"
#include "state/Singleton.h"

struct Pack;

class DownloadHandle : public Singleton<DownloadHandle> {
  public:
    // Queues the packs behind those already waiting. Skips packs that are up to date.
    void Fetch(const std::vector<std::string>& packs, const std::string& location);
    void Reload();         // tries again after a failure
    void CloseDownload();  // the player has closed the popup; the download goes on

    static bool IsFetching(std::string_view pack);  // downloading or waiting
    bool IsRunning() const { return work.IsRunning(); }
    // The text key to show to the player; "" if nothing has failed.
    const std::string& Failure() const { return failure; }
    float Progress() const;  // of all packs in the queue, from 0 to 1

    void OnEnable() override;

  private:
    Task Work();
    Task Download(const Pack& pack);
    void Begin();
    void Fail(const std::string& textKey, const std::string& detail);
    std::string Location() const;

    std::deque<std::string> waiting;  // the first one is downloading
    size_t arrived = 0;
    HttpRequest request;
    TaskHandle work;
    std::string requestLocation, failure;
};
