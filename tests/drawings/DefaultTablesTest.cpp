/*
 * Builds a drawing with a sample of each entry in seven default tables and compares its picture
 * with the stored one named "DefaultTables". The constructor of SampleSheet gives each table a
 * fixed place on the page, and the method for that table adds its samples from there in rows or a
 * grid. The samples go through Add into the current list of the drawing, which the test then
 * renders. A changed, added or removed default therefore shows as a difference in the picture.
 */
#include "Harness/Pictures.h"
#include "Harness/SavedDrawing.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"

namespace {

/// Draws a sample of every entry in a drawing's default tables.
class SampleSheet
{
public:
    SampleSheet()
    {
        // The places below are chosen for this width. The colors, for example, start at 660 and
        // take 6 columns of 28 units, so their last cell ends at 660 + 168 - 4 = 824.
        mDB.SetDrawingSize({842, 595}); // A4
        Pens({20, 20});
        Dashes({140, 20});
        Arrows({360, 20});
        Styles({520, 20});
        Colors({660, 20});
        Patterns({20, 320});
        Hatches({165, 320});
    }

    TGDB& Drawing() { return mDB; }

private:
    static constexpr double kRow = 12;

    // Returns the object in the list, not the argument, so callers can go on changing the sample
    // that will be drawn. They finish with it before they add the next one.
    TGObject& Add(TGObject object) { return *mDB.CurrentList().Append(&mDB, object); }
    TGObject& Line(const TGPoint& from, double length, double weight = 0.5)
    {
        TGObject line(TGObjectType::line);
        line.SetLine({from, from + TGPoint(length, 0)});
        line.SetLineWidth(weight);
        return Add(line);
    }
    /// Adds a cell of a grid, with gaps of 4 units.
    TGObject& Field(const TGPoint& corner, const TGPoint& size, size_t index, size_t columns)
    {
        // Index 7 in 5 columns gives column 2 and row 1. With cells of 28 units the field then
        // starts 56 to the right of the corner and 28 below it.
        const TGPoint place(double(index % columns), double(index / columns));
        TGObject field(TGObjectType::rect);
        field.SetDataRect(
            TGRect(corner + place * size, corner + (place + TGPoint(1, 1)) * size - TGPoint(4, 4)));
        field.SetPenPattern(kNonePat());
        field.SetFillPattern(kNonePat());
        return Add(field);
    }
    void Label(const QString& text, const TGPoint& baseline)
    {
        TGObject label;
        CreateTextObject(text, 7, false, false, 0, baseline, label);
        Add(label);
    }

    void Pens(TGPoint place)
    {
        for (const auto& pen : *mDB.PenTable()) {
            Line(place, 50, pen->PenSize());
            Label(pen->PenString(), place + TGPoint(58, 2));
            place.v += kRow;
        }
    }
    void Dashes(TGPoint place)
    {
        for (const auto& dash : *mDB.DashTable()) {
            Line(place, 120).SetDash(dash);
            Line(place + TGPoint(130, 0), 70, 1.4).SetDash(dash);
            place.v += kRow;
        }
    }
    void Arrows(TGPoint place)
    {
        for (const auto& arrow : *mDB.ArrowTable()) {
            for (const double weight : {0.5, 1.4}) {
                TGObject& line = Line(place + TGPoint(weight > 1 ? 70 : 0, 0), 55, weight);
                line.SetArrow1(arrow);
                line.SetArrow2(arrow);
                line.SetArrowAtStart(true);
                line.SetArrowAtEnd(true);
            }
            place.v += 1.5 * kRow;
        }
    }
    void Styles(TGPoint place)
    {
        for (const auto& style : *mDB.AttrStylesTable()) {
            // DoAttrStyle is not told which object to change but works on the selection, so the
            // new field must be the only one selected. Otherwise the samples of earlier styles
            // would change too.
            mDB.UnselectAll();
            TGObject& field = Field(place, {50, 16}, 0, 1);
            field.SetSelected(true);
            mDB.InvalSelectionInfo();
            DoAttrStyle(&mDB, *style);
            Label(style->Name(), place + TGPoint(54, 8));
            place.v += 1.5 * kRow;
        }
        mDB.UnselectAll();
    }
    void Colors(const TGPoint& place)
    {
        for (size_t i = 0; i < mDB.ColorTable()->size(); ++i) {
            // Color 1 gets index 6, which is below color 0, and color 17 gets index 7, the second
            // cell of the second row. This has room for 96 colors, 16 in each of 6 columns.
            TGObject& field =
                Field(place, {28, 17}, i % 16 * 6 + i / 16, 6); // in columns, as the menus show them
            field.SetFillPattern(kBlackPat());
            field.SetFillColor((*mDB.ColorTable())[i]);
        }
    }
    void Patterns(const TGPoint& place)
    {
        for (size_t i = 0; i < mDB.PatternTable()->size(); ++i)
            Field(place, {28, 28}, i, 5).SetFillPattern((*mDB.PatternTable())[i]);
    }
    void Hatches(const TGPoint& place)
    {
        for (size_t i = 0; i < mDB.HatchTable()->size(); ++i) {
            TGObject& field = Field(place, {65, 62}, i, 10);
            // Field leaves a cell without pen and fill. Hatches get their pen back, while colors
            // and patterns show by their fill alone.
            field.SetPenPattern(kBlackPat());
            field.SetHatch((*mDB.HatchTable())[i]);
        }
    }

    TGDB mDB;
};

} // namespace

TEST(DefaultTables, OfferWhatADraughtsmanNeeds)
{
    SampleSheet sheet;
    EXPECT_TRUE(MatchesPicture(Picture(sheet.Drawing()), "DefaultTables"));
}
