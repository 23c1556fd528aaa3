/*
 * Replaces a straight line by the points of a repeating wave. ProfileOf() supplies the shape of
 * one period in fractions, and ConvertLineToWave() works out how many periods fit, scales and
 * turns the points, and builds an open polygon or Bézier object with the look of the line. The
 * sizes come from the job's own copy of the settings, through OnPaper().
 */
#include "TessagramPro/Tools/Freehand/WaveLineJob.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

// Initialized at compile time, so static objects in other files can refer to its values whatever
// the order in which the files are initialized.
constinit aWaveSet g2DWaveSet;

namespace {

/// The shape of a wave, in fractions of its period and height. Curves have three points for each node.
struct Profile
{
    TGObjectType kind;
    /// The period is half a wave, and every other one is below the line.
    bool swings;
    // Added once, before the first period. Each period then begins where the points before it
    // stopped, so `period` leaves out its own first node.
    std::vector<TGPoint> start;
    std::vector<TGPoint> period;
    // Added once, in the last period; stays empty if the period already ends on the line.
    std::vector<TGPoint> end = {};
};

// Takes half of each flat length as a fraction of the period. A wave of 144 with tops of 100 and
// gaps of 24 gives 0.347 and 0.083, so the tooth rises from 0.083 to 0.153, which is 10 units, and
// falls from 0.847 to 0.917. A flat length of zero gives one point instead of two equal ones.
Profile Rack(double halfTop, double halfBottom)
{
    Profile rack{TGObjectType::poly, false, {{0, 0}}, {}};
    if (halfBottom > 0)
        rack.period.push_back({halfBottom, 0});
    rack.period.push_back({0.5 - halfTop, 1});
    if (halfTop > 0)
        rack.period.push_back({0.5 + halfTop, 1});
    rack.period.push_back({1 - halfBottom, 0});
    if (halfBottom > 0)
        rack.end = {{1, 0}};
    return rack;
}

Profile ProfileOf(WaveForm form, double halfTop, double halfBottom)
{
    using enum TGObjectType;
    // clang-format off
    switch (form) {
    // The points of each node are the handle before it, the node and the handle after it. The last
    // handle is at -0.5 because the next half wave is on the other side.
    case WaveForm::wave:
        return {bez, true, {{-0.125, -0.5}, {0, 0}, {0.125, 0.5}},
                {{0.25, 1}, {0.5, 1}, {0.75, 1},
                 {0.875, 0.5}, {1, 0}, {1.125, -0.5}}};
    case WaveForm::zigZag:
        return {poly, true, {{0, 0}}, {{0.5, 1}}, {{1, 0}}};
    case WaveForm::rack:
        return Rack(halfTop, halfBottom);
    case WaveForm::frieze:
        return {poly, false, {{0, 0}},
                {{0, 1}, {2 / 3., 1}, {2 / 3., 0.5}, {1 / 3., 0.5}, {1 / 3., 0}, {1, 0}}};
    case WaveForm::oWave:
        return {bez, false, {{-0.165, 0}, {0, 0}, {0.165, 0}},
                {{0.321, 0.35}, {0.455, 0.68}, {0.574, 0.974},
                 {0.703, 1}, {0.778, 1}, {0.86, 1},
                 {0.925, 0.93}, {0.958, 0.788}, {0.88, 0.864},
                 {0.777, 0.764}, {0.759, 0.59}, {0.719, 0.21},
                 {0.825, 0}, {1, 0}, {1.165, 0}}};
    case WaveForm::tile:
        return {bez, false, {{-0.048, 0}, {0, 0}, {0.048, 0}},
                {{0.091, 0.082}, {0.102, 0.202}, {0.144, 0.668},
                 {0.309, 1}, {0.5, 1}, {0.69, 1},
                 {0.856, 0.668}, {0.898, 0.202}, {0.908, 0.082},
                 {0.951, 0}, {1, 0}, {1.048, 0}}};
    case WaveForm::scallop:
        return {bez, false, {{0, 0}, {0, 0}, {0.052, 0.584}},
                {{0.26, 1}, {0.5, 1}, {0.739, 1},
                 {0.947, 0.584}, {1, 0}, {1.052, 0.584}}};
    }
    // clang-format on
    Q_UNREACHABLE();
}

} // namespace

bool StandsOnLine(WaveForm form)
{
    // Depends on the order of WaveForm, and must agree with `swings` in the profiles: the forms up
    // to zigZag swing to both sides.
    return form > WaveForm::zigZag;
}

double WaveLineJob::OnPaper(double global, double onPaper) const
{
    // With ToScale off, the drawing isn't consulted for its scale.
    return mSet.ToScale ? ScaleToLocal(mDB, global) : onPaper;
}

TGObject WaveLineJob::ConvertLineToWave(const TGObject& line, bool flip) const
{
    constexpr double kMostPeriods = 32767;
    const auto [from, to] = line.Line();
    const double wave = OnPaper(mSet.WaveLgt, mSet.OnPWaveL);
    const double height = OnPaper(mSet.WaveAmp, mSet.OnPWaveA);
    // Must precede the divisions by `wave` below. The negated comparison also refuses a value that
    // is not a number.
    if (!(wave > 0) || SimilarPt(mDB, from, to))
        return {};
    if (!(height > 0))
        return line.Copy();

    const Profile profile = ProfileOf(mSet.TheWave, OnPaper(mSet.TopLength, mSet.OnPTopL) / 2 / wave,
                                      OnPaper(mSet.BotLength, mSet.OnPBotL) / 2 / wave);
    const double length = LineLength(from, to);
    const double wished = profile.swings ? wave / 2 : wave;
    // A swinging form needs two halves to show a whole wave. A line of 50 with a wave of 144 gets
    // 2 halves of 25 if they are stretched, or of 72 if not, which then reach beyond the line.
    const double count = std::max(WholeSteps(length, wished), profile.swings ? 2. : 1.);
    const double periods = std::min(count, kMostPeriods);
    // If the limit cuts the count, the periods are stretched even with Accordian off, so that they
    // still reach the end of the line.
    const double period = mSet.Accordian || periods < count ? length / periods : wished;
    const double reach = profile.swings ? height / 2 : height;
    const double angle = GetAngle(from, to);

    std::vector<TGPoint> points;
    const auto add = [&](const std::vector<TGPoint>& part, double index) {
        // In a swinging form the odd halves go below the line and `flip` has no effect. In the
        // others `flip` picks the side for all periods.
        const bool below = profile.swings ? std::fmod(index, 2) == 1 : flip;
        for (const TGPoint& each : part) {
            // The point is scaled and turned around (0, 0) first and moved to the start of the
            // line last; moving it earlier would swing it away from the line.
            TGPoint point((index + each.h) * period, each.v * (below ? reach : -reach));
            RotatePtAbout(point, angle, {});
            points.push_back(from + point);
        }
    };
    add(profile.start, 0);
    for (double index = 0; index < periods; ++index)
        add(profile.period, index);
    add(profile.end, periods - 1);
    if (mSet.TheWave == WaveForm::scallop)
        points.back() = points.end()[-2]; // it ends with a cusp, as it starts

    TGObject result = NewObjectLike(line, profile.kind);
    result.SetPolygonRef(TGPolygonRef(points));
    result.SetClosed(false);
    return result;
}
