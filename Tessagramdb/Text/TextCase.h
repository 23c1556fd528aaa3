#pragma once

#include "Platform/Text/RichText.h"

/// For cmdLowerCase, cmdUpperCase and cmdTitleCase. Gives the range afterwards, since "ß" becomes two
/// letters.
Platform::TextRange ChangeTextCase(Platform::RichText& text, Platform::TextRange range, long long command);
