#include "AppReviewManagerService.h"

#include "engine/base/Strings.h"
#include "platform/Device.h"

namespace game {

static const TypeTable appReviewTypes{
    Type::Of<AppReviewManagerService, LoadableComponent>("Services.AppReviewManagerService")};

void AppReviewManagerService::Request() {
    The<platform::Device>().storeReview.RequestTicket().Then([](const Task<std::string>& request) {
        if (request.Succeeded()) RequestReceived(request.Result());
        else OpenStorePage();
    });
}

void AppReviewManagerService::RequestReceived(const std::string& ticket) {
    The<platform::Device>().storeReview.Launch(ticket).Then([](const Task<platform::Done>& launch) {
        if (launch.Failed()) OpenStorePage();
    });
}

void AppReviewManagerService::OpenStorePage() {
    auto& system = The<platform::Device>().system;
    system.OpenLink(Format("market://details?id={0}", system.ApplicationIdentifier()));
}

}    // namespace game
