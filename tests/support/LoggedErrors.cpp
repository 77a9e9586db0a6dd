// Fails a test if the game logs an error that the test doesn't collect with TakeLoggedErrors().
#include <gtest/gtest.h>

#include "platform/base/Log.h"

namespace {
class FailOnLoggedError : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { TakeLoggedErrors(); }  // forgets older errors
    void OnTestEnd(const testing::TestInfo&) override {
        for (auto& error : TakeLoggedErrors()) ADD_FAILURE() << "the game logged an error: " << error;
    }
};

[[maybe_unused]] const bool isRegistered = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new FailOnLoggedError);
    return true;
}();
}
