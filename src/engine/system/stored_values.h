#pragma once

namespace Vandrel {

// Typed values under text keys, kept in one file. The file is replaced as a whole: whoever reads it, also after a
// kill in the middle of a write, finds a complete old or a complete new one.
class StoredValues {
public:
    using Value = std::variant<std::string, int, float>;

    // mode: the file's permissions. An empty path keeps everything in memory.
    void Open(const std::string& path, int mode);
    // Writes if something changed since the last time. After a failed write (a full disk) it tries again at the next
    // change, or when `owedToo`.
    void Flush(bool owedToo);

    const Value* Find(const std::string& key) const;
    void Set(const std::string& key, Value value);
    void Delete(const std::string& key);

private:
    std::string Written() const;
    void Read(const std::string& text);

    std::map<std::string, Value> _values;
    std::string _path;
    int _mode = 0644;
    bool _changed = false;
    bool _owed = false;
};

}  // namespace Vandrel
