#include "device/device_information.h"
#include "engine/application.h"
#include "foundation/wiring.h"
#include "texts/translator.h"
#include "users/delete_account.h"
#include "users/user_account.h"
#include "wiring.h"

namespace Vandrel {
namespace {

class QLVSupportInfoProvider final : public Users::SupportInfoProvider {
public:
    std::vector<std::pair<std::string, std::string>> Get() override {
        using Device::DeviceInformation;
        const auto account = ServiceProvider::PlatformUserAccountServiceAdapter();
        // Whoever knows a guest's address has the journey; the user id says enough.
        const Users::UserEmail email = account->GetUserEmail();
        return {{"version", Application::Version()},
                {"os", DeviceInformation::Platform()},
                {"device", DeviceInformation::DeviceModel()},
                {"osversion", DeviceInformation::OsVersion()},
                {"language", ServiceProvider::TranslatorService()->GetLanguage()},
                {"email", email.IsGuest() ? "" : email.Value},
                {"userid", account->GetUserId().Value}};
    }
};

const Wiring helpCentre("help_centre", [] {
    Singleton<QLVSupportInfoProvider>(ServiceProvider::SupportInfo, [] { return std::make_shared<QLVSupportInfoProvider>(); });
});

}  // namespace
}  // namespace Vandrel
