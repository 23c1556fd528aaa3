#include "Figure.h"

#include "Outline.h"

#include <algorithm>
#include <cmath>

namespace People {
namespace {

constexpr double kInchesInUnit = 72;
/// People who are stretched more look fat or starved.
constexpr double kMostStretch = 0.1;
/// Nobody notices less than this.
constexpr double kHarmlessStretch = 0.04;

/// How a scene is changed from its row in the table to get closer to its width.
struct Adjustment
{
    /// Factor for strides, arm movements and the distances between people.
    double reach = 1;
    /// In degrees, toward the profile.
    double turn = 0;

    double Cost() const { return std::pow((reach - 1) / 0.5, 2) + std::pow(turn / 25, 2); }
};

/// The smallest adjustments first.
std::vector<Adjustment> Adjustments()
{
    std::vector<Adjustment> adjustments;
    for (int reach = 5; reach <= 16; ++reach) {
        for (int turn = -30; turn <= 30; turn += 6)
            adjustments.push_back({reach / 10.0, double(turn)});
    }
    std::ranges::stable_sort(adjustments, {}, &Adjustment::Cost);
    return adjustments;
}

Person Adjusted(Person person, Adjustment adjustment)
{
    for (Limb* limb : {&person.legs.left, &person.legs.right, &person.leftArm, &person.rightArm}) {
        for (Bone* bone : {&limb->upper, &limb->lower}) {
            if (limb->give != Give::kNone)
                (limb->give == Give::kSwing ? bone->swing : bone->spread) *= adjustment.reach;
        }
    }
    person.x *= adjustment.reach;
    person.turn += person.turn < 0 ? -adjustment.turn : adjustment.turn;
    return person;
}

Sketch SceneOf(const Figure& figure, Adjustment adjustment)
{
    Sketch scene = figure.thing ? figure.thing() : Sketch();
    for (const Person& person : figure.people)
        scene.Add(SketchOf(Adjusted(person, adjustment)));
    return scene;
}

/// The fraction by which the width must grow after scaling the scene to the figure's height.
double Stretch(const Figure& figure, const QRectF& bounds)
{
    return figure.width / figure.height * bounds.height() / bounds.width() - 1;
}

Sketch FittedScene(const Figure& figure)
{
    static const std::vector<Adjustment> adjustments = Adjustments();
    Sketch best;
    double least = INFINITY;
    for (const Adjustment adjustment : adjustments) {
        Sketch scene = SceneOf(figure, adjustment);
        if (const double stretch = std::abs(Stretch(figure, scene.Bounds())); stretch < least) {
            least = stretch;
            best = std::move(scene);
        }
        if (least <= kHarmlessStretch || figure.thing)
            break;
    }
    return best;
}

} // namespace

QPolygonF OutlineOf(const Figure& figure, QString& fault)
{
    const QPolygonF outline = TraceOutline(FittedScene(figure), figure.pointCount);
    if (outline.size() != figure.pointCount) {
        fault = outline.isEmpty() ? u"a piece floats"_qs : u"it has only %1 points"_qs.arg(outline.size());
        return {};
    }
    const QRectF bounds = outline.boundingRect();
    if (const double stretch = Stretch(figure, bounds); std::abs(stretch) > kMostStretch) {
        fault = u"its width would be stretched by %1 %"_qs.arg(qRound(100 * stretch));
        return {};
    }
    return QTransform::fromTranslate(figure.base.x(), figure.base.y())
        .scale(figure.width / kInchesInUnit / bounds.width(),
               -figure.height / kInchesInUnit / bounds.height())
        .translate(-bounds.center().x(), -bounds.top())
        .map(outline);
}

} // namespace People
