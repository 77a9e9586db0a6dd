// The names of the places in a kitchen that the chef can walk to. All restaurants share this list, so a name may
// not fit what is there: CONCHAS is an oven for conchas in one kitchen and a cake stand in another. BANHKEM and
// TUONG are Vietnamese for cake and sauce. RECYCLE is the bin, BARWAIT a tray where the chef can put a dish down.
// POINT1 to POINT10 can be anything: an ingredient, a pan, an oven.
#pragma once
#include <span>
#include <string>
#include <string_view>

enum class TypeMovePos {
    CHAIR1,
    CHAIR2,
    CHAIR3,
    CHAIR4,
    BAR1,
    BAR2,
    BARWAIT1,
    BARWAIT2,
    PAYMENT,
    COFFEE,
    TRAYCOFFEE,
    POINT1,
    POINT2,
    POINT3,
    POINT4,
    POINT5,
    POINT6,
    POINT7,
    POINT8,
    POINT9,
    POINT10,
    RECYCLE,
    SNACK,
    BANHKEM1,
    SOUP,
    TRAYSOUP,
    TABLE1,
    TABLE2,
    NONE,  // a place without a name
    COFFEE1,
    COFFEE2,
    COFFEE3,
    PAN1,
    PAN2,
    PAN3,
    PAN4,
    CONCHAS,
    MACHINECONCHAS,
    SAUSAGE,
    VEGETABLE,
    DISKMEAT,
    BUNBURGER,
    PANBURGER,
    PANBURGER2,
    PANBURGER3,
    TOMATO,
    LECTUCE,
    DISKHOTDOG,
    BUNHOTDOG,
    PANHOTDOG,
    PANHOTDOG2,
    PANHOTDOG3,
    TUONG,
    FRIESMACHINE,
    FRIES,
    SODA,
    CUPCAKE
};
std::span<const std::string_view> NamesOf(TypeMovePos);  // all names; the argument only selects this overload
std::string NameOf(TypeMovePos place);                   // as written in scenes and tutorials
