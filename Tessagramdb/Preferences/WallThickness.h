#pragma once

class TGDB;

/// How far the two faces of a new wall lie from its path. Each drawing keeps its own: the lengths on paper
/// stand in its MiscPalSettings, and once somebody has typed one, the scale that they count at stands beside
/// them, as for a PreferredLength.
struct WallThickness
{
    double left, right;

    /// On the paper of the layer at whose scale lengths count, as when it is typed.
    static WallThickness Of(TGDB& db);
    void Type(TGDB& db) const;
};

/// Whenever the drawing has other units: until somebody has typed it, it is round in them.
void FitFirstWallThickness(TGDB& db);
/// For a drawing that was read: where the file does not say at which scale the thickness was typed, it counts
/// on the layer that is current there.
void FindScaleOfWallThickness(TGDB& db);
