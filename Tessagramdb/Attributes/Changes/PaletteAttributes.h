#pragma once

class TGAttributeRec;

/// Applies a change of TGAttributeChange to the attributes with which tools draw new objects. Called when
/// nothing is selected. Changes the current tool or, depending on a preference or with Shift held, all tools.
/// Tools that are a named line style are not changed.
void ChangePaletteAttributes(short code, const TGAttributeRec& values);
