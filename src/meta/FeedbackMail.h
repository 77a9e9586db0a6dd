// The mail in which a player tells the makers what he thinks: room for his words, below it what they need to help him.
#pragma once
#include <string>

std::string FeedbackMail();  // as an address to open
