#include "signin/sign_in.h"

namespace Vandrel::Users {
namespace {

class Unavailable final : public ISignInProvider {
public:
    explicit Unavailable(std::string service) : _service(std::move(service)) {}
    Observable<SocialIdentity> SignIn(const std::vector<std::string>&) override {
        return Observable<SocialIdentity>::Throw(SignInUnavailable(_service));
    }
    bool IsSignedIn() override { return false; }
    void SignOut() override {}

private:
    std::string _service;
};

}  // namespace

std::shared_ptr<ISignInProvider> SignInProviderOf(const std::string& service) { return std::make_shared<Unavailable>(service); }

}  // namespace Vandrel::Users
