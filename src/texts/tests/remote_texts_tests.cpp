#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "backend/web_client.h"
#include "engine/graphics.h"
#include "engine/log.h"
#include "engine/object.h"
#include "engine/program.h"
#include "loader.h"
#include "spare/updater.h"
#include "stand_ins/headless.h"
#include "texts/localized_text.h"

namespace Vandrel::Translation {
namespace {

struct RemoteTexts : testing::Test {
    RemoteTexts() : program(Headless()) {
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        server.Get("/es.csv", [](const httplib::Request&, httplib::Response& response) {
            response.set_content("TID_play,¡A jugar!\nTID_news,Noticias\n", "text/csv");
        });
        server.Get("/en.csv", [](const httplib::Request&, httplib::Response& response) {
            response.set_content("TID_cancel,Call off\nTID_fair,Fair", "text/csv");
        });
        server.Get("/fr.csv", [](const httplib::Request&, httplib::Response& response) {
            response.status = 404;
            response.set_content("TID_cancel,not found", "text/csv");
        });
        server.Get("/games/7/dynamic-localizations/current", [this](const httplib::Request&, httplib::Response& response) {
            response.set_content("{\"localizationsUrl\": \"" + address + "\"}", "application/json");
        });
        server.Get("/games/8/dynamic-localizations/current", [](const httplib::Request&, httplib::Response& response) {
            response.status = 404;
            response.set_content("{\"code\": \"LOC_200\"}", "application/json");
        });
        server.set_keep_alive_max_count(1);
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    ~RemoteTexts() override {
        server.stop();
        thread.join();
    }
    static std::string Text(const std::string& key) { return TranslatorProvider::GetTranslator()->Translate(key); }

    httplib::Server server;
    std::thread thread;
    std::string address;
    Program program;
};

TEST_F(RemoteTexts, ReachWhatIsShownAndReplaceNoLanguageByEnglish) {
    const auto label = [](const std::string& key) {
        const Ref<SceneObject> object = SceneObject::Create(key);
        object->SetActive(false);
        object->Add<Vandrel::Text>();
        object->Add<LocalizedTextMeshPro>()->tid = key;
        object->SetActive(true);
        return object;
    };
    TranslatorConfig config;
    config.RemoteExtraFilesPath = address + "/";
    TranslatorProvider::InitTranslator("es", config);
    const Ref<SceneObject> shown = label("TID_play"), hidden = label("TID_play"), own = label("TID_cancel"), missing = label("TID_fair");
    EXPECT_EQ(shown->Get<Vandrel::Text>()->Value(), "Jugar") << "nobody waits for them";
    hidden->SetActive(false);
    program.Advance(TimeSpan::FromSeconds(0.2));
    hidden->SetActive(true);
    EXPECT_EQ(shown->Get<Vandrel::Text>()->Value(), "¡A jugar!");
    EXPECT_EQ(hidden->Get<Vandrel::Text>()->Value(), "¡A jugar!");
    EXPECT_EQ(own->Get<Vandrel::Text>()->Value(), "Cancelar");
    EXPECT_EQ(missing->Get<Vandrel::Text>()->Value(), "Fair") << "better than its key";

    TranslatorProvider::InitTranslator("fr", config);
    program.Advance(TimeSpan::FromSeconds(0.2));
    EXPECT_EQ(own->Get<Vandrel::Text>()->Value(), "Annuler") << "the page of an error is no table";
}

TEST_F(RemoteTexts, OfThePlatformComeWhenAskedFor) {
    TranslatorProvider::InitTranslator("es");
    Lifetime life;
    const auto client = std::make_shared<ReactiveWebClient>();
    int done = 0;
    std::string refused;
    PlatformTranslatorUpdater(client, "7", address).Update("es").Subscribe(life, [&] { ++done; });
    PlatformTranslatorUpdater(client, "8", address)
        .Update("es")
        .Subscribe(
            life, [] {},
            [&](const std::exception& e) {
                if (dynamic_cast<const NoLocalizationsForGameException*>(&e)) refused = e.what();
            });
    program.Advance(TimeSpan::FromSeconds(0.2));
    EXPECT_EQ(done, 1);
    EXPECT_EQ(Text("TID_news"), "Noticias");
    EXPECT_NE(refused, "");

    PlatformTranslatorUpdater(client, "7", address).Update("es").Subscribe(life);
    TranslatorProvider::InitTranslator("en");
    program.Advance(TimeSpan::FromSeconds(0.2));
    EXPECT_NE(Text("TID_news"), "Noticias") << "the player has chosen another language meanwhile";
}

}  // namespace
}  // namespace Vandrel::Translation
