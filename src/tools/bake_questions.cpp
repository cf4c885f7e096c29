// Makes the pictures of the picture questions:   bake_questions QUESTIONS OUT
//
// Reads every *.jsonl in QUESTIONS and below. A question's "picture" is the path of an SVG file below QUESTIONS, or a few
// emoji. OUT gets one PNG for each, named by the question's id.
#include "json/value.h"
#include "pixels.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <sstream>

namespace {

using Bake::Pixels;

// The frame on the question card is 952 x 452 stage units; 0.9375 pixels each serve a window 1920 high.
constexpr int Width = 892, Height = 424;

struct Question {
    std::string id;
    std::string picture;
};

std::vector<Question> PictureQuestions(const std::string& folder) {
    std::vector<Question> found;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".jsonl") continue;
        std::istringstream lines(Bake::ReadFile(file.path()));
        for (std::string line; std::getline(lines, line);) {
            if (line.find("\"picture\"") == line.npos) continue;
            const Vandrel::JsonValue question = Vandrel::JsonValue::Parse(line);
            found.push_back({question.String("id"), question.String("picture")});
        }
    }
    return found;
}

// A sheet of pale sky, so that every picture has the frame's shape.
Pixels Ground() {
    Pixels ground(Width, Height);
    const double upper[] = {0xD9, 0xF5, 0xFF}, lower[] = {0xFF, 0xF3, 0xD6};
    for (int y = 0; y < Height; ++y) {
        std::uint32_t colour = 255;
        for (int i = 0; i < 3; ++i) colour = colour << 8 | std::uint32_t(std::lround(upper[i] + (lower[i] - upper[i]) * y / (Height - 1)));
        std::fill_n(ground.Row(y), Width, colour);
    }
    return ground;
}

constexpr std::uint32_t Opaque = 0xFF000000;  // and above

// Drawings are square, with round corners, and the frame is wide: sky, sea and ground go on to both sides as they are at
// the edge.
Pixels Widened(const Pixels& drawing) {
    Pixels wide(Width, Height);
    const int left = (Width - drawing.width) / 2;
    for (int y = 0; y < Height; ++y) {
        const std::uint32_t* from = drawing.Row(y);
        int first = 0, last = drawing.width - 1;
        while (first < last && from[first] < Opaque) ++first;
        while (last > first && from[last] < Opaque) --last;
        for (int x = 0; x < Width; ++x) wide.Row(y)[x] = from[std::clamp(x - left, first, last)];
    }
    return wide;
}

void PutInMiddle(Pixels& ground, const Pixels& picture) { Bake::Lay(ground, picture, (Width - picture.width) / 2, (Height - picture.height) / 2); }

void BakeQuestions(const std::string& folder, const std::string& out) {
    const std::vector<Question> questions = PictureQuestions(folder);
    std::vector<Pixels> glyphs(questions.size());
    for (std::size_t i = 0; i < questions.size(); ++i)
        if (!questions[i].picture.ends_with(".svg")) glyphs[i] = Bake::Emoji(questions[i].picture);
    std::filesystem::create_directories(out);
    for (const auto& old : std::filesystem::directory_iterator(out))
        if (old.is_regular_file()) std::filesystem::remove(old);  // its question may be gone
    Bake::OnAllCores(int(questions.size()), [&](int i) {
        const Question& question = questions[std::size_t(i)];
        const Pixels& row = glyphs[std::size_t(i)];
        Pixels picture = Ground();
        if (row.width) {
            const double scale = std::min(0.8 * Height / row.height, 0.92 * Width / row.width);
            PutInMiddle(picture, Bake::Resized(row, int(row.width * scale), int(row.height * scale)));
        } else {
            const Bake::Drawing drawing = Bake::Drawing::Read(folder + "/" + question.picture);
            const bool fills = !drawing.Attribute("data-fills").empty();  // a pattern: its middle alone says enough
            if (fills) PutInMiddle(picture, drawing.Paint(Width, int(Width * drawing.height / drawing.width)));
            else picture = Widened(drawing.Paint(int(Height * drawing.width / drawing.height), Height));
        }
        Bake::WritePng(out + "/" + question.id + ".png", picture, true);
    });
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: bake_questions QUESTIONS OUT\n");
        return 2;
    }
    try {
        BakeQuestions(arguments[1], arguments[2]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
