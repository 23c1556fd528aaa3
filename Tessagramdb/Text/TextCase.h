#pragma once

#include "Platform/Text/RichText.h"

/// Changes the case of the range for cmdLowerCase, cmdUpperCase and cmdTitleCase. Returns the new range,
/// since the length can change: "ß" becomes two letters.
Platform::TextRange ChangeTextCase(Platform::RichText& text, Platform::TextRange range, long long command);
