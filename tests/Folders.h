// Where the sources lie, and where tests may leave files.
#pragma once

extern const char* const SOURCE_FOLDER;
extern const char* const BUILD_FOLDER;
