// The aids that a drawing shows, its background, and the origin of its coordinates.

#include "Tessagram/Dialogs/DrawingSetup/DrawingSetupPane.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Drawing/RulerRec.h"

#include <cmath>

namespace {

// Builds a form whose rows each pair a way to read a value from the drawing with a way to store
// it, so the view keeps no copy of the settings. The constructor lays out the rows in the order in
// which they are shown. Simple switches go straight to a getter and a setter of the drawing, while
// values that are part of its unit record are stored through ChangeUnits. A point is shown as two
// length fields, each of which rereads and stores the whole point.
class TGDrawingSetupShowView : public DrawingSetupPane
{
public:
    TGDrawingSetupShowView() : DrawingSetupPane("TGDrawingSetupShowView")
    {
        addAids();
        addBackground();
        slider({"thinLinesSlider", "Thinnest line:"}, &TGDB::MinimumThinLine, &TGDB::SetMinimumThinLine)
            .Tip("Thinner lines are shown this wide");
        group({"coordinates", "Coordinates"}, [this] { addCoordinates(); });
    }

private:
    void addAids()
    {
        setting({"rulers", "Rulers"}, &TGDB::RulerOn, &TGDB::SetRulerOn);
        setting({"guidelines", "Guide lines"}, &TGDB::GuidelinesVisible, &TGDB::SetGuidelinesVisible);
        setting({"gridlines", "Grid lines"}, &TGDB::GridOn, &TGDB::SetGridOn);
        // This flag belongs to the unit record and not to the drawing itself, so it is written
        // through ChangeUnits, with a change that leaves the rest of the record as it was.
        check(
            {"units", "Unit names"}, [](TGDB& db) { return db.DefaultUnits().ShowUnits(); },
            [](TGDB& db, bool on) {
                ChangeUnits(db, [on](TGUnitRecord& units) { units.SetShowUnits(on); });
            });
        setting({"showLocation", "Position of the pointer"}, &TGDB::ShowPosition, &TGDB::SetShowPosition);
        setting({"pageBreaks", "Page breaks"}, &TGDB::PageBreaksOn, &TGDB::SetPageBreaksOn);
        setting({"WYSIWYGLineWeights", "Line weights as printed"}, &TGDB::WYSIWYG, &TGDB::SetWYSIWYG);
    }

    void addBackground()
    {
        line({"background", "Background:"}, [this] {
            setting({"blackBackground", "Custom color"}, &TGDB::UseCustomBackgroundColor,
                    [](TGDB& db, bool on) { db.SetUseCustomBackgroundColor(on); });
            colorWell(
                "backgroundColorWell", [](TGDB& db) { return db.CustomBackgroundColor()->Color(); },
                [](TGDB& db, const Platform::Color& color) {
                    // Picking a color also switches the custom background on, so the color takes
                    // effect without ticking the check box first.
                    db.SetUseCustomBackgroundColor(true);
                    db.SetCustomBackgroundColor(TGSharedResource<TGColor>(TGColor(color)));
                })
                .Tip("Background color");
        });
    }

    void addCoordinates()
    {
        setting({"flipVerticalAxis", "Flip the vertical axis"}, &TGDB::VerticalAxisFlipped,
                &TGDB::SetVerticalAxisFlipped);
        // The origin is read from the ruler but written to the unit record, so both halves must
        // keep meaning the same point.
        point(
            {"origin", "Origin:"}, [](TGDB& db) { return db.GetRuler()->ZeroPt(); },
            [](TGDB& db, TGPoint origin) {
                ChangeUnits(db, [&](TGUnitRecord& units) { units.SetZeroPt(origin); });
            });
        setting({"globalCoordinates", "Global coordinates"}, &TGDB::ShowGlobalCoordinates,
                &TGDB::SetShowGlobalCoordinates);
        // The name passed to IsOn() must stay the same as that of the check box above.
        point({"globalOrigin", "Global origin:"}, &TGDB::GetGlobalCordPt, &TGDB::SetGlobalCordPt)
            .EnabledWhen([this] { return IsOn("globalCoordinates"); });
    }

    /// Coordinates are relative to the top left corner of the drawing.
    FormRow& point(const FormName& name, const std::function<TGPoint(TGDB&)>& read,
                   const std::function<void(TGDB&, TGPoint)>& store)
    {
        // This helper and the builder below capture by reference, so line() has to run the builder
        // before point() returns. The functions handed to the row copy `read`, `store` and `axis`
        // instead, because they are used later.
        const auto coordinate = [&](QChar letter, double TGPoint::*axis, const char* tip) {
            const auto storeCoordinate = [=](TGDB& db, double value) {
                // The point is read again at the time of storing, so the other coordinate keeps
                // its current value: with an origin of (10, 20), typing 15 for X stores (15, 20).
                TGPoint changed = read(db);
                changed.*axis = value;
                store(db, changed);
                DidChange(db);
            };
            length(
                name.outlet + letter, [=](TGDB& db) { return double(read(db).*axis); }, storeCoordinate)
                .InUnits([this] { return DefaultUnits(); })
                .Accepts([](double value) { return std::abs(value) <= kMaxCoordinate; })
                .Tip(tip);
        };
        return line(name, [&] {
            coordinate(u'X', &TGPoint::h, "From the left edge of the drawing");
            coordinate(u'Y', &TGPoint::v, "From the top edge of the drawing");
        });
    }
};

const Inspector<TGDrawingSetupShowView> kShow(TGAssignedUUID::drawingSetupShowID);

} // namespace
