#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Process.h"
#include "platform/Backend.h"
#include "platform/local/LocalDevice.h"
#include "platform/Secrets.h"

#include <gmock/gmock.h>

namespace platform {

using engine::The;

struct DeviceTest : testing::Test {
    ~DeviceTest() override { std::filesystem::remove_all(folder); }

    template<class T> T Result(Task<T> task) {
        for (int frame = 0; task.IsRunning() && frame < 100; ++frame) {
            The<Device>().appleSignIn.Update();
            process->RunFrame(0.02);
        }
        EXPECT_TRUE(task.Succeeded()) << task.Problem();
        return task.Result();
    }

    std::filesystem::path folder = std::filesystem::temp_directory_path() / RandomId();
    std::unique_ptr<engine::Process> process = std::make_unique<engine::Process>(folder);
};

TEST_F(DeviceTest, GameServicesLeadToASignInAtTheBackend) {
    auto& services = The<Device>().gameServices;
    EXPECT_EQ(Result(services.SignInSilently()), SignInStatus::Success);
    Credential credential{IdentityProvider::GameServices, Result(services.RequestServerCode())};
    EXPECT_EQ(Result(The<Backend>().authentication.SignInWithCredential(credential)).displayName, "Player");

    auto& local = The<LocalDevice>().gameServices;
    local.nextOutcomes = {SignInStatus::InternalError};
    EXPECT_EQ(Result(services.SignIn()), SignInStatus::InternalError);
    local.account.reset();
    EXPECT_EQ(Result(services.SignIn()), SignInStatus::Canceled);
    EXPECT_EQ(Result(services.RequestServerCode()), "");
}

TEST_F(DeviceTest, AnAppleSignInNeedsTheNonceThatItWasAskedFor) {
    auto& apple = The<Device>().appleSignIn;
    for (std::string nonce : {"as asked", "another"}) {
        auto given = Result(apple.Login(Sha256("as asked"), true, true));
        Credential credential{IdentityProvider::Apple, given->identityToken, nonce, given->authorizationCode};
        auto signIn = The<Backend>().authentication.SignInWithCredential(credential);
        process->RunFrames(10);
        EXPECT_EQ(signIn.Succeeded(), nonce == "as asked");
    }
    auto unanswered = apple.CredentialState("apple player");
    process->RunFrames(10);
    EXPECT_TRUE(unanswered.IsRunning());
    EXPECT_EQ(Result(unanswered), AppleCredentialState::Authorized);
}

TEST_F(DeviceTest, TheScheduleOutlivesTheGameUntilItIsCancelled) {
    auto now = engine::DateTime::Of(2024, 5, 6, 10);
    The<engine::Clock>().LocalNow(now);
    The<Device>().notifications.Schedule("c", {"Hungry", "Your dogs wait", now - engine::TimeSpan::FromHours(1)});
    The<Device>().notifications.Schedule("c", {"Lives", "All back", now + engine::TimeSpan::FromHours(1), "", "", "x"});
    EXPECT_TRUE(engine::ReadFile(folder / "notifications.json")->contains("05/06/2024 11:00:00"));

    process.reset();
    process = std::make_unique<engine::Process>(folder);
    The<engine::Clock>().LocalNow(now);
    auto& notifications = The<LocalDevice>().notifications;
    ASSERT_EQ(notifications.Schedule().size(), 2u);
    EXPECT_EQ(notifications.Schedule()[1].notification.data, "x");
    notifications.CancelScheduled();
    ASSERT_EQ(notifications.Schedule().size(), 1u);
    EXPECT_EQ(notifications.Schedule()[0].notification.title, "Hungry");
    notifications.CancelDisplayed();
    EXPECT_TRUE(notifications.Schedule().empty());
}

TEST_F(DeviceTest, AReviewTicketServesOneReview) {
    auto& review = The<Device>().storeReview;
    auto ticket = Result(review.RequestTicket());
    Result(review.Launch(ticket));
    EXPECT_TRUE(review.Launch(ticket).Failed());
    EXPECT_EQ(The<LocalDevice>().storeReview.launches, 1);
}

TEST_F(DeviceTest, TheDeviceKeepsItsIdentifier) {
    std::string id = The<Device>().system.Information().id;
    process.reset();
    process = std::make_unique<engine::Process>(folder);
    EXPECT_EQ(The<Device>().system.Information().id, id);
    EXPECT_EQ(id.size(), 36u);
}

}    // namespace platform
