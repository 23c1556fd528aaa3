#pragma once

#include "QuorCommon/TGPtr.h"
#include "Strokeworks/Gradient.h"
#include "TessagramDoorsWindows/People/PeopleRec.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// What chance decides about one figure. It is decided once, so that the figure that is shown is the one
/// placed.
struct PeopleChance
{
    static PeopleChance Random();

    bool mirrored = false;
    /// Where the two copies of a triple figure lie, in shares of its spread.
    TGPoint leftCopy{-0.75, 0.75};
    TGPoint rightCopy{0.75, 0.75};
};

/// Makes an object of the figure that the settings name.
class PeopleJob
{
public:
    /// Six feet are `size` long, and the figure faces as it does in the data.
    PeopleJob(const QVariantList& data, const PeopleRec& settings, double size);
    /// To the drawing's scale, unless the figure would be too large to handle in the view.
    PeopleJob(TGPtr<TGDB> db, const QVariantList& data, const PeopleRec& settings,
              const PeopleChance& chance);

    /// In the style of the settings, standing on the point.
    TGObject CreatePerson(TGPoint point) const;
    /// A black polygon, never mirrored.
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

/// Upright; without stops for the flat shade.
TGGradientData PeopleGradient(PeopleShade shade, const RGBColor& color);
