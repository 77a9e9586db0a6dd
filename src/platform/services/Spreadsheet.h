// Interface to tables that the developers keep online, such as gift codes and newsletter subscribers. A row
// is an object of strings and numbers. The default implementation reads the tables from the web host. It saves
// changes only on this device, as tables/NAME.json in the data folder, and later reads include them.
//
// Everybody can read the tables on the web host, and a device's ID gives access to its saved game. So these tables name
// a device by the SHA-256 of its ID, and "THIS DEVICE" means every device that reads them. The rows that the game gets
// have its own ID there instead.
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
    using EditCallback = std::function<void(bool succeeded)>;  // `succeeded` is also true if no row matched

    virtual ~Spreadsheet() = default;
    virtual void AddRow(const std::string& table, const Json& row, Removable& owner,
                        EditCallback callback = {}) = 0;
    // FindRows and UpdateRows apply to all rows in which `field` equals `value`.
    virtual void FindRows(const std::string& table, const std::string& field, const std::string& value,
                          Removable& owner, FindCallback callback) = 0;
    virtual void UpdateRows(const std::string& table, const std::string& field, const std::string& value,
                            const Json& changes, Removable& owner, EditCallback callback = {}) = 0;
};

std::unique_ptr<Spreadsheet>& TheSpreadsheet();
