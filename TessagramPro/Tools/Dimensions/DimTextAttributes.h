#pragma once

// Between these calls, a dimension tool of this library uses the text style of the built-in dimension tools.
// If the user changes the text style, it changes for these tools, too.

void SetUpDimTextAttrs();
void RestoreDimTextAttrs();
/// Calls one of these, for a tool's activate procedure.
inline void LendDimTextAttrs(bool active)
{
    active ? SetUpDimTextAttrs() : RestoreDimTextAttrs();
}
