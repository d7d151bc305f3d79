#include "AppReviewManagerService.h"

#include "platform/Device.h"

namespace game {

static const TypeTable appReviewTypes{
    Type::Of<AppReviewManagerService, LoadableComponent>("Services.AppReviewManagerService")};

void AppReviewManagerService::Request() {
    The<platform::Device>().storeReview.RequestTicket().Then([](const Task<std::string>& request) {
        if (request.Succeeded()) RequestReceived(request.Result());
        else LogWarning("[AppReviewManager] The store offers no review: " + request.Problem());
    });
}

void AppReviewManagerService::RequestReceived(const std::string& ticket) {
    The<platform::Device>().storeReview.Launch(ticket);
}

}    // namespace game
