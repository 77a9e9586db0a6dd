/*
 * Serves table requests from the rows of the web host merged with those stored in the data folder.
 * Open fetches and merges them. Find filters the result, while Create and Update pass through
 * Change, which edits the merged rows and writes the whole list back. The request belongs to the
 * stage's persistent object, so it doesn't end with the caller's owner, who is checked just before
 * his answer.
 */
#include "platform/peers/Spreadsheet.h"

#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "platform/scene/Stage.h"

namespace {
std::filesystem::path FileOf(const std::string& table) {
    return TheDevice().DataFolder() / "tables" / (table + ".json");
}

Json ForThisDevice(std::string text) {
    constexpr std::string_view mark = "THIS DEVICE";
    // Each search starts at the front again, so an id must not contain the mark, or the loop would
    // not end.
    for (size_t at; (at = text.find(mark)) != std::string::npos;)
        text.replace(at, mark.size(), TheDevice().Id());
    return Json::Parse(text);
}

// The first field. Several rows may share it.
std::string Name(const Json& row) { return row.Fields().empty() ? "" : row.Fields().front().second.Text(); }

class KeptTables : public Spreadsheet {
  public:
    void Create(const std::string& table, const Json& row, Removable& owner, Written answer) override {
        Change(table, owner, std::move(answer), [row](Json::List& rows) { rows.push_back(row); });
    }

    void Find(const std::string& table, const std::string& field, const std::string& value, Removable& owner,
              Found answer) override {
        Open(table, [=, asks = Ref<Removable>(&owner)](Rows rows) {
            if (rows) std::erase_if(*rows, [&](const Json& row) { return row[field].Text() != value; });
            if (asks) answer(rows);
        });
    }

    void Update(const std::string& table, const std::string& field, const std::string& value,
                const Json& changes, Removable& owner, Written answer) override {
        Change(table, owner, std::move(answer), [=](Json::List& rows) {
            for (Json& row : rows)
                if (row[field].Text() == value)
                    for (auto& [name, to] : changes.Fields()) row.Set(name, to);
        });
    }

  private:
    // Asks the web host each time: as with a real service, there is no result without a connection. Rows that
    // are new on the host are added.
    static void Open(const std::string& table, std::function<void(Rows)> use) {
        HttpRequest request =
            Http().Get(TheSettings().webAddress + "/tables/" + table + ".json", {.timeout = 15});
        request.Then(TheStage().Persistent(), [=](const HttpAnswer& answer) {
            if (!answer.Arrived()) return use({});
            // An error status is still an answer: the host then adds no rows, and the stored ones
            // count alone.
            const Json hosted = answer.Ok() ? ForThisDevice(answer.body) : Json(Json::List());
            if (hosted.IsNull()) return use({});  // not JSON: a hotel's login page, for example
            const Json kept = Json::Parse(ReadFile(FileOf(table)).value_or(""));
            Json::List rows = kept.Items();
            std::map<std::string, int> known;  // number of stored rows by first field
            for (const Json& row : rows) ++known[Name(row)];
            // Each hosted row uses up one stored row of its name, and the surplus is added. With
            // A, A stored and A, A, A, B hosted, the third A and B are appended. A stored row that
            // Update has changed thus hides its hosted original, as long as its first field is the
            // same.
            for (const Json& row : hosted.Items())
                if (known[Name(row)]-- <= 0) rows.push_back(row);
            use(rows);
        });
    }

    static void Change(const std::string& table, Removable& owner, Written answer,
                       std::function<void(Json::List&)> change) {
        Open(table, [=, asks = Ref<Removable>(&owner)](Rows rows) {
            if (rows) change(*rows);
            // Without rows, nothing is written and the answer is false, so a lost connection can't
            // overwrite the stored table.
            bool done = rows && ReplaceFile(FileOf(table), Json(*rows).Write());
            if (asks && answer) answer(done);
        });
    }
};
}  // namespace

std::unique_ptr<Spreadsheet>& TheSpreadsheet() {
    static std::unique_ptr<Spreadsheet> service = std::make_unique<KeptTables>();
    return service;
}
