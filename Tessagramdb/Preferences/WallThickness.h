#pragma once

class TGDB;

/// The distances of the two faces of a new wall from its path. Each drawing has its own: its MiscPalSettings
/// contain the lengths on paper. Once the user has typed one, the scale that they refer to is stored, too, as
/// for a PreferredLength.
struct WallThickness
{
    double left, right;

    /// Reads or stores the distances on the paper of the layer whose scale is used for lengths.
    static WallThickness Of(TGDB& db);
    void Type(TGDB& db) const;
};

/// Call this when the units of the drawing have changed: until the user types a thickness, it is a round
/// number in these units.
void FitFirstWallThickness(TGDB& db);
/// Call this for a drawing that was just read. If the file does not say at which scale the thickness was
/// typed, uses the scale of the current layer.
void FindScaleOfWallThickness(TGDB& db);
