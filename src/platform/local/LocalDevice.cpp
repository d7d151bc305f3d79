#include "LocalDevice.h"

#include "platform/Secrets.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Process.h"
#include "engine/base/Record.h"

#include <sys/utsname.h>

namespace platform {

// One line of the schedule as the file has it.
struct KeptNotification {
    std::string channel, fireTime, title, text, smallIcon, largeIcon, data;
    static engine::Members Fields(auto list) {
        return list(
            engine::Field("channel", &KeptNotification::channel),
            engine::Field("fireTime", &KeptNotification::fireTime), engine::Field("title", &KeptNotification::title),
            engine::Field("text", &KeptNotification::text), engine::Field("smallIcon", &KeptNotification::smallIcon),
            engine::Field("largeIcon", &KeptNotification::largeIcon), engine::Field("data", &KeptNotification::data));
    }
};

LocalNotifications::LocalNotifications(std::filesystem::path file) : file(std::move(file)) {
    auto content = engine::ReadFile(this->file);
    if (!content) return;
    std::vector<KeptNotification> lines;
    engine::Problems problems;
    engine::Read(engine::ReadJson(*content).value, lines, problems, this->file.string());
    for (auto& problem : problems) engine::LogWarning("[Notifications] " + problem);
    for (auto& line : lines)
        if (auto time = engine::DateTime::Parse(line.fireTime))
            schedule.push_back(
                {line.channel, {line.title, line.text, *time, line.smallIcon, line.largeIcon, line.data}});
}

void LocalNotifications::Schedule(const std::string& channel, const Notification& notification) {
    constexpr std::size_t most = 100;    // displayed ones, which nobody wipes away here, would pile up
    if (schedule.size() == most) schedule.erase(schedule.begin());
    schedule.push_back({channel, notification});
    Save();
}

void LocalNotifications::Cancel(bool displayed) {
    auto now = engine::The<engine::Clock>().LocalNow();
    std::erase_if(schedule, [&](auto& one) { return (one.notification.fireTime <= now) == displayed; });
    Save();
}

void LocalNotifications::Save() const {
    if (file.empty()) return;
    std::string text = "[";
    for (auto& [channel, one] : schedule)
        text += (text.size() == 1 ? "\n" : ",\n") +
                engine::WriteJson(engine::Write(KeptNotification{channel, one.fireTime.ToText(), one.title, one.text,
                                                                 one.smallIcon, one.largeIcon, one.data}));
    engine::WriteFile(file, text + "\n]\n");
}

Task<std::string> LocalStoreReview::RequestTicket() {
    Task<std::string> request;
    if (givesTickets) request.Finish(*tickets.insert(RandomId()).first);
    else request.Fail(engine::Failure::Refused, "the store gives no review ticket now");
    return request;
}

Task<Done> LocalStoreReview::Launch(const std::string& ticket) {
    Task<Done> launch;
    if (tickets.erase(ticket) == 0) launch.Fail(engine::Failure::Refused, "the review ticket is unknown or used");
    else {
        ++launches;
        launch.Finish();
    }
    return launch;
}

LocalSystem::LocalSystem(const Network& network, std::filesystem::path folder)
    : network(network),
      folder(std::move(folder)) {
    auto file = this->folder / "device id";
    information.id = this->folder.empty() ? RandomId() : engine::ReadFile(file).value_or("");
    if (information.id.empty()) engine::WriteFile(file, information.id = RandomId());
    utsname system{};
    uname(&system);
    information.operatingSystem = system.sysname;
    information.operatingSystemVersion = std::string(system.sysname) + " " + system.release;
    information.type = "Desktop";
    information.model = system.machine;
}

Task<bool> LocalSystem::RequestPermission(const std::string& permission) {
    if (grantsPermissions) permissions.insert(permission);
    Task<bool> request;
    request.Finish(grantsPermissions);
    return request;
}

static std::filesystem::path ScheduleFile(const std::filesystem::path& folder) {
    return folder.empty() ? folder : folder / "notifications.json";
}

LocalDevice::LocalDevice()
    : gameServices(engine::The<LocalBackend>().authentication),
      appleSignIn(engine::The<LocalBackend>().authentication),
      socialNetwork(engine::The<LocalBackend>().authentication),
      notifications(ScheduleFile(engine::Process::Current().dataFolder)),
      system(engine::The<LocalBackend>().network, engine::Process::Current().dataFolder) {}

Device::Device()
    : gameServices(engine::The<LocalDevice>().gameServices),
      appleSignIn(engine::The<LocalDevice>().appleSignIn),
      socialNetwork(engine::The<LocalDevice>().socialNetwork),
      notifications(engine::The<LocalDevice>().notifications),
      storeReview(engine::The<LocalDevice>().storeReview),
      system(engine::The<LocalDevice>().system) {}

}    // namespace platform
