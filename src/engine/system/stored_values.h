#pragma once

namespace Vandrel {

// Typed values under text keys, kept in one file. The file is replaced as a whole: whoever reads it, also after a
// kill in the middle of a write, finds a complete old or a complete new one. Only the player can read it.
class StoredValues {
public:
    using Value = std::variant<std::string, int, float>;

    // An empty path keeps everything in memory. What must not be lost is kept twice, with a seal that tells damage.
    enum class Keep { Once, Twice };
    void Open(const std::string& path, Keep keep);
    // Writes if something changed since the last time. After a failed write (a full disk) it tries again at the next
    // change, or when `owedToo`. True: all that was set is in the file.
    bool Flush(bool owedToo);

    const Value* Find(const std::string& key) const;
    void Set(const std::string& key, Value value);
    void Delete(const std::string& key);

private:
    std::string Written() const;
    std::string ReadSound(const std::string& text);
    void Read(const std::string& text);

    std::map<std::string, Value> _values;
    std::string _path;
    Keep _keep = Keep::Once;
    bool _changed = false;
    bool _owed = false;
};

}  // namespace Vandrel
