/*
 * Turns a place into its written name by using the enumerator's value as an index into a table of
 * names, so enum and table must change together.
 */
#include "kitchen/Places.h"

std::span<const std::string_view> NamesOf(TypeMovePos) {  // the argument only selects this overload
    // Static, so the returned span stays valid after the call. The array takes its length from the
    // list, so a forgotten name still compiles and shifts the later ones.
    static constexpr std::string_view names[]{
        // in the order of TypeMovePos
        "CHAIR1",    "CHAIR2",     "CHAIR3",         "CHAIR4",     "BAR1",         "BAR2",       "BARWAIT1",
        "BARWAIT2",  "PAYMENT",    "COFFEE",         "TRAYCOFFEE", "POINT1",       "POINT2",     "POINT3",
        "POINT4",    "POINT5",     "POINT6",         "POINT7",     "POINT8",       "POINT9",     "POINT10",
        "RECYCLE",   "SNACK",      "BANHKEM1",       "SOUP",       "TRAYSOUP",     "TABLE1",     "TABLE2",
        "NONE",      "COFFEE1",    "COFFEE2",        "COFFEE3",    "PAN1",         "PAN2",       "PAN3",
        "PAN4",      "CONCHAS",    "MACHINECONCHAS", "SAUSAGE",    "VEGETABLE",    "DISKMEAT",   "BUNBURGER",
        "PANBURGER", "PANBURGER2", "PANBURGER3",     "TOMATO",     "LECTUCE",      "DISKHOTDOG", "BUNHOTDOG",
        "PANHOTDOG", "PANHOTDOG2", "PANHOTDOG3",     "TUONG",      "FRIESMACHINE", "FRIES",      "SODA",
        "CUPCAKE"};
    return names;
}

// BAR1 has the value 4 and gives names[4]. The value must belong to an enumerator, because the
// index isn't checked.
std::string NameOf(TypeMovePos place) { return std::string(NamesOf(place)[static_cast<size_t>(place)]); }
