// One player with several devices, each with its own data folder and store. They share the game server on this machine.
#pragma once
#include "platform/storage/KeyValueStore.h"
#include "social/TestServer.h"
#include "social/UserDataSyncBehavior.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/UserDataUtils.h"
#include "support/Environment.h"
#include "support/Playthrough.h"
#include "support/TempFolder.h"

class Devices : public testing::Test {
  protected:
    Devices() {
        [[maybe_unused]] static const bool isRegistered =
            (TheStage().EachStep(Stage::Phase::Input, FlushEverySecond), true);
    }
    ~Devices() override {
        server.dropsResponses = false;
        server.overrideResponse = nullptr;
        End();
        Storage().Open({});
        GameConstan = {};
    }
    // Closes the game on the current device and continues on the named one, before its first scene opens.
    void Take(const std::string& name) {
        End();
        create_directories(folder / name);
        dataFolder.reset();
        dataFolder = std::make_unique<ScopedEnvVar>("SKILLET_DATA", folder / name);
        Storage().Open(folder / name / "values");
        UserDataSyncTask = {};
    }
    // Kills the game on this device. Everything that has not reached the disk is lost.
    void Kill(const std::string& name) {
        auto values = folder / name / "values", backup = folder / name / "as-it-was";
        if (exists(values)) copy_file(values, backup, std::filesystem::copy_options::overwrite_existing);
        End();
        Storage().Open({});
        if (exists(backup)) rename(backup, values);
        Take(name);
    }
    void Sync(std::chrono::duration<double> time = 6s) {
        UserDataSyncBehavior::Instance()->Begin();
        play.Advance(time);
    }

    static std::string Here() { return Sorted(UserDataSyncTask.GetAllDataSync()); }
    std::string OnServer() {
        return Sorted(Json::Parse(server.Players().Save(Json(UserDataSyncTask.GetUserID()).Int())));
    }
    static std::string Sorted(const Json& progress) {
        Json::Object keys = progress.Fields();
        std::ranges::sort(keys, {}, &std::pair<std::string, Json>::first);
        return Json(keys).Write();
    }

    TempFolder folder;
    Playthrough play{{}};
    TestServer& server = *LocalServer();

  private:
    static void FlushEverySecond() {  // as the main loop does
        if (TheStage().steps % 60 == 0) Storage().Flush();
    }
    static void End() {
        TheStage().Close();
        for (Node* node : TheStage().Persistent().Children()) node->Remove();
        TheStage().Step();
        GameSetting = {};
    }
    std::unique_ptr<ScopedEnvVar> dataFolder;
};
