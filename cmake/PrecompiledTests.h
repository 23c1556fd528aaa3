#include "PrecompiledQt.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>
