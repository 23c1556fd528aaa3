// Labels a line like a survey plan, with its length above and its direction below. The line is defined by two
// clicks, or by Alt-clicking an edge.

#include "Platform/Text/TextAttributes.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Dimension/MeasuringTool.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <numbers>

namespace {

/// Clockwise, and chosen so that text is never upside down. Text on a vertical line is read from the right.
double ReadableAngle(const TGLine& line)
{
    const TGPoint along = line.p2 - line.p1;
    // A line within kCoincidence of vertical is judged by its vertical part alone, so a tiny
    // sideways error cannot flip its text. Both directions of a vertical line give 3/2 pi.
    const bool isBackwards = std::abs(along.h) < kCoincidence ? along.v > 0 : along.h < 0;
    const double angle = isBackwards ? std::atan2(-along.v, -along.h) : std::atan2(along.v, along.h);
    // Brings the angle into the range from 0 to 2 pi. An offset of (10, -10) gives -pi/4, which
    // becomes 7/4 pi. For (-10, 0), atan2 gets -0.0 and returns -0.0, which std::abs turns into 0.
    return angle < 0 ? angle + 2 * std::numbers::pi : std::abs(angle);
}

class TGSurveyDimensionToolDelegate : public MeasuringTool<TGBuiltInToolDelegate>
{
public:
    void firstPointEntered() override
    {
        MeasuringTool::firstPointEntered();
        // Set again at each first point, so an edge from an earlier use cannot linger. If Alt
        // finds no edge, the tool goes on with two clicks.
        mFace = tool()->initiatingEvent().modifiers & Platform::Event::Alt ? faceAt(0) : std::nullopt;
    }
    // An edge supplies both ends, so one click is enough.
    bool isDone() override { return mFace || placed() >= 2; }
    bool setsPlaces() const override { return true; }

    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        if (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion)
            return {};
        const TGLine line = mFace.value_or(TGLine(point(0), point(1)));
        SayWhichScaleCounts(*db());
        showTicks({line.p1, line.p2});
        showLine(line.p1, line.p2);
        // Equal ends have no direction to label. The ticks still show where the point is.
        return line.p1 == line.p2 ? TGObjectList() : createSurveyDimensionObjectsWithLine(line);
    }

private:
    TGObjectList createSurveyDimensionObjectsWithLine(const TGLine& line) const
    {
        TGTextStyleRecord style = GetToolTextAttributes(db(), CurrentTool());
        style.SetFontColor(CurrentTool()->PenColor());
        const double angle = ReadableAngle(line);
        // Each label is made level, shifted straight up or down from the middle of the line, and
        // then turned about that middle. The shift thereby becomes perpendicular to the line,
        // whatever its angle.
        const auto label = [&](const QString& text, double baseline) {
            TGObject object;
            CreateTextObject(text, style, Platform::TextAlignment::Center,
                             line.MidPt() + TGPoint(0, baseline), TextBaseLoc::baselineCenter, object);
            RotateObj(db(), &object, angle, line.MidPt());
            ApplyToolAttributesToObject(object);
            // Text on a fill of its own color would be unreadable.
            if (object.FillColor() == style.FontColor()) // the shared fill color is meant for shapes
                object.SetFillColor(kWhiteColor());
            return object;
        };
        const Platform::Font& font = style.Font();
        const TGUnitRecord units = db()->EffectiveUnits();
        constexpr double kTurn = 2 * std::numbers::pi;
        // The angle is clockwise, the label counterclockwise: 7/4 pi is shown as pi/4. Without
        // fmod, an angle of 0 would be shown as a full turn.
        return listOf({label(UnitsToString(units, line.Length()), font.Descent() - font.Leading()),
                       label(AngleToString(units, std::fmod(kTurn - angle, kTurn)), font.Ascent())});
    }

    std::optional<TGLine> mFace;
};

using TGSurveyDimensionTool = TGToolWith<TGSurveyDimensionToolDelegate>;

const BuiltInTool kSurvey(surveyDimensionToolID, kDimensionAttributes, TGSurveyDimensionTool::tool);

} // namespace
