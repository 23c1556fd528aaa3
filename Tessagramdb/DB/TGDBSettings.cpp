/*
 * Gives read and write access to the settings, tables and object lists kept in a drawing's mImpl
 * record. Each TGDB member here first asks ValidScribble(); without a valid drawing, getters
 * return a fixed default and setters change nothing. A setter stores the value first and then,
 * depending on the setting, calls NoteChange(), posts a state change notification and calls
 * InvalWindow(), in that order, so observers already find the new value. Plain settings and most
 * tables are generated by macros, and those with special rules are written out.
 */
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Object/TGObject.h"

#include "Platform/NotificationCenter.h"

#include <utility>

namespace {

/// The result of members that return a reference, for a missing drawing: a default, which each call resets.
template <typename T>
T& Missing()
{
    // There is one object for each type T, so two references obtained for the same type refer to
    // the same object.
    static T none;
    // A caller may have written through an earlier reference. The assignment discards that, so
    // such a write lasts only until the next call for the type.
    return none = T();
}

} // namespace

// Settings that are only stored. The last column is the result for a missing drawing.

#define TG_GETTER(TYPE, NAME, FIELD, NONE)                                                                   \
    TYPE TGDB::NAME() const                                                                                  \
    {                                                                                                        \
        return ValidScribble() ? TYPE(mImpl->FIELD) : TYPE(NONE);                                            \
    }
// The setter compares first, so storing the same value again does not mark the drawing as changed.
// It neither posts a notification nor redraws; a setting that needs either must have a setter of
// its own.
#define TG_SETTING(TYPE, NAME, FIELD, NONE)                                                                  \
    TG_GETTER(TYPE, NAME, FIELD, NONE)                                                                       \
    void TGDB::Set##NAME(TYPE value)                                                                         \
    {                                                                                                        \
        if (ValidScribble() && mImpl->FIELD != value) {                                                      \
            mImpl->FIELD = value;                                                                            \
            NoteChange();                                                                                    \
        }                                                                                                    \
    }

// FIELD is pasted behind mImpl->, so for a getter it may also be a call, such as ruler->RulerOn().
// For TG_SETTING it must be assignable. The results are values: changing the vector from
// ConstrainAngles() does not affect the drawing.
TG_SETTING(bool, CropMarks, cropMarks, true)
TG_SETTING(bool, DateStamp, dateStamp, false)
TG_SETTING(bool, StripTrailingZeros, stripTrailingZeros, false)
TG_SETTING(bool, StripLeadingZeros, stripLeadingZeros, false)
TG_SETTING(bool, VerticalAxisFlipped, verticalAxisFlipped, false)
TG_SETTING(short, PrintColorHandling, printColorHandling, 0)
TG_SETTING(bool, ShowDrawingPreview, showDrawingPreview, true)
TG_SETTING(double, DimTextVertOffset, dimTextVertOffset, 0)
TG_SETTING(bool, AddAndSubtractConstrainAngles, addAndSubtractConstrainAngles, false)
TG_SETTING(bool, UseDefaultConstrainAngles, useDefaultConstrainAngles, false)
TG_SETTING(bool, UseCustomConstrainAngles, useCustomConstrainAngles, false)
TG_SETTING(bool, WholePrintPages, wholePrintPages, false)
TG_SETTING(EAccuracy, NudgeAccuracy, nudgeAccuracy, 0)

TG_GETTER(bool, GuidelinesVisible, guidelinesVisible, false)
TG_GETTER(bool, ObjectSnap, objectSnap, true)
TG_GETTER(bool, GridSnap, effectiveUnits.GridSnap(), true)
TG_GETTER(bool, SnapAllVisibleLayers, snapAllVisibleLayers, true)
TG_GETTER(double, NudgeAmount, nudgeAmount, 1)
TG_GETTER(bool, ShowGlobalCoordinates, showGlobalCoordinates, false)
TG_GETTER(TGPoint, GetGlobalCordPt, globalCoordinatePt, TGPoint())
TG_GETTER(bool, UseCustomBackgroundColor, useCustomBackgroundColor, false)
TG_GETTER(double, MinimumThinLine, minimumThinLine, 0.1)
TG_GETTER(bool, BeenSaved, beenSaved, false)
TG_GETTER(bool, WasReadWhole, wasReadWhole, true)
TG_GETTER(double, LastSaveTime, lastSaveTime, 0)
TG_GETTER(bool, ShowPosition, showPosition, false)
TG_GETTER(int, PositionMode, positionMode, 0)
TG_GETTER(TGPoint, LastClick, lastClick, TGPoint())
TG_GETTER(bool, MarginsOn, marginsOn, false)
TG_GETTER(bool, SidebarVisible, sidebarVisible, false)
TG_GETTER(bool, WYSIWYG, wysiwyg, false)
TG_GETTER(bool, RulerOn, ruler->RulerOn(), false)
TG_GETTER(bool, GridOn, ruler->GridOn(), false)
TG_GETTER(SnapRecord, LastSnap, lastSnap, SnapRecord())
TG_GETTER(std::vector<double>, ConstrainAngles, constrainAngles, {})
TG_GETTER(TGDimensionSettings, DimensionSetup, dimensionSetup, TGDimensionSettings())

RulerRec* TGDB::GetRuler() const
{
    // The caller gets a plain pointer without ownership and has to expect null for a missing
    // drawing.
    return ValidScribble() ? mImpl->ruler.get() : nullptr;
}

// Display

void TGDB::SetGuidelinesVisible(bool on)
{
    if (!ValidScribble())
        return;
    // The value is not compared with the old one, so a repeated call notifies and redraws again.
    // NoteChange() is left out: showing or hiding guidelines does not count as a change of the
    // drawing.
    mImpl->guidelinesVisible = on;
    PostStateChangeNotification__(QStringLiteral("TGDBGuidelineVisibilityChangedNotification"));
    InvalWindow();
}

void TGDB::SetWYSIWYG(bool on)
{
    if (!ValidScribble())
        return;
    mImpl->wysiwyg = on;
    PostStateChangeNotification__(QStringLiteral("TGDBWYSIWYGVisibilityChangedNotification"));
    InvalWindow();
}

void TGDB::SetRulerOn(bool on)
{
    // The state is held by the ruler record, so the comparison goes through RulerOn().
    // ValidScribble() has to come first, because the code below dereferences mImpl.
    if (!ValidScribble() || on == RulerOn())
        return;
    mImpl->ruler->SetRulerOn(on);
    PostStateChangeNotification__(QStringLiteral("TGDBRulerVisibilityChangedNotification"));
    InvalWindow();
}

void TGDB::SetGridOn(bool on)
{
    if (!ValidScribble() || on == GridOn())
        return;
    mImpl->ruler->SetGridOn(on);
    PostStateChangeNotification__(QStringLiteral("TGDBGridVisibilityChangedNotification"));
    InvalWindow();
}

void TGDB::SetSidebarVisible(bool on)
{
    // Only stores the flag; no notification is posted and nothing is redrawn, so that is left to
    // the caller.
    if (ValidScribble())
        mImpl->sidebarVisible = on;
}

void TGDB::SetMarginsOn__(bool on)
{
    if (ValidScribble())
        mImpl->marginsOn = on;
}

void TGDB::SetMinimumThinLine(double width)
{
    // The comparison is exact, so even a tiny difference in width counts as a change and redraws
    // the window.
    if (!ValidScribble() || width == mImpl->minimumThinLine)
        return;
    mImpl->minimumThinLine = width;
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBMinimumThinLineChangedNotification"));
    InvalWindow();
}

TGSharedResource<TGColor> TGDB::CustomBackgroundColor() const
{
    // The stored color is returned whether or not UseCustomBackgroundColor() is on; the two
    // settings are independent.
    return ValidScribble() ? mImpl->customBackgroundColor : kWhiteColor();
}

TGSharedResource<TGColor> TGDB::SetCustomBackgroundColor(TGSharedResource<TGColor> color)
{
    if (!ValidScribble())
        return kWhiteColor();
    // After the swap the parameter holds the previous color, which is returned so that a caller
    // can put it back later.
    std::swap(mImpl->customBackgroundColor, color);
    NoteChange();
    InvalWindow();
    return color;
}

void TGDB::SetUseCustomBackgroundColor(bool use, bool quiet)
{
    if (!ValidScribble())
        return;
    mImpl->useCustomBackgroundColor = use;
    NoteChange();
    // The quiet flag suppresses only the redraw; the change has already been noted.
    if (!quiet)
        InvalWindow();
}

// Snapping. Tools switch these settings temporarily, so they do not mark the drawing as changed.

bool TGDB::SetObjectSnap(bool on)
{
    if (!ValidScribble())
        return true;
    // Returns the previous state so that a tool can restore it. If snapping was on,
    // SetObjectSnap(false) returns true, and passing that true back later turns it on again.
    const bool before = std::exchange(mImpl->objectSnap, on);
    PostStateChangeNotification__(QStringLiteral("TGDBObjectSnapChangedNotification"));
    return before;
}

bool TGDB::SetGridSnap(bool on)
{
    if (!ValidScribble())
        return true;
    // The flag is kept in three places. GridSnap() reads the one in effectiveUnits, while the
    // previous value returned here comes from gridSnap, so all three must be written together to
    // stay in agreement.
    const bool before = std::exchange(mImpl->gridSnap, on);
    mImpl->defaultUnits.SetGridSnap(on);
    mImpl->effectiveUnits.SetGridSnap(on);
    PostStateChangeNotification__(QStringLiteral("TGDBGridSnapChangedNotification"));
    return before;
}

void TGDB::SetSnapAllVisibleLayers(bool on)
{
    if (ValidScribble())
        mImpl->snapAllVisibleLayers = on;
}

SnapRecord& TGDB::LastSnap_()
{
    // This is the live record, not a copy as from LastSnap(), so writes through the reference
    // change the drawing's state directly.
    return ValidScribble() ? mImpl->lastSnap : Missing<SnapRecord>();
}

std::vector<TGPoint>& TGDB::TemporarySnapPoints()
{
    return ValidScribble() ? mImpl->temporarySnapPoints : Missing<std::vector<TGPoint>>();
}

void TGDB::SetConstrainAngles(std::vector<double> angles)
{
    constexpr std::size_t kAngles = 9;
    if (!ValidScribble())
        return;
    // RestrictedPt() tries the first eight entries as angles and takes the ninth as a step whose
    // multiples are allowed, skipping zeros in both roles. Padding with zeros therefore adds no
    // directions: a list with only 0.5 becomes 0.5 and eight zeros. Longer lists keep their
    // length.
    if (angles.size() < kAngles)
        angles.resize(kAngles);
    mImpl->constrainAngles = std::move(angles);
    NoteChange();
}

std::vector<double>& TGDB::TemporaryConstrainAngles()
{
    // RestrictedPt() offers these in addition to the stored angles. Callers edit the list in
    // place, which does not mark the drawing as changed.
    return ValidScribble() ? mImpl->temporaryConstrainAngles : Missing<std::vector<double>>();
}

// Position readout

void TGDB::SetShowPosition(bool on)
{
    // An unchanged value is normally ignored, but while AlwaysInvalidateUI() holds, the
    // notification is posted anyway.
    if (!ValidScribble() || (on == mImpl->showPosition && !AlwaysInvalidateUI()))
        return;
    mImpl->showPosition = on;
    PostStateChangeNotification__(QStringLiteral("TGDBShowPositionVisibilityChangedNotification"));
}

void TGDB::SetPositionMode(int mode)
{
    if (!ValidScribble() || (mode == mImpl->positionMode && !AlwaysInvalidateUI()))
        return;
    mImpl->positionMode = mode;
    PostStateChangeNotification__(QStringLiteral("TGDBShowPositionModeChangedNotification"));
    // Comes after the new mode is stored, so observers that refresh the readout already use it.
    UpdatePosition();
}

// SnapOrGridPt() calls this after each completed search, but not when it reuses the last result or
// when the search was aborted.
void TGDB::UpdatePosition()
{
    // Bypasses PostStateChangeNotification(), which suppresses nested notifications, since an observer of
    // another one may snap a point.
    if (ValidScribble())
        Platform::NotificationCenter::Default().Post(
            QStringLiteral("TGDBShowPositionUpdatePositionNotification"), DBValue(),
            {{QStringLiteral("TGDB"), QVariant::fromValue(TGPtr<TGDB>(this))}});
}

TGPoint TGDB::SetLastClick(TGPoint point)
{
    // Returns the previous click. The last click is part of the request that SnapOrGridPt()
    // compares, so a new one makes the next call search again even for the same point.
    return ValidScribble() ? std::exchange(mImpl->lastClick, point) : TGPoint();
}

// Saving

void TGDB::SetBeenSaved(bool saved)
{
    if (!ValidScribble())
        return;
    mImpl->beenSaved = saved;
    // Only saving clears the flag. Passing false leaves changedSinceSave as it was.
    if (saved)
        mImpl->changedSinceSave = false;
    PostStateChangeNotification__(QStringLiteral("TGDBBeenSavedChangeNotification"));
}

void TGDB::SetWasReadWhole(bool whole)
{
    if (ValidScribble())
        mImpl->wasReadWhole = whole;
}

void TGDB::SetLastSaveTime(double time)
{
    if (!ValidScribble())
        return;
    mImpl->lastSaveTime = time;
    PostStateChangeNotification__(QStringLiteral("TGDBLastSaveTimeChangeNotification"));
}

void TGDB::UpdateChangeCount(TGDocumentChange change)
{
    if (!ValidScribble())
        return;
    // A drawing may have no document. The notification below is posted in either case.
    if (const TGPtr<TGDBDocument> document = Document())
        document->UpdateChangeCount(change);
    PostStateChangeNotification__(QStringLiteral("TGDBChangedNotification"));
}

// Tables. The setters share the table; they do not copy it.

#define TG_TABLE(TYPE, NAME, FIELD)                                                                          \
    TGTableRef<TYPE> TGDB::NAME() const                                                                      \
    {                                                                                                        \
        return ValidScribble() ? mImpl->FIELD : nullptr;                                                     \
    }                                                                                                        \
    void TGDB::Set##NAME(TGTableRef<TYPE> table)                                                             \
    {                                                                                                        \
        if (ValidScribble()) {                                                                               \
            mImpl->FIELD = std::move(table);                                                                 \
            NoteChange();                                                                                    \
        }                                                                                                    \
    }

// A null table is accepted and stored, so null from a getter can mean either no table or no
// drawing. The setters do not compare, so setting the same table again still counts as a change.
TG_TABLE(TGPattern, PatternTable, patternTable)
TG_TABLE(TGPenRecord, PenTable, penTable)
TG_TABLE(TGLineEndType, ArrowTable, arrowTable)
TG_TABLE(TGDashedLine, DashTable, dashTable)
TG_TABLE(TGHatchRecord, HatchTable, hatchTable)
TG_TABLE(TGAttributeStyle, AttrStylesTable, attributeStylesTable)

TGTableRef<TGColor> TGDB::ColorTable() const
{
    return ValidScribble() ? mImpl->colorTable : nullptr;
}

void TGDB::SetColorTable(TGTableRef<TGColor> table)
{
    constexpr std::size_t kMostColors = 256;
    if (!ValidScribble())
        return;
    // Unlike the tables above, this one is copied, because it may be shortened below and the
    // caller's table must keep its size. Of 300 colors the drawing keeps the first 256, while the
    // caller still has 300. A null table removes the drawing's table.
    mImpl->colorTable = table ? std::make_shared<SharedResourceTable<TGColor>>(*table) : nullptr;
    if (table && table->size() > kMostColors)
        mImpl->colorTable->resize(kMostColors);
    NoteChange();
}

std::vector<TGTextStyleRecord>& TGDB::GetStyleTable()
{
    return ValidScribble() ? mImpl->textStyles : Missing<std::vector<TGTextStyleRecord>>();
}

MiscPalSettings& TGDB::ToolSettings()
{
    // Unlike the object in Missing(), this one is not reset, so values written to it remain for
    // later calls.
    static MiscPalSettings none;
    return ValidScribble() ? mImpl->toolSettings : none;
}

const TGTextStyleRecord& TGDB::CurrentTextAttributes() const
{
    // Callers get it as const and can't alter it, so it needs no reset.
    static const TGTextStyleRecord none;
    return ValidScribble() ? mImpl->currentTextAttributes : none;
}

void TGDB::SetCurrentTextAttributes(const TGTextStyleRecord& attributes)
{
    if (!ValidScribble())
        return;
    // The attributes are replaced without NoteChange(), so choosing another text style does not
    // mark the drawing as changed.
    mImpl->currentTextAttributes = attributes;
    PostStateChangeNotification__(QStringLiteral("TGDBCurrentTextAttributesChangedNotification"));
}

// Dimensions

TGDimensionSettings& TGDB::DimSetup()
{
    // Edits through this reference skip the change mark and the notifications that
    // SetDimensionSetup() provides.
    return ValidScribble() ? mImpl->dimensionSetup : Missing<TGDimensionSettings>();
}

void TGDB::SetDimensionSetup(const TGDimensionSettings& settings)
{
    if (!ValidScribble())
        return;
    mImpl->dimensionSetup = settings;
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBDimensionSetupChangedNotification"));
    // gDimSettings mirrors the settings of the active drawing. It is updated before the second
    // notification, so observers of that one can read the global. Other drawings leave it alone.
    if (ActiveDrawingWindow() == this) {
        gDimSettings = settings;
        PostStateChangeNotification__(QStringLiteral("TGDimensionSetupChangedNotification"));
    }
}

// Symbols and guide lines

TGObjectList TGDB::SymbolList() const
{
    return ValidScribble() ? mImpl->symbols : TGObjectList();
}

void TGDB::SetSymbolList(TGObjectList list)
{
    if (!ValidScribble())
        return;
    // The owner has to be set before the move, since the parameter no longer holds the list
    // afterwards.
    list.SetOwner(this);
    mImpl->symbols = std::move(list);
    NoteChange();
    PostStateChangeNotification__(QStringLiteral("TGDBSymbolListChangedNotification"));
}

long TGDB::SelectedSymbolIndex() const
{
    return ValidScribble() ? mImpl->selectedSymbol : -1;
}

void TGDB::SetSelectedSymbolIndex(unsigned long index)
{
    if (!ValidScribble())
        return;
    // Any index outside the list means no selection. With three symbols, 2 is stored as 2, but 3
    // becomes -1. A caller's -1 turns into the largest unsigned value and so ends up as -1 too.
    mImpl->selectedSymbol = index < mImpl->symbols.size() ? long(index) : -1;
    PostStateChangeNotification__(QStringLiteral("TGDBSSelectedSymbolChangedNotification"));
}

void TGDB::ClearReadList()
{
    if (ValidScribble())
        mImpl->symbolReadList.clear();
}

std::vector<TGSymbolDataRef>* TGDB::SymbolDataReadList()
{
    // Points to the drawing's own list, so callers can fill it directly; ClearReadList() empties
    // it.
    return ValidScribble() ? &mImpl->symbolReadList : nullptr;
}

TGObjectList TGDB::GuideLineList() const
{
    return ValidScribble() ? mImpl->guideLines : TGObjectList();
}

void TGDB::SetGuideLineList(TGObjectList list)
{
    if (!ValidScribble())
        return;
    list.SetOwner(this);
    mImpl->guideLines = std::move(list);
    NoteChange();
}

namespace {

// Deleted objects can still be in a list, so a list that is not empty proves nothing. The search
// stops at the first object that passes the test and is not deleted.
bool HasLive(const TGObjectList& list, TGObjectTest test)
{
    TGListIterator objects(list, false, test);
    while (objects.Prev())
        if (!objects.Object()->Deleted())
            return true;
    return false;
}

} // namespace

bool TGDB::HasGuideLines() const
{
    // Guide lines and guide grids share one list, and only the object test tells them apart. Grids
    // are stored as groups.
    return ValidScribble() && HasLive(mImpl->guideLines, &TGObject::GuidelineObjectTest);
}

bool TGDB::HasGuideGrids() const
{
    return ValidScribble() && HasLive(mImpl->guideLines, &TGObject::GroupObjectTest);
}
