#include "items/checks.h"

#include "engine/check.h"
#include "engine/resources.h"
#include "items/collectible_widget.h"
#include "json/value.h"

namespace Vandrel::Collectibles {
namespace {

bool HasText(const std::string& key) {
    static const std::string texts = "\n" + Resources::Text("Translator/Languages/en/album.csv").ValueOr("");
    return texts.find("\n" + key + ",") != std::string::npos;
}

}  // namespace

void RegisterPieceChecks() {
    static bool done = false;
    if (std::exchange(done, true)) return;
    AssetChecks::Of<CollectibleWidget>([](CollectibleWidget& piece, const std::function<void(const std::string&)>& wrong) {
        for (const std::string& key : {piece.DisplayName(), piece.Says()})
            if (!HasText(key)) wrong("no text for " + key + " in album.csv");
    });
    AssetChecks::OfAll([](const std::function<void(const std::string&, int, const std::string&)>& wrong) {
        const char* file = "Server/collectibles.json";
        for (const JsonValue& piece : JsonValue::ParseWithComments(Resources::Text(file).ValueOr("[]"), file).Items())
            if (!Resources::HasTemplate("Collectibles/" + piece.String("id")))
                wrong(file, 1, piece.String("id") + " has no template in Collectibles/");
    });
}

}  // namespace Vandrel::Collectibles
