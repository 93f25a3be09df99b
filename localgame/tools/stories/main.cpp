/*
 * Compiles each .story file of a folder with the shared names.json and writes the result as JSON
 * under the script's own name.
 */
#include <iostream>

#include "engine/base/Files.h"
#include "localgame/StoryScript.h"

// Turns the scripts of a folder into tickets, when the program is built.
int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: stories SCRIPTS OUT\n";
        return 1;
    }
    std::filesystem::path scripts = argv[1], out = argv[2];
    auto names = rosarium::Json::Parse(engine::ReadFile(scripts / "names.json").value_or(""));
    bool isGood = true;
    for (auto& file : std::filesystem::directory_iterator(scripts)) {
        if (file.path().extension() != ".story") continue;
        std::string code = file.path().stem();
        auto [ticket, faults] =
            localgame::CompileStory(code, engine::ReadFile(file.path()).value_or(""), names);
        for (auto& fault : faults) std::cerr << file.path().string() << ":" << fault << "\n";
        // A script with faults writes nothing, so its earlier output stays. The loop goes on, so
        // one run shows the faults of all scripts, and the exit code tells the build.
        isGood &= faults.empty() && engine::WriteFileSafely(out / (code + ".json"), ticket.Text());
    }
    return isGood ? 0 : 1;
}
