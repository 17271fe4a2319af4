// Only this file of the tests contains paths of its checkout. All other files compile to the same
// result in every checkout, so ccache can reuse it.
#include "tests/Folders.h"

const char* const SOURCE_FOLDER = QUILLMOR_SOURCE;
const char* const BUILD_FOLDER = QUILLMOR_BUILD;
