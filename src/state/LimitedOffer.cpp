/*
 * Keeps the offer's stage as one stored number; Renew takes a missing key for the first start and
 * stores Dropped.
 */
#include "state/LimitedOffer.h"

#include "platform/storage/KeyValueStore.h"
#include "state/UserDataUtils.h"

namespace {
constexpr int Dropped = 1, Due = 2;
}

void LimitedOffer::Renew() { UserDataUtils::SetInt(StageKey, Storage().HasKey(StageKey) ? Due : Dropped); }

bool LimitedOffer::IsDue() { return Storage().GetInt(StageKey) >= Due; }

void LimitedOffer::Drop() { UserDataUtils::SetInt(StageKey, Dropped); }
