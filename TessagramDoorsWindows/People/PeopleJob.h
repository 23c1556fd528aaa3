#pragma once

#include "QuorCommon/TGPtr.h"
#include "Strokeworks/Gradient.h"
#include "TessagramDoorsWindows/People/PeopleRec.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// The random choices for one figure. They are made once, so that the figure in the preview is the one that
/// is placed.
struct PeopleChance
{
    static PeopleChance Random();

    bool mirrored = false;
    /// The offsets of the two copies in a triple figure, as fractions of its spread.
    TGPoint leftCopy{-0.75, 0.75};
    TGPoint rightCopy{0.75, 0.75};
};

/// Creates an object from the figure that is chosen in the settings.
class PeopleJob
{
public:
    /// `size` is the length of six feet. The figure is not mirrored.
    PeopleJob(const QVariantList& data, const PeopleRec& settings, double size);
    /// Uses the drawing's scale, unless the figure would be higher than half the drawing.
    PeopleJob(TGPtr<TGDB> db, const QVariantList& data, const PeopleRec& settings,
              const PeopleChance& chance);

    /// Returns the figure in the style of the settings, standing on this point.
    TGObject CreatePerson(TGPoint point) const;
    /// Returns a black polygon, which is never mirrored.
    TGObject CreateButtonImage(TGPoint point, double size) const;

private:
    TGObject GetXYShape(TGPoint point, double scaleH, double scaleV, TGObjectType kind) const;
    TGObject GetBasicPerson(TGPoint point) const;
    void SetPeopleColor(TGObject& figure) const;
    void SetPeopleGradient(TGObject& figure) const;
    TGObject Tripled(TGObject figure, double spread) const;

    QVariantList mGroup;
    PeopleRec mSettings;
    PeopleChance mChance;
    double mSize;
};

/// Returns a vertical gradient. For PeopleShade::flat, it has no stops.
TGGradientData PeopleGradient(PeopleShade shade, const RGBColor& color);
