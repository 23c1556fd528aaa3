#pragma once

class TGAttributeRec;

/// A change of TGAttributeChange that was asked for while nothing is selected goes to what tools give to the
/// objects that they draw next: to the current tool, or, by preference or with Shift, to all. Tools that are
/// a named line style keep theirs.
void ChangePaletteAttributes(short code, const TGAttributeRec& values);
