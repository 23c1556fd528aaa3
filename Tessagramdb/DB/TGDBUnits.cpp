/*
 * Keeps two unit records in step and carries a change of units through what is measured in them.
 * The main path is SetDefaultUnits(): it stores the new defaults, derives the effective record,
 * then updates labels, dimensions, nudge texts and ruler, and notifies at the end. Reading is not
 * passive: DefaultUnits() and EffectiveUnits__() refresh the stored records before they copy them
 * out. The unit setters whose names end in two underscores just store a record and do none of that
 * follow-up work.
 */
#include "Tessagramdb/DB/FitNudge.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"

#include <algorithm>
#include <cmath>
#include <utility>

// A drawing has default units and effective units. The effective units are the same, but with the scale of
// the current layer, or of the layer whose objects are being changed.

namespace {

/// Copies the drawing's own settings to the units. Called whenever the units are read.
void CopySwitches(const TGDB::impl& drawing, TGUnitRecord& units)
{
    units.SetUsesGlobalCoordinates(drawing.showGlobalCoordinates);
    units.SetGlobalCoordinatePt(drawing.globalCoordinatePt);
    units.SetRemoveLeadingZeros(drawing.stripLeadingZeros);
    units.SetRemoveTrailingZeros(drawing.stripTrailingZeros);
}

/// Nudges typed without a unit are in that of the drawing. Converts their texts when it changes.
void NudgesFollowUnits(TGDB::impl& drawing, TGUnitRecord before, const TGUnitRecord& units)
{
    constexpr double kRounding = 1e-9;
    // With equal scales, the two readings below cannot differ because of the scale, so a change of
    // scale alone rewrites no text.
    before.SetScale(units.Scale());
    TGUnitRecord shown = FineUnits(units);
    shown.SetShowUnits(false);
    const auto follow = [&](QString& text) {
        const double length = StringToUnits(text, before);
        // The tolerance is relative. A text read as 72 before and 28.35 now is rewritten, while a
        // difference below 0.000000072 counts as rounding and keeps the text as typed. A text that
        // reads as zero both times is kept too.
        if (std::abs(StringToUnits(text, units) - length) > kRounding * std::abs(length))
            text = UnitsToString(shown, length);
    };
    follow(drawing.nudgeString);
    std::ranges::for_each(drawing.nudgeStrings, follow);
}

} // namespace

TGUnitRecord TGDB::DefaultUnits() const
{
    if (!ValidScribble())
        return TGUnitRecord();
    CopySwitches(*mImpl, mImpl->defaultUnits);
    // The rulers change the zero point in the effective units only. Include it here, since callers pass a
    // changed copy of these units to SetDefaultUnits(), which replaces the effective ones.
    mImpl->defaultUnits.SetZeroPt(mImpl->effectiveUnits.ZeroPt());
    return mImpl->defaultUnits;
}

void TGDB::SetDefaultUnits__(const TGUnitRecord& units)
{
    if (ValidScribble())
        mImpl->defaultUnits = units;
}

void TGDB::SetDefaultUnits(TGUnitRecord units)
{
    // An unchanged copy from DefaultUnits() ends here, because that call also brought the stored
    // zero point up to date.
    if (!ValidScribble() || units == mImpl->defaultUnits)
        return;
    // The old values must be taken before the records are overwritten, since everything below is
    // converted from them.
    const TGUnitRecord before = mImpl->defaultUnits;
    const double scaleBefore = DefaultDrawingScale();
    const TGPoint zeroBefore = mImpl->effectiveUnits.ZeroPt();
    mImpl->defaultUnits = units;
    // From here on, the parameter holds the effective scale and no longer equals the defaults just
    // stored.
    units.SetScale(EffectiveScale());
    mImpl->effectiveUnits = units;
    for (const DimensionKind kind : {kLinearDimension, kRadiusDimension, kDiameterDimension})
        KeepTolerances(ToolSettings().dimDefaults[kind], scaleBefore, DefaultDrawingScale());
    for (const std::shared_ptr<TGLayer>& layer : *mImpl->layers) {
        LabelsFollowUnits(layer->LayerList(), before, units);
        RemeasureLabels(layer->LayerList());
        const MeasuringBase now{layer->EffectiveScale(), units.ZeroPt()};
        if (now.zeroPoint != zeroBefore)
            KeepZeroPoint(layer->LayerList(), zeroBefore);
        // A layer without its own scale is taken to have had the drawing's old one. If that goes
        // from 1 to 2, its old base has scale 1, whereas a layer with a custom scale of 5 gets 5
        // in both bases, which then differ at most in the zero point.
        RemeasureDimensions(this, layer->LayerList(),
                            {layer->HasCustomScale() ? now.scale : scaleBefore, zeroBefore}, now);
    }
    if (units.ZeroPt() != zeroBefore)
        CountFromFloorOfSelection(this);
    NoteChange();
    // This must come before UpdateNudgeValue(), which reads the text in the new units. The
    // conversion keeps the length, so the amount is worked out again only if the scale changed.
    NudgesFollowUnits(*mImpl, before, units);
    if (DefaultDrawingScale() != scaleBefore)
        UpdateNudgeValue();
    UpdateRulerRec();
    InvalWindow();
    PostStateChangeNotification__(QStringLiteral("TGDBUnitsChangedNotification"));
}

TGUnitRecord TGDB::EffectiveUnits() const
{
    if (!ValidScribble())
        return TGUnitRecord();
    TGUnitRecord units = EffectiveUnits__(mImpl->currentLayer);
    // The scale is replaced in the copy only. If the current layer has scale 1 and the measured
    // layer 10, the caller gets 10 and the stored record keeps 1.
    units.SetScale(EffectiveScale());
    return units;
}

// Leaves the scale of the given layer in the stored record, although the method is const. The
// caller must have checked that the drawing is valid. An index without a layer gets the default
// scale.
TGUnitRecord TGDB::EffectiveUnits__(unsigned long layerIndex) const
{
    const std::shared_ptr<TGLayer> layer = GetLayer(layerIndex);
    TGUnitRecord& units = mImpl->effectiveUnits;
    units.SetScale(layer ? layer->EffectiveScale() : mImpl->defaultUnits.Scale());
    CopySwitches(*mImpl, units);
    return units;
}

// Gives write access to the stored record without refreshing it. With no valid drawing, a static
// record is reset at each call, so nothing written to it lasts.
TGUnitRecord& TGDB::mEffectiveUnits()
{
    static TGUnitRecord none;
    return ValidScribble() ? mImpl->effectiveUnits : none = TGUnitRecord();
}

void TGDB::SetEffectiveUnits__(const TGUnitRecord& units)
{
    if (ValidScribble())
        mImpl->effectiveUnits = units;
}

// Scale

double TGDB::DefaultDrawingScale() const
{
    return ValidScribble() ? mImpl->defaultUnits.Scale() : 1;
}

void TGDB::SetDefaultDrawingScale(double scale)
{
    TGUnitRecord units = DefaultUnits();
    units.SetScale(scale);
    SetDefaultUnits(units);
}

double TGDB::EffectiveScale() const
{
    if (!ValidScribble())
        return 1;
    // The layer being measured goes before the current one. Its weak pointer gives null once the
    // layer is gone, and the current layer then counts again.
    const std::shared_ptr<TGLayer> measured = mImpl->measuredLayer.lock();
    const std::shared_ptr<TGLayer> layer = measured ? measured : CurrentLayer();
    return layer ? layer->EffectiveScale() : mImpl->effectiveUnits.Scale();
}

void TGDB::SetEffectiveScale(double scale)
{
    if (!ValidScribble())
        return;
    // The scale goes to the current layer, even while EffectiveScale() answers for a measured one.
    if (const std::shared_ptr<TGLayer> layer = CurrentLayer())
        layer->SetEffectiveScale(scale);
    mImpl->effectiveUnits.SetScale(scale);
    NoteChange();
}

void TGDB::SynchronizeUnitsToLayer(unsigned long from, unsigned long to)
{
    if (!ValidScribble() || from == to)
        return;
    // The unit and zero point carry over from the previous layer; the scale and the drawing's
    // switches are set anew.
    mImpl->effectiveUnits = EffectiveUnits__(to);
    FitNudge(*this);
    UpdateRulerRec();
    InvalWindow();
    PostStateChangeNotification__(QStringLiteral("TGDBUnitsChangedNotification"));
}

QString TGDB::ScaleString() const
{
    return ValidScribble() ? mImpl->scaleString : QStringLiteral("1 = 1");
}

void TGDB::SetScaleString(const QString& text)
{
    if (!ValidScribble())
        return;
    mImpl->scaleString = text;
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBScaleStringChangeNotification"));
}

// Global coordinates

bool TGDB::SetShowGlobalCoordinates(bool on)
{
    if (!ValidScribble())
        return false;
    NoteChange();
    return std::exchange(mImpl->showGlobalCoordinates, on);
}

TGPoint TGDB::SetGlobalCordPt(TGPoint origin)
{
    if (!ValidScribble())
        return TGPoint();
    NoteChange();
    return std::exchange(mImpl->globalCoordinatePt, origin);
}

// The distance by which an arrow key moves the selection

void TGDB::SetNudgeAmount(double amount)
{
    if (!ValidScribble() || amount == mImpl->nudgeAmount)
        return;
    mImpl->nudgeAmount = amount;
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBNudgeChangedNotification"));
}

QString TGDB::NudgeString() const
{
    return ValidScribble() ? mImpl->nudgeString : QStringLiteral("");
}

void TGDB::SetNudgeString(const QString& text)
{
    // The amount stays as it was until UpdateNudgeValue() reads the text.
    if (ValidScribble())
        mImpl->nudgeString = text;
}

QStringList TGDB::NudgeStrings() const
{
    return ValidScribble() ? mImpl->nudgeStrings : QStringList();
}

void TGDB::SetNudgeStrings(const QStringList& texts)
{
    if (ValidScribble())
        mImpl->nudgeStrings = texts;
}

void TGDB::UpdateNudgeValue()
{
    // A text of at least this length was typed by the user, and is read again in the new units.
    constexpr int kTyped = 3;
    if (!ValidScribble())
        return;
    const TGUnitRecord units = EffectiveUnits();
    // A text such as "12" is too short and is rewritten from the amount, which thus stays nearly
    // the same. "1.5" has three characters, so it is kept and its amount follows the new scale.
    if (mImpl->nudgeString.size() < kTyped)
        mImpl->nudgeString = UnitsToString(units, mImpl->nudgeAmount);
    SetNudgeAmount(StringToUnits(mImpl->nudgeString, units));
}

void TGDB::UpdateRulerRec()
{
    // The leading colons are needed: without them the name would mean this method, which takes no
    // argument.
    if (ValidScribble())
        ::UpdateRulerRec(*mImpl->ruler);
}
