#pragma once

namespace Vandrel {

// Small values that survive the program, also a kill at any moment: written whole at the end of a frame that changed
// them, on pause and on quit. A value of another type reads as the default.
class Preferences {
public:
    static std::string GetString(const std::string& key, const std::string& byDefault = "");
    static int GetInt(const std::string& key, int byDefault = 0);
    static float GetFloat(const std::string& key, float byDefault = 0);
    static void SetString(const std::string& key, const std::string& value);
    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    static bool Save();                           // now; false: it can't be written
    static void Open(const std::string& folder);  // for start-up and tests; an empty name keeps all in memory
};

// The same for tokens, in a file that only its owner can read.
class Secrets {
public:
    static std::string Get(const std::string& key);  // empty: none
    static void Set(const std::string& key, const std::string& value);
    static void Delete(const std::string& key);
};

}  // namespace Vandrel
