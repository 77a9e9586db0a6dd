/*
 * Defines the single NotificationCenter that senders and observers share.
 */
#include "state/NotificationCenter.h"

NotificationCenterState NotificationCenter;
