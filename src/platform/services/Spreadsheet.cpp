#include "platform/services/Spreadsheet.h"

#include <filesystem>
#include <map>
#include <utility>

#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/Digest.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

namespace {
std::filesystem::path FileOf(const std::string& table) {
    return TheDevice().DataFolder() / "tables" / (table + ".json");
}

// Parses a table from the web host and puts in this device's ID where the table means this device.
Json ParseForThisDevice(std::string text) {
    const std::string id = TheDevice().Id();
    for (const std::string& name : {std::string("THIS DEVICE"), Sha256(id)})
        for (size_t position; (position = text.find(name)) != std::string::npos;)
            text.replace(position, name.size(), id);
    return Json::Parse(text);
}

// A row is recognised by its first field, because edits may change the others.
std::string FirstField(const Json& row) {
    return row.Fields().empty() ? "" : row.Fields().front().second.Text();
}

class LocalTables : public Spreadsheet {
  public:
    void AddRow(const std::string& table, const Json& row, Removable& owner, EditCallback callback) override {
        Edit(table, owner, std::move(callback), [row](Json::List& rows) { rows.push_back(row); });
    }

    void FindRows(const std::string& table, const std::string& field, const std::string& value,
                  Removable& owner, FindCallback callback) override {
        Fetch(table, [=, weakOwner = Ref<Removable>(&owner)](Rows rows) {
            if (rows) std::erase_if(*rows, [&](const Json& row) { return row[field].Text() != value; });
            if (weakOwner) callback(rows);
        });
    }

    void UpdateRows(const std::string& table, const std::string& field, const std::string& value,
                    const Json& changes, Removable& owner, EditCallback callback) override {
        Edit(table, owner, std::move(callback), [=](Json::List& rows) {
            for (Json& row : rows)
                if (row[field].Text() == value)
                    for (auto& [name, newValue] : changes.Fields()) row.Set(name, newValue);
        });
    }

  private:
    // Combines the rows saved on this device with those that exist only on the web host. Asks the host every time, so
    // that operations fail if it can't be reached, as with a real service.
    static void Fetch(const std::string& table, std::function<void(Rows)> callback) {
        HttpRequest request =
            Http().Get(TheSettings().webAddress + "/tables/" + table + ".json", {.timeoutSeconds = 15});
        // Persistent() outlives the request, so an edit is saved even if its owner has been removed.
        request.Then(TheStage().Persistent(), [=](const HttpResponse& response) {
            Json hosted;  // stays null without a connection, if the host is overloaded or behind a Wi-Fi login page
            if (response.Ok()) hosted = ParseForThisDevice(response.body);
            else if (response.status == 404) hosted = Json::List();  // the host has no such table yet
            if (hosted.IsNull()) return callback({});
            const Json saved = Json::Parse(ReadFile(FileOf(table)).value_or(""));
            Json::List rows = saved.Items();
            std::map<std::string, int> savedCounts;  // by first field, which several rows may share
            for (const Json& row : rows) ++savedCounts[FirstField(row)];
            for (const Json& row : hosted.Items())
                if (savedCounts[FirstField(row)]-- <= 0) rows.push_back(row);
            callback(rows);
        });
    }

    static void Edit(const std::string& table, Removable& owner, EditCallback callback,
                     std::function<void(Json::List&)> edit) {
        Fetch(table, [=, weakOwner = Ref<Removable>(&owner)](Rows rows) {
            if (rows) edit(*rows);
            bool succeeded = rows && WriteFileAtomically(FileOf(table), Json(*rows).Serialize());
            if (weakOwner && callback) callback(succeeded);
        });
    }
};
}  // namespace

std::unique_ptr<Spreadsheet>& TheSpreadsheet() {
    static std::unique_ptr<Spreadsheet> service = std::make_unique<LocalTables>();
    return service;
}
