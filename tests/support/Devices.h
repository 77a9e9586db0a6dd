// One player with several devices, each with its own data folder. They share the game server on this machine.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <memory>
#include <mutex>
#include <string>
#include <utility>

#include "platform/storage/KeyValueStore.h"
#include "social/TestServer.h"
#include "social/UserDataSyncBehavior.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "support/Playthrough.h"
#include "support/ScopedEnvVar.h"
#include "support/TempFolder.h"

class Devices : public testing::Test {
  protected:
    Devices() {
        static std::once_flag isRegistered;
        std::call_once(isRegistered, [] { TheStage().EachStep(Stage::Phase::BeforeUpdates, FlushEverySecond); });
    }
    ~Devices() override {
        server.SetPaused(false);
        server.dropsResponses = false;
        server.overrideResponse = nullptr;
        CloseGame();
        Storage().Open({});  // in memory again
        GameConstan = {};
    }
    // Closes the game on the current device and loads the stored values of another one. Opens no scene.
    void SwitchTo(const std::string& device) {
        CloseGame();
        create_directories(folder / device);
        dataFolder.reset();  // restores SKILLET_DATA first, so that the new object remembers the original value
        dataFolder = std::make_unique<ScopedEnvVar>("SKILLET_DATA", folder / device);
        Storage().Open(folder / device / "values");
        Storage().SetInt("FirstInteraction", 1);  // has accepted the privacy policy
        UserDataSyncTask = {};
    }
    // Loads the stored values of the current device again, as if the game had been killed: changes that aren't on
    // disk yet are lost. `device` must be the current one.
    void KillAndRestart(const std::string& device) {
        // Closing the game and its storage writes pending changes, so the old file is put back afterwards.
        auto values = folder / device / "values", backup = folder / device / "values.backup";
        if (exists(values)) copy_file(values, backup, std::filesystem::copy_options::overwrite_existing);
        CloseGame();
        Storage().Open({});  // closes the file
        if (exists(backup)) rename(backup, values);
        SwitchTo(device);
    }
    // Starts a sync, which first logs in to the game server if necessary, and lets the game run for this time.
    void Sync(std::chrono::duration<double> time = 6s) {
        UserDataSyncBehavior::Instance()->Begin();
        play.Advance(time);
    }

    static std::string LocalProgress() { return SerializeSorted(UserDataSyncTask.GetAllDataSync()); }
    std::string ServerProgress() {
        return SerializeSorted(
            Json::Parse(server.Players().SavedGameJson(Json(UserDataSyncTask.GetUserID()).Int())));
    }
    static std::string SerializeSorted(const Json& progress) {
        Json::Object fields = progress.Fields();
        std::ranges::sort(fields, {}, &std::pair<std::string, Json>::first);
        return Json(fields).Serialize();
    }

    TempFolder folder;
    Playthrough play{{}};  // opens no scene
    TestServer& server = *LocalServer();

  private:
    static void FlushEverySecond() {  // in place of WriteWhenDue(), which the main loop calls
        if (TheStage().stepCount % 60 == 0) Storage().Flush();
    }
    static void CloseGame() {
        TheStage().Close();
        for (Node* node : TheStage().Persistent().Children()) node->Remove();
        TheStage().Step();
        GameSetting = {};
    }
    std::unique_ptr<ScopedEnvVar> dataFolder;
};
