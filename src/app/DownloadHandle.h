// Brings packs from the web host, one after the other, for whoever asks. It outlives screens and scenes: a player who closes
// the popup finds the restaurant ready later. Each pack that has come is told as "PackArrived"; "PacksFailed" ends it early.
#pragma once
#include <deque>
#include <string>
#include <vector>

#include "platform/net/HttpClient.h"
#include "state/Singleton.h"

struct Pack;

class DownloadHandle : public Singleton<DownloadHandle> {
  public:
    // What is here already costs nothing. While others are on their way these come after them.
    void Fetch(const std::vector<std::string>& packs, const std::string& location);
    void Reload();         // once more what has failed
    void CloseDownload();  // the player looks no longer; it goes on

    static bool IsBringing(std::string_view pack);  // it is on its way, or comes after others
    bool IsRunning() const { return work.IsRunning(); }
    // What to tell the player, a term; "" while all is well.
    const std::string& Failure() const { return failure; }
    float Progress() const;  // of all that was asked for together

    void OnEnable() override;

  private:
    Task Work();
    Task Bring(const Pack& pack);
    void Begin();
    void Fail(const std::string& tells, const std::string& detail);
    std::string Location() const;

    std::deque<std::string> waiting;  // the first is on its way
    size_t arrived = 0;
    HttpRequest request;
    TaskHandle work;
    std::string place, failure;
};
