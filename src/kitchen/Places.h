// The places of a kitchen where the chef has something to do. One set of words for all restaurants.
#pragma once
#include <span>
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
    NONE,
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
    VEGETABLE
};
std::span<const std::string_view> NamesOf(TypeMovePos);
