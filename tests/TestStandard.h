// Precompiled for the tests.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Standard.h"
#include "tests/Folders.h"
