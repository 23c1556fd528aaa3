#pragma once

// While a tool of this library that makes dimensions is active, the texts are written in the style of the
// built-in dimension tools, and what the user changes in it stays with those.

void SetUpDimTextAttrs();
void RestoreDimTextAttrs();
/// Both, for a tool's activate procedure.
inline void LendDimTextAttrs(bool active)
{
    active ? SetUpDimTextAttrs() : RestoreDimTextAttrs();
}
