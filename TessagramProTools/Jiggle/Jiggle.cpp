/*
 * Moves, rotates and recolors the selected objects at random, by the settings in gJiggleSet. One
 * menu command does this at once, the other opens a dialog that only edits the settings. For an
 * object, HandleJiggle draws a Jolt, shifts the object, rotates it if asked, and leaves its colors
 * to a JiggleNoiseJob. The two halves of a dual dimension share one Jolt, so they stay together.
 */
#include "TessagramProTools/Jiggle/Jiggle.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Dialogs/LengthsInStep.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/RandomNumbers.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramProTools/Jiggle/NoiseChart.h"
#include "TessagramProTools/MenuCommand.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

aJiggleRec gJiggleSet;

namespace {

// Stands after gJiggleSet because objects in one source file are initialized in the order of their
// definitions.
const StoredSetting kStored("JiggleSet", gJiggleSet);

/// Returns how far to move the span low–high back into the range. If it is too long for the range, the low
/// end counts.
double BackInto(double low, double high, double from, double to)
{
    // In the range 0 to 100, a span from -5 to 20 gives 5, one from 90 to 110 gives -10, and one
    // that lies inside gives 0.
    if (low < from)
        return from - low;
    return high > to ? to - high : 0;
}

struct Jolt
{
    TGPoint shift;
    double degrees;
    TGPoint centre; ///< after the object was moved
};

Jolt RandomJolt(TGPtr<TGDB> db, const TGObject& object)
{
    const TGPoint shift = gJiggleSet.GetJiggleDXDY(db, object);
    // The bounds are read before the object moves, so the shift is added to get the later centre.
    return {shift, GetRandom(360), object.Bounds(db).MidPt() + shift};
}

bool HasSelectionToChange(TGPtr<TGDB> db)
{
    // Uses the same selection filter as HandleJiggle, so the command is of use just when there is
    // an object it would visit.
    return TGObjectIterator(db, false, SelectedUnlockedNonRefObjs, RequestedLayers).Next();
}

void DoJiggleDialog(TGPtr<TGDB> db)
{
    FWDialog dialog(db, GetLocalizedNSString(u"Jiggle"_qs));
    aJiggleRec& set = dialog.Edit(gJiggleSet);
    // The labels stand in the order of the JiggleType values, as those of the color choice below
    // follow aColorNoiseMode. Keep them in step.
    dialog.choice({"mJiggleTypeBtn", "Shift:"}, {"None", "Sideways", "Up and Down", "Both"}, set.mJiggleType);
    const auto moves = [&set] { return set.mJiggleType != JiggleType::none; };
    dialog.radio({"mModeBtns", "At most:"}, {"A distance", "A percentage of the size"}, set.mJiggleMode)
        .EnabledWhen(moves);
    const LengthsInStep distance(db, set.mMaxJiggle, set.mOPMaxJiggle);
    dialog.ScaledLength("Distance:", set.mToScale, distance.toScale, distance.onPaper, set.mSizeUnit)
        .EnabledWhen([&set, moves] { return moves() && set.mJiggleMode == JiggleMode::absolute; });
    // A negative entry loses its sign, which fits the lower limit of 0 in Keys.
    dialog
        .Real("Percent:", {[&set] { return set.mJigPercent; },
                           [&set](double percent) { set.mJigPercent = std::abs(percent); }})
        .EnabledWhen([&set, moves] { return moves() && set.mJiggleMode == JiggleMode::relativeToSize; });
    dialog.check({"mRandomRotateBtns", "Rotate each object"}, set.mRandomRotate);
    dialog.choice({"mNoiseModeBtn", "Vary colors:"}, {"None", "Pen", "Fill", "Pen and Fill"},
                  set.mColorNoiseMode);
    AddNoiseChart(dialog, set.mColorNoiseMode, set.mNoiseAmt, set.mBritNoiseAmt);
    dialog.RunDialog();
    // Comes after the dialog has closed, so the user can pass through a state with everything off
    // while still choosing.
    gJiggleSet.CheckSettings();
}

const MenuCommand
    kJiggle({.place = 6, .title = "Jiggle", .run = HandleJiggle, .isOfUse = HasSelectionToChange});
const MenuCommand kJiggleOptions({.place = 7, .title = "Jiggle…", .run = DoJiggleDialog});

} // namespace

void aJiggleRec::Keys(SettingKeys& key)
{
    // The upper limits of the enum settings are their last values, such as 3 for JiggleType::both.
    // A new enumerator needs a new limit here.
    key("JiggleType", mJiggleType, 0, 3);
    key("JiggleMode", mJiggleMode, 0, 1);
    key.AboveZero("MaxJiggle", mMaxJiggle);
    key.AboveZero("OPMaxJiggle", mOPMaxJiggle);
    key("ToScale", mToScale);
    key("JigPercent", mJigPercent, 0);
    key("SizeUnit", mSizeUnit);
    key("RandomRotate", mRandomRotate);
    key("ColorNoiseMode", mColorNoiseMode, 0, 3);
    key("NoiseAmt", mNoiseAmt, kLeastNoiseAmount, kMostNoiseAmount);
    key("BrightnessNoiseAmt", mBritNoiseAmt, kLeastNoiseAmount, kMostNoiseAmount);
}

void aJiggleRec::CheckSettings()
{
    if (mJiggleType == JiggleType::none && !mRandomRotate && mColorNoiseMode == aColorNoiseMode::none)
        mJiggleType = JiggleType::both;
}

TGPoint aJiggleRec::GetJiggleDXDY(TGPtr<TGDB> db, const TGObject& object) const
{
    if (mJiggleType == JiggleType::none)
        return {};
    const TGRect bounds = object.Bounds(db);
    // An object 200 wide and 100 high has a mean size of 150, so 10 percent gives 15.
    const double share = mJigPercent / 100 * (bounds.Width() + bounds.Height()) / 2;
    const double most = mJiggleMode == JiggleMode::relativeToSize ? share
                        : mToScale                                ? ScaleToLocal(db, mMaxJiggle)
                                                                  : mOPMaxJiggle;
    // Drawing a direction and a distance limits the length of the shift itself, not each
    // coordinate. Clearing one coordinate afterwards can only shorten it.
    const double direction = GetRandom(360);
    TGPoint shift = RadialPt({}, direction, GetRandom(most));
    if (mJiggleType == JiggleType::horizontal)
        shift.v = 0;
    if (mJiggleType == JiggleType::vertical)
        shift.h = 0;
    // The correction comes last and acts on both axes, even on one that was cleared above. With a
    // sheet 1000.5 wide, an object that would reach from 950 to 1010 is moved back by 10. The
    // corrected shift can therefore be longer than the chosen maximum.
    const TGRect moved = bounds + shift;
    const TGPoint sheet = db->DrawingSize();
    return shift + TGPoint(BackInto(moved.left, moved.right, 0, std::floor(sheet.h)),
                           BackInto(moved.top, moved.bottom, 0, std::floor(sheet.v)));
}

void HandleJiggle(TGPtr<TGDB> db)
{
    const JiggleNoiseJob noise(gJiggleSet.mColorNoiseMode, gJiggleSet.mNoiseAmt, gJiggleSet.mBritNoiseAmt);
    const TGGesture step(db);
    std::vector<std::pair<TGObjectSpec, Jolt>> otherHalves; // of dual dimensions; they change alike
    const bool changed = ChangeSelected(db, SelectedUnlockedNonRefObjs, [&](const TGObjectSpec& spec) {
        TGObject& object = *spec;
        // The first half of a pair finds no entry, draws a jolt and notes it under its partner.
        // When the partner's turn comes, it finds that entry and repeats the same shift, angle and
        // centre instead of drawing new ones.
        const auto known = std::ranges::find(otherHalves, spec, &std::pair<TGObjectSpec, Jolt>::first);
        const Jolt jolt = known == otherHalves.end() ? RandomJolt(db, object) : known->second;
        if (const TGObjectSpec other = OtherOfPair(spec.List(), object))
            otherHalves.push_back({other, jolt});
        // Must come before the rotation, since jolt.centre is where the object's centre lies after
        // the shift.
        object.Offset(db, jolt.shift);
        if (gJiggleSet.mRandomRotate)
            RotateTheObj(db, &object, jolt.degrees, jolt.centre);
        noise.JiggleTheColor(object);
    });
    if (changed)
        PlaySquiggleSnd();
}
