// Interface to tables that the developers keep online, such as gift codes and newsletter subscribers. A row
// is an object of strings and numbers. The default implementation stores each table in the data folder, as
// tables/NAME.json, and adds the rows of the same table on the web host. In these, "THIS DEVICE" stands for
// the ID of the device that reads them. Added and changed rows are stored only on this device.
//
//     TheSpreadsheet()->FindRows("GiftCode", "code", typedCode, *this, [this](auto& rows) { ... });
//
// If the owner is removed before an operation is done, the operation still completes, but without the callback.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/base/Json.h"
#include "platform/base/Ref.h"

class Spreadsheet {
  public:
    using Rows = std::optional<Json::List>;  // nullopt if the table could not be fetched
    using FindCallback = std::function<void(const Rows& rows)>;
    using EditCallback = std::function<void(bool done)>;  // `done` is also true if no row matched

    virtual ~Spreadsheet() = default;
    virtual void AddRow(const std::string& table, const Json& row, Removable& owner,
                        EditCallback callback = {}) = 0;
    // These two apply to all rows in which `field` has this value.
    virtual void FindRows(const std::string& table, const std::string& field, const std::string& value,
                          Removable& owner, FindCallback callback) = 0;
    virtual void UpdateRows(const std::string& table, const std::string& field, const std::string& value,
                            const Json& changes, Removable& owner, EditCallback callback = {}) = 0;
};

std::unique_ptr<Spreadsheet>& TheSpreadsheet();  // tests install their own
