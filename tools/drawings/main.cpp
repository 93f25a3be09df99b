/*
 * Runs one of three commands, chosen by the first word and the number of words. A wrong call
 * throws the usage text, so it ends as a thrown error does: the message on standard error and exit
 * code 1.
 */
#include <cstdlib>
#include <iostream>
#include <string>
#include <vector>

#include "tools/drawings/Commands.h"
#include "tools/drawings/Drawing.h"

int main(int argc, char** argv) {
    std::vector<std::string> words(argv + 1, argv + argc);
    std::string command = words.empty() ? "" : words[0];
    try {
        // The counts include the command itself, so 4 means three arguments.
        if (command == "atlas" && words.size() == 3)
            drawings::MakeAtlas(words[1], words[2]);
        else if (command == "character" && words.size() == 4)
            drawings::MakeCharacter(words[1], words[2], words[3]);
        else if (command == "picture" && words.size() == 4)
            drawings::Drawing(words[1]).Draw(std::stod(words[3])).Save(words[2]);
        else
            throw std::runtime_error(
                "usage: drawings atlas FOLDER INDEX.txt\n"
                "       drawings character DRAWING.svg EXPRESSIONS.txt FOLDER\n"
                "       drawings picture DRAWING.svg PICTURE.png|jpg SCALE");
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
