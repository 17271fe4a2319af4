// The only file of the tests that knows the place of its checkout: all others compile to the same
// everywhere, and are taken from the compiler's cache.
#include "tests/Folders.h"

const char* const SOURCE_FOLDER = QUILLMOR_SOURCE;
const char* const BUILD_FOLDER = QUILLMOR_BUILD;
