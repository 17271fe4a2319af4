// The precompiled header of all tests.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Standard.h"
#include "tests/Folders.h"
