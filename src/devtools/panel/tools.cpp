#include "panel/tools.h"

#include <deque>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

#include "console/console.h"
#include "engine/application.h"
#include "engine/object.h"
#include "engine/resources.h"
#include "foundation/local_time.h"

namespace Vandrel::Devtools {
namespace {

std::string LocalTime() {
    const DateTime now = LocalNow();
    char text[32];
    std::snprintf(text, sizeof text, "%02d-%02d-%04d_%02d:%02d:%02d", now.Day(), now.Month(), now.Year(), now.Hour(), now.Minute(), now.Second());
    return text;
}

std::deque<LogLine>& Captured() {
    static auto& lines = *new std::deque<LogLine>;
    return lines;
}

}  // namespace

void DumpDebugInfo::Capture() {
    static const bool once = [] {
        LogLines().Subscribe(ForTheProcess, [](const LogLine& line) {
            if (Captured().size() == Most) Captured().pop_front();
            Captured().push_back(line);
        });
        return true;
    }();
    (void)once;
}

std::string DumpDebugInfo::ToString(const LogLine& line) {
    std::string text = NameOf(LogTypeOf(line.Severity)) + (": " + line.Text);
    for (std::size_t at = text.find('\n'); at != std::string::npos; at = text.find('\n', at + 1)) text.insert(at + 1, "\t");
    return text;
}

std::string DumpDebugInfo::BuildLog() {
    std::string text;
    for (const LogLine& line : Captured()) text += ToString(line) + "\n\n";
    return text;
}

std::string DumpDebugInfo::SaveTextToFile(const std::string& text) {
    const std::string path = (std::filesystem::temp_directory_path() / ("debug_dump_" + LocalTime() + ".txt")).string();
    std::ofstream file(path, std::ios::binary);
    file << text;
    if (!file.flush()) throw std::runtime_error("the log can't be written to " + path);
    return path;
}

void DumpDebugInfo::Dump() {
    const std::string path = SaveTextToFile(BuildLog());
    Log(Severity::Info, path);
    Application::CopyToClipboard(path);
}

void DumpDebugInfo::OnCreated() {
    _button->Clicked().Subscribe(*this, [] { Dump(); });
}

void TimeScaleEditor::OnCreated() {
    for (std::size_t i = 0; i < _buttons.size(); ++i) _buttons[i]->Clicked().Subscribe(*this, [this, i] { SetTimeScale(i); });
    for (std::size_t i = 0; i < _looks.size(); ++i) _looks[i]->Show(i == 0 ? "On" : "Off");
}
void TimeScaleEditor::OnDestroyed() { Application::SetTimeScale(1); }
void TimeScaleEditor::SetTimeScale(std::size_t index) {
    Application::SetTimeScale(float(index + 1));
    for (std::size_t i = 0; i < _looks.size(); ++i) _looks[i]->Show(i == index ? "On" : "Off");
}

void UpdateInventoryStub::Load(std::shared_ptr<Economy::IUserResources> resources) {
    _resources = std::move(resources);
    _sync->Clicked().Subscribe(*this, [this] { GetInventory(); });
    _increment->Clicked().Subscribe(*this, [this] { Modify(20, Economy::ResourceEventOperation::Increment); });
    _decrement->Clicked().Subscribe(*this, [this] { Modify(10, Economy::ResourceEventOperation::Decrement); });
}
void UpdateInventoryStub::Modify(std::int64_t amount, Economy::ResourceEventOperation operation) {
    _resources->ModifyResource({{{"coins", amount, Nothing}}, operation, "InventoryStub", "InventoryStub"});
}
void UpdateInventoryStub::GetInventory() {
    _resources->GetUserResources().OrLog().Subscribe(*this, [](const std::vector<Economy::QlvUserResource>& resources) {
        for (const Economy::QlvUserResource& one : resources) Log(Severity::Debug, one.Name + " " + std::to_string(one.Amount));
    });
}

void GenerateRandomMailComponent::OnCreated() {
    _button->Clicked().Subscribe(*this, [this] {
        _loginInput->SetQuietly(GenerateRandomEmail());
        Application::CopyToClipboard(_loginInput->Value());
    });
}
std::string GenerateRandomMailComponent::GenerateRandomEmail() {
    std::istringstream file(Resources::Text("Devtools/words.txt").Value());
    const std::vector<std::string> words{std::istream_iterator<std::string>(file), {}};
    const auto word = [&words] { return words.at(std::size_t(Random::Below(int(words.size())))); };
    return word() + "." + word() + "@" + word() + ".com";
}

void DebugShakeDetection::Toggle() {
    if (_notifications++ == 0) return UnityUIConsoleManager::ShowConsole();
    UnityUIConsoleManager::HideConsole();
    _notifications = 0;
}

}  // namespace Vandrel::Devtools
