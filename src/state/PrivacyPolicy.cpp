#include "state/PrivacyPolicy.h"

#include "platform/storage/KeyValueStore.h"
#include "state/LevelProgress.h"
#include "state/StoredKeys.h"

// Players of the first edition see no policy until their saved game has been reset.
bool MustAcceptPolicy() {
    return !Storage().HasKey(PolicyAcceptedKey) && !LevelProgress::IsFromFirstEdition();
}
