#include "spare/updater.h"

#include "backend/http_errors.h"
#include "tables.h"

namespace Vandrel::Translation {

namespace {

Observable<HttpWebResponse> Refused(const HttpWebResponseError& error) {
    std::string code;
    try {
        code = error.Response.BodyAsJsonObject().GetString("code");
    } catch (const std::exception&) {
        // The body says what happened, in whatever words.
    }
    if (code == "LOC_200") return Observable<HttpWebResponse>::Throw(NoLocalizationsForGameException(error.Body));
    if (code == "LOC_101") return Observable<HttpWebResponse>::Throw(LocalizationVersionNotFoundException(error.Body));
    return Observable<HttpWebResponse>::Throw(std::runtime_error(error.Body));
}

}  // namespace

PlatformTranslatorUpdater::PlatformTranslatorUpdater(std::shared_ptr<IWebClient> webClient, std::string gameId, std::string platformApi)
    : _webClient(std::move(webClient)), _gameId(std::move(gameId)), _platformApi(std::move(platformApi)) {}

// Into the translator that was there when it was asked for: another language may have been chosen meanwhile.
Observable<Unit> PlatformTranslatorUpdater::Update(const std::string& language) {
    return Observable<Unit>::Defer([client = _webClient, game = _gameId, api = _platformApi, language] {
        return client->Get(api + "/games/:gameId/dynamic-localizations/current")
            ->ReplacePathParam("gameId", game)
            ->Send()
            .SelectMany([client, language](const HttpWebResponse& current) {
                return client->Get(current.BodyAsJsonObject().GetString("localizationsUrl") + "/:file")
                    ->ReplacePathParam("file", language + ".csv")
                    ->Send();
            })
            .Catch<HttpWebResponseError>(Refused)
            .Select([translator = TranslatorProvider::GetTranslator()](const HttpWebResponse& table) {
                TranslatorFactory::AddExtraLanguageData(*translator, table.Body, "", "");
                return Unit();
            });
    });
}

}  // namespace Vandrel::Translation
