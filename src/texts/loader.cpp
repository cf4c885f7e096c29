#include "loader.h"

#include "editions.h"
#include "engine/http.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "tables.h"

namespace Vandrel::Translation {

namespace {

// Empty unless there is one: the page of an error is no table.
Observable<std::string> Download(const std::string& address) {
    return Http::Send({.url = address})
        .Select([](const HttpAnswer& answer) { return answer.status == 200 ? answer.body : std::string(); })
        .Catch([address](const std::exception& e) {
            Log(Severity::Error, "Error trying to start downloading csv " + address + " : " + e.what());
            return Observable<std::string>::Return("");
        });
}

}  // namespace

TranslatorLoader::TranslatorLoader(const TranslatorConfig& config)
    : _filesPath(config.FilesPath), _fallbackLanguage(config.FallbackLanguage), _textTemplatesPath(config.TextTemplatesPath),
      _remoteExtraFilesPath(config.RemoteExtraFilesPath), _fallbackLanguageData(ReadFile(_fallbackLanguage)) {}

std::shared_ptr<TranslatorConfig> TranslatorLoader::ConfigOf(const std::string& path) {
    Classes::DataAsset<TranslatorConfig>("TranslatorConfig");
    return Resources::Load<TranslatorConfig>(path);
}

std::vector<std::string> TranslatorLoader::FilesOf(const std::string& path) {
    std::vector<std::string> files;
    if (Resources::Text(path + ".csv")) files.push_back(path + ".csv");
    for (const std::string& file : Resources::Below(path))
        if (file.ends_with(".csv")) files.push_back(file);
    return files;
}

Maybe<std::string> TranslatorLoader::ReadTables(const std::string& path) {
    std::string all;
    const std::vector<std::string> files = FilesOf(path);
    for (const std::string& file : files) {
        all += Resources::Text(file).ValueOr("");
        if (!all.ends_with('\n')) all += '\n';
    }
    return files.empty() ? Maybe<std::string>() : Maybe<std::string>(std::move(all));
}

std::string TranslatorLoader::ReadFile(const std::string& filename) const {
    const std::string path = _filesPath + "/" + filename;
    if (const Maybe<std::string> text = ReadTables(path)) return *text;
    throw LanguageNotFoundException("Language assets was not found at: " + path);
}

std::shared_ptr<Translator> TranslatorLoader::GetTranslatorFor(const std::string& selectedLanguage) const {
    const std::string selected = ReadTables(_filesPath + "/" + selectedLanguage).ValueOr(_fallbackLanguageData);
    const std::string templates = _textTemplatesPath.empty() ? "" : ReadTables(_textTemplatesPath).ValueOr("");
    const std::shared_ptr<Translator> translator = TranslatorFactory::Create(selected, _fallbackLanguageData, templates);
    if (!_remoteExtraFilesPath.empty()) AddRemoteTexts(translator, selectedLanguage, templates);
    return translator;
}

void TranslatorLoader::AddRemoteTexts(const std::shared_ptr<Translator>& to, const std::string& language, const std::string& templates) const {
    const auto address = [this](const std::string& code) { return _remoteExtraFilesPath + code + ".csv"; };
    WhenAll(Download(address(language)), Download(address(_fallbackLanguage)))
        .Subscribe(ForTheProcess, [to, templates, own = ReadTables(_filesPath + "/" + language)](const std::vector<std::string>& bodies) {
            if (bodies[0].empty() && bodies[1].empty()) return;
            Texts extra = ParseTables({bodies[0], bodies[1], templates});
            // What the language says itself isn't replaced by English.
            const Texts said = ParseTables({own.ValueOr("")}), again = ParseTables({bodies[0]});
            std::erase_if(extra, [&](const auto& text) { return said.contains(text.first) && !again.contains(text.first); });
            to->AddKeys(extra);
            Editions::TextsAdded(*to);
        });
}

}  // namespace Vandrel::Translation
