/*
 * Builds the options of Linear Repeat: a spacing that can be typed at the drawing's scale or on
 * paper, five preset buttons, and the favorites. The spacing fields and presets both go through
 * the setters of aRepeatSet, which keep the two lengths in step.
 */
#include "TessagramProTools/LinearRepeat/LinearRepeatDialog.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Text/UnitText.h"
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/PaperUnits.h"

LinearRepeatDialog::LinearRepeatDialog(TGPtr<TGDB> db)
    : FWDialog(db, GetLocalizedNSString(u"Linear Repeat"_qs))
{
    // The favorites are read before AddRows, which needs them to build their rows.
    mSetup.ReadIn();
    aRepeatSet& set = Edit(gRepeat);
    ScaledLength({"mOffsetText", "Spacing:"}, set.ToScale,
                 {[&set] { return set.Length; }, [&set, db](double typed) { set.SetLength(db, typed); }},
                 {[&set] { return set.OnPaperL; }, [&set, db](double typed) { set.SetOnPaperL(db, typed); }},
                 set.SizeUnit);
    AddPresets();
    mSetup.AddRows(*this);
    Help([db] { ShowToolHelp(db); });
}

void LinearRepeatDialog::AddPresets()
{
    constexpr int kPresets = 5;
    constexpr double kInches = 0.05;
    const TGUnitRecord onPaper = PaperUnits();
    // Presets are multiples of this step: 0.05 to 0.25 inch, or 1 to 5 mm, depending on the paper
    // units.
    const double step = onPaper.IsInches() ? Inches2Points(kInches) : Millimeters2Points(1);
    line({"presets", "On paper:"}, [this, step, onPaper] {
        for (int number = 1; number <= kPresets; ++number) {
            const auto choose = [this, step, number] {
                gRepeat.SetOnPaperL(db(), step * number);
                // Without this, a spacing that was to scale would go on using Length instead of
                // the chosen paper length.
                gRepeat.ToScale = false;
                PlayClosePolySnd();
            };
            button({u"mRepeat%1Btn"_qs.arg(number), UnitsToAccurateString(onPaper, step * number)}, choose)
                .Tip(u"Reset"_qs);
        }
    });
}
