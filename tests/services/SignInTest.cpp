#include "services/online/AppleLoginManager.h"
#include "services/online/FacebookManagerService.h"
#include "services/online/FirebaseConnector.h"
#include "services/online/GoogleLoginManagerService.h"
#include "services/online/RandomNonceGenerator.h"
#include "tests/services/StartedGame.h"

#include <gmock/gmock.h>

namespace game {

using platform::SignInStatus;
using testing::ElementsAre;
using testing::IsEmpty;

struct SignInTest : testing::Test {
    SignInTest() {
        connections += connector.OnAuthStateChanged.Subscribe([&] { heard += "state "; });
        connections += connector.OnSignInWithFirebaseOk.Subscribe([&] { heard += "ok "; });
        connections += connector.OnSignInWithFirebaseError.Subscribe([&] { heard += "error "; });
        connector.Initialize();
        game.Run(0.5);
        EXPECT_EQ(Heard(), "state ");
        EXPECT_THAT(game.Reported(), ElementsAre("login"));
    }

    std::function<void()> Says(std::string text) {
        return [this, text = text + " "] { heard += text; };
    }
    std::string Heard() { return std::exchange(heard, ""); }

    StartedGame game;
    platform::LocalDevice& device = The<platform::LocalDevice>();
    FirebaseConnector& connector = The<FirebaseConnector>();
    std::string heard;
    Connections connections;
};

TEST_F(SignInTest, ThePlayerComesAndGoes) {
    auto& google = game.Start<GoogleLoginManagerService>("google-login-manager");
    google.Login(Says("logged-in"), [&] { connector.SignInWithCredential(google.GetCredential()); }, Says("failed"));
    game.Run(0.5);
    EXPECT_EQ(Heard(), "logged-in ok state ");
    EXPECT_THAT(game.Reported(), ElementsAre("social_action LOGIN"));
    ASSERT_TRUE(connector.FirebaseUser());
    EXPECT_EQ(connector.FirebaseUser()->displayName, "Player");
    EXPECT_FALSE(game.log.HasPart(google.GetCredential().token));

    connector.SignInWithCredential(google.GetCredential());
    game.Run(0.5);
    EXPECT_EQ(Heard(), "error ") << "a code is good for one sign-in";
    EXPECT_TRUE(connector.FirebaseUser());

    connector.Initialize();
    game.session.lastDBAccessAttemptTimedOut = true;
    game.Run(0.5);
    EXPECT_EQ(Heard(), "state ") << "after a restart everything is reported once";
    connector.SignOut();
    game.Run(0.5);
    EXPECT_EQ(Heard(), "state ");
    EXPECT_THAT(game.Reported(), ElementsAre("login", "social_action LOGOUT"));
    EXPECT_FALSE(connector.FirebaseUser());
    EXPECT_FALSE(game.session.lastDBAccessAttemptTimedOut);
}

TEST_F(SignInTest, TheGameServicesMayFailAtEachStep) {
    auto& google = game.Start<GoogleLoginManagerService>("google-login-manager");
    connections += google.OnGoogleSigninCheckDone.Subscribe([&](auto status) { Says(std::string(NameOf(status)))(); });
    auto login = [&] { google.Login(Says("ok"), Says("token"), Says("failed")); };

    for (auto status : {SignInStatus::Canceled, SignInStatus::InternalError}) {
        device.gameServices.nextOutcomes = {status};
        login();
        game.Run(0.2);
        EXPECT_EQ(Heard(), std::string(NameOf(status)) + " failed ");
    }
    device.gameServices.nextOutcomes = {SignInStatus::Canceled};
    google.Init();
    game.Run(0.2);
    EXPECT_EQ(Heard(), "Canceled ") << "nobody waits for the last login any more";
    EXPECT_FALSE(google.Authenticated());

    device.gameServices.givesServerCodes = false;
    login();
    game.Run(0.2);
    EXPECT_EQ(Heard(), "Success ok failed ");
    EXPECT_TRUE(google.Authenticated());
}

TEST(RandomNonceGenerator, MakesTextsOfTheWantedLength) {
    for (int length : {1, 16, 32, 1000}) {
        auto nonce = RandomNonceGenerator(length).RawNonce();
        EXPECT_EQ(nonce.size(), static_cast<std::size_t>(length));
        EXPECT_EQ(nonce.find_first_not_of("0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz-_"),
                  std::string::npos);
    }
    EXPECT_NE(RandomNonceGenerator(32).RawNonce(), RandomNonceGenerator(32).RawNonce());
    EXPECT_EQ(RandomNonceGenerator::GenerateSHA256NonceFromRawNonce("abc"),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_THROW(RandomNonceGenerator(0), std::invalid_argument);
}

struct AppleTest : SignInTest {
    AppleTest() {
        device.appleSignIn.isSupported = true;
        connections += apple.OnAppleSigninCheckDone.Subscribe([&](bool known) { Says(known ? "known" : "unknown")(); });
    }
    std::string Login() {
        apple.Login(Says("logged-in"), Says("failed"));
        for (int frame = 0; frame < 10; ++frame) {
            apple.Update();
            game.process.RunFrame(0.1);
        }
        return Heard();
    }

    AppleLoginManager& apple = game.Start<AppleLoginManager>("apple-login-manager");
};

TEST_F(AppleTest, ANewUserIsKnownFromThenOn) {
    EXPECT_EQ(Login(), "unknown logged-in ");
    EXPECT_EQ(The<Preferences>().GetString("Apple_ID"), "apple player");
    connector.SignInWithCredential(apple.GetCredential());
    game.Run(0.5);
    EXPECT_EQ(Heard(), "ok state ") << "the nonce belongs to the credential";

    apple.Init();
    game.Run(0.5);
    EXPECT_EQ(Heard(), "") << "nothing is answered without the update";
    apple.Update();
    game.Run(0.5);
    EXPECT_EQ(Heard(), "known ");
    device.appleSignIn.states["apple player"] = platform::AppleCredentialState::Revoked;
    EXPECT_EQ(Login(), "unknown logged-in ");
}

TEST_F(AppleTest, TheFullLoginIsTheLastResort) {
    auto& device = this->device.appleSignIn;
    device.stateProblem = "no connection";
    device.quickLoginProblem = "no quick login";
    EXPECT_EQ(Login(), "unknown logged-in ");
    EXPECT_TRUE(game.log.Has(LogLevel::Info, "Trying normal login"));
    device.loginProblem = "no login";
    EXPECT_EQ(Login(), "unknown failed ");
    device.quickLoginProblem = "";
    device.givesAppleId = false;
    EXPECT_EQ(Login(), "unknown failed ");
    device.isSupported = false;
    EXPECT_EQ(Login(), "failed ");
}

TEST_F(AppleTest, NobodyHasToListenToALogin) {
    auto& facebook = game.Start<FacebookManagerService>("facebook-manager");
    apple.Login({}, {});
    facebook.Login({}, {}, {});
    for (int frame = 0; frame < 10; ++frame) {
        apple.Update();
        game.process.RunFrame(0.1);
    }
    EXPECT_TRUE(apple.IsLoggedIn());
    EXPECT_TRUE(facebook.FacebookId());
    EXPECT_NO_THROW(facebook.Logout({}));
    EXPECT_FALSE(game.log.HasPart("[Exception]"));
}

TEST_F(SignInTest, TheSocialNetworkAnswersEachLogin) {
    auto& network = device.socialNetwork;
    auto& facebook = game.Start<FacebookManagerService>("facebook-manager");
    connections += facebook.OnFBInit.Subscribe(Says("ready"));
    auto login = [&] { facebook.Login(Says("failed"), Says("logged-in"), Says("cancelled")); };
    game.Run(0.2);
    EXPECT_EQ(Heard(), "ready ");
    EXPECT_EQ(facebook.FBAccessToken(), std::nullopt);

    struct {
        platform::SocialNetwork::LoginResult result;
        std::string outcome;
    } cases[] = {{{.error = "no connection"}, "failed "}, {{.cancelled = true}, "cancelled "}, {{}, "logged-in "}};
    for (auto& [result, outcome] : cases) {
        network.loginResult = result;
        login();
        game.Run(0.2);
        EXPECT_EQ(Heard(), outcome);
    }
    EXPECT_THAT(network.permissions, ElementsAre("public_profile", "email"));
    connector.SignInWithCredential(facebook.GetCredential());
    game.Run(0.5);
    EXPECT_EQ(Heard(), "ok state ");
    login();
    EXPECT_EQ(Heard(), "logged-in ") << "at once";

    facebook.Logout(Says("logged-out"));
    network.loginSeconds = 5;
    login();
    facebook.HandlePause(true);
    facebook.HandlePause(false);
    game.Run(0.8);
    EXPECT_EQ(Heard(), "logged-out ");
    game.Run(0.5);
    EXPECT_EQ(Heard(), "failed ") << "the player has left the window";
}

TEST_F(SignInTest, AnOldSocialTokenIsRenewed) {
    auto& network = device.socialNetwork;
    network.isInitialized = network.isLoggedIn = true;
    auto now = The<Clock>().LocalNow();
    for (auto [hours, renews] : {std::pair(47, false), {48, true}}) {
        network.lastRefresh = now - TimeSpan::FromHours(hours);
        FacebookManagerService().Execute();
        game.Run(0.2);
        EXPECT_EQ(*network.lastRefresh >= now, renews);
        EXPECT_EQ(game.log.Has(LogLevel::Info, "Facebook Token Refresh Success"), renews);
    }
    EXPECT_EQ(network.activations, 2);
}

}    // namespace game
