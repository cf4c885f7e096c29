// Writes the boards' pieces from the table of levels and the worlds' data:   board_pieces ASSETS OUT
//
// OUT gets Chunks/WORLD/PIECE.tmpl and, for what moves on them, Animators/Boards/WORLD/NAME.anim. script/boards puts them
// into the assets.
#include "json/value.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

namespace {

using Vandrel::JsonValue;

// The board from its lower end to its upper: TILE numbers run on in this order, the first piece
// gets what lies below the board and the last what lies above it.
constexpr const char* Pieces[] = {"start", "middle-1", "middle-2", "finish"};
constexpr int Width = 1536, Height = 1600;

std::string Read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("can't read " + path);
    return {std::istreambuf_iterator<char>(file), {}};
}

void Write(const std::string& path, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::ofstream file(path, std::ios::binary);
    // The flush sends the text out now, so that a full disk is noticed here; the destructor would
    // keep quiet about it.
    if (!(file << text) || !file.flush()) throw std::runtime_error("can't write " + path);
}

// Keeps thousandths and no trailing zeros: 12.34567 gives "12.346" and 1536.0 gives "1536". The
// stream prints six significant digits, so from 1000 on there are two decimals at most.
std::string Number(double value) {
    std::ostringstream text;
    text << std::round(value * 1000) / 1000;
    return text.str();
}

// One world's pieces. Make a new one for each map and call WritePieces once: the counts in _used
// aren't set back, so a second call would give the moving things new names.
class World {
public:
    World(const std::string& assets, std::string out, const JsonValue& map)
        : _out(std::move(out)), _name(map.String("world")), _folder(assets + "/Sprites/worlds/" + _name), _map(map) {
        _spots = JsonValue::Parse(Read(_folder + "/spots.json"));
        _life = JsonValue::Parse(Read(_folder + "/life.json"));
    }

    void WritePieces() {
        const std::vector<JsonValue> levels = _map.At("levels").Items();
        std::size_t places = 0;
        for (const char* piece : Pieces) places += _spots.At(piece).Items().size();
        // The two places without a level are the start and the finish. 20 levels need 22 places:
        // TILE0 starts, TILE1 to TILE20 take levels[0] to levels[19], and TILE21 finishes. Without
        // this check levels[tile - 1] could run past the end.
        if (levels.size() + 2 != places) throw std::runtime_error(_name + ": the levels don't fill its places");
        std::size_t tile = 0;
        for (const char* piece : Pieces) {
            std::string text = "# Written by script/boards from Levels/levels.json and Sprites/worlds/" + _name + ": change those.\n";
            text += "object Piece at bottom 0,0 size " + std::to_string(Width) + "x" + std::to_string(Height) + "\n";
            std::string names, tiles;
            for (const JsonValue& spot : _spots.At(piece).Items()) {
                const std::string name = "TILE" + std::to_string(tile);
                const char* kind = tile == 0 ? "StartTile" : tile + 1 == places ? "FinishTile" : "LevelTile";
                names += (names.empty() ? "" : ", ") + name;
                // Spots are measured downwards from the upper left corner, but y goes up in the
                // template: the spot [700, 300] becomes "at top-left 700,-300".
                tiles += "    use Board/" + std::string(kind) + " " + name + " at top-left " + Number(spot.At(0).AsReal()) + "," +
                         Number(-spot.At(1).AsReal()) + " pivot 0.5,0.562\n";
                if (tile > 0 && tile + 1 < places) {
                    tiles += "      set Tile LevelTileView levelNumber=" + std::to_string(levels[tile - 1].At("level").AsInteger()) + "\n";
                }
                if (tile + 1 == places) tiles += "      set Confetti Particles kind=Particles/" + _spots.String("celebration") + "\n";
                ++tile;
            }
            text += "  ChunkView tilesContainer=Tiles tiles=[" + names + "] top=" + std::to_string(Height) + " bottom=0\n";
            // Past its ends the board goes on in one colour where its edge has only one, else as its own mirror image; on
            // both sides, which only wide windows see, always as that. Pictures lie on whole pixels and a colour doesn't: it
            // reaches a little beneath the land, so that no gap is left.
            const std::string picture = "worlds/" + _name + "/" + piece;
            const bool open = std::filesystem::exists(_folder + "/" + piece + "-open.svg");  // what lies around it
            const std::string land =
                "    Image picture=" + picture + " mirrors=true" + (open ? " sides=" + picture + "-open" : "") + " catches=false\n";
            // Objects written earlier lie beneath later ones, so this has to run before Land is
            // added. The plain sheet is 1010 high but set only 1000 beyond the edge, which leaves
            // 10 units under the land; its 4608 are three widths of a piece. The mirrored one
            // spells out Width and Height and must change with them.
            const auto beyond = [&](const char* colour, const char* name, const char* plain, const char* mirrored) {
                text += "  object " + std::string(name);
                text += _spots.Has(colour) ? plain + std::string(" size 4608x1010\n    Image tint=") + _spots.String(colour) + " catches=false\n"
                                           : mirrored + std::string(" size 1536x1600 scale 1,-1\n") + land;
            };
            // These compare pointers, not letters, which works because piece is taken from Pieces
            // itself.
            if (piece == Pieces[0]) beyond("ground", "Below", " at bottom 0,-1000", " at bottom 0,0");
            if (piece == Pieces[3]) beyond("sky", "Above", " at top 0,1000", " at top 0,0");
            text += "  object Land fill\n" + land;
            text += "  object Life fill\n    DisableGameObjectOnHide container=Piece\n";
            if (piece == Pieces[3] && _spots.Bool("clouds")) text += Clouds();
            text += Life(piece);
            text += "  object Tiles fill\n" + tiles;
            Write(_out + "/Chunks/" + _name + "/" + piece + ".tmpl", text);
        }
    }

private:
    std::string Life(const std::string& piece) {
        std::string text;
        for (const JsonValue& thing : _life.Items()) {
            if (thing.String("piece") != piece) continue;
            const std::string drawing = thing.String("drawing"), picture = drawing.substr(0, drawing.rfind('.'));
            // A drawing may be used more than once: the second gull.svg becomes gull-2, with the
            // same picture but its own animation. The count runs through all pieces because their
            // .anim files share one folder, where equal names would overwrite each other.
            const std::string name = picture + "-" + std::to_string(++_used[picture]);
            const JsonValue pivot = thing.At("pivot");
            // The pivot's height is turned over like y: 0.25 from the top becomes 0.75 from the
            // bottom.
            text += "    object " + name + " at top-left " + Number(thing.At("x").AsReal()) + "," + Number(-thing.At("y").AsReal()) + " pivot " +
                    Number(pivot.At(0).AsReal()) + "," + Number(1 - pivot.At(1).AsReal()) + " size " + Number(thing.At("width").AsReal()) + "x" +
                    Number(thing.At("height").AsReal()) + "\n      Image picture=worlds/" + _name + "/" + picture +
                    " catches=false\n      Animator controller=Animators/Boards/" + _name + "/" + name + "\n";
            Write(_out + "/Animators/Boards/" + _name + "/" + name + ".anim",
                  "# Written by script/boards: " + thing.String("does") + ".\nanimator\n  state Lives loop " + thing.String("lives") + "\n");
        }
        return text;
    }

    // They drift over the board's upper end, where they hide nothing.
    static std::string Clouds() {
        constexpr struct { int x, y, width; } clouds[] = {{250, 1540, 250}, {820, 1690, 340}, {1330, 1590, 200}};
        std::string text;
        // The reference is needed: a cloud's number comes from its address within the array, which
        // a copy wouldn't have.
        for (const auto& cloud : clouds) {
            text += "    object Cloud" + std::to_string(&cloud - clouds + 1) + " at bottom-left " + std::to_string(cloud.x) + "," +
                    std::to_string(cloud.y) + " pivot 0.5,0.5 size " + std::to_string(cloud.width) + "x" + std::to_string(cloud.width * 10 / 21) +
                    "\n      Image picture=board/cloud tint=white*0.85 catches=false\n      CloudMovable minSpeed=8 maxSpeed=22\n";
        }
        return text;
    }

    // _name has to stand before _folder, which the constructor builds from it: members are set up
    // in the order of this list.
    std::string _out, _name, _folder;
    JsonValue _map, _spots, _life;
    std::map<std::string, int> _used;
};

}  // namespace

int main(int count, char** arguments) {
    // Worlds are written one after another, so when one fails, the pieces written before it stay
    // in OUT.
    try {
        if (count != 3) throw std::runtime_error("board_pieces ASSETS OUT");
        const std::string assets = arguments[1];
        for (const JsonValue& map : JsonValue::ParseWithComments(Read(assets + "/Levels/levels.json")).At("maps").Items()) {
            World(assets, arguments[2], map).WritePieces();
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
