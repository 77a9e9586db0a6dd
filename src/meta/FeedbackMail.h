// The feedback mail to the developers: some blank lines for the player's message, then the details that support
// needs.
#pragma once
#include <string>

std::string FeedbackMailLink();  // a mailto: link
