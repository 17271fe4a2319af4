// The folder of the source code, and the build folder. Tests may write files only into the build
// folder.
#pragma once

extern const char* const SOURCE_FOLDER;
extern const char* const BUILD_FOLDER;
