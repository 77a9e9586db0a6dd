// The feedback mail to the developers: room for the player's words, then the details that support needs.
#pragma once
#include <string>

std::string FeedbackMail();  // as a mailto: link
