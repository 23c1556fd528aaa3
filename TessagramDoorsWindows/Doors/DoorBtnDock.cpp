/*
 * Draws a dock with one button, whose icon is a small plan of the door in gDoorSet. The icon is
 * built from two wall ends and the leaves between them, and is computed anew from the settings
 * when the button is painted. Under the pointer, two colored halves with gears replace it.
 * SetUpDoorBtnDock creates the one shared dock and ShutDownDoorBtnDock destroys it, so the global
 * pointer is null before the first and after the second.
 */
#include "TessagramDoorsWindows/Doors/DoorBtnDock.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramDoorsWindows/Doors/DoorSettings.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconPaths.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

std::unique_ptr<DoorBtnDock> gDoorBtnDock;

namespace {

FernDoorButton TheButton()
{
    return {2, ButtonFace::kSegmentWidth, {2 * ButtonFace::kSegmentWidth, BaseButtonDock::kButtonHeight}};
}

// The icon is built around the center of the button, with y pointing down.

constexpr double kFace = 1.5;
constexpr double kLeaf = 8;

// Mirrors at x = 0, the middle of the button, so whatever is added to a path after this call stays
// on one side.
void AddMirrorImage(QPainterPath& path)
{
    path.addPath(QTransform::fromScale(-1, 1).map(path));
}

/// The left leaf of a hinged, folding or pocket door.
QPainterPath OneLeaf(const aDoorSet& set, double jamb)
{
    const TGPoint hinge(jamb, kFace);
    const double open = set.OpenDegrees();
    QPainterPath leaf;
    if (set.DoorType == kHingedDoor) {
        // The arc is joined to the hinge by a straight line, which is the open leaf; the arc then
        // swings back to the closed position. With the jamb at -4 and 90 degrees, the leaf goes up
        // from (-4, 1.5) to (-4, -6.5) and the arc ends at (4, 1.5).
        leaf.moveTo(hinge);
        leaf.arcTo(QRectF(jamb - kLeaf, kFace - kLeaf, 2 * kLeaf, 2 * kLeaf), open, -open);
    } else if (set.DoorType == kPocketDoor) {
        // At y = 3 the leaf lies in the middle of the wall, which reaches from 1.5 to 4.5. It
        // shows 2 units in the opening and hides 6 in the wall.
        DrawPathLine(leaf, {jamb + 2, 3}, {jamb + 2 - kLeaf, 3});
    } else if (set.DoorAngle < kOpen90) {
        // The second half turns back by the same angle, so its tip returns to the level of the
        // hinge.
        const TGPoint fold = RadialPt(hinge, open, kLeaf / 2);
        DrawPathLine(leaf, hinge, fold);
        leaf.lineTo(RadialPt(fold, -open, kLeaf / 2));
    } else {
        // From 90 degrees on, the halves lie folded together and are drawn as two parallel
        // strokes.
        for (const double x : {jamb, jamb + 2})
            DrawPathLine(leaf, {x, kFace}, {x, kFace - kLeaf / 2});
    }
    return leaf;
}

QPainterPath Leaves(const aDoorSet& set, double jamb)
{
    QPainterPath leaves;
    // This relies on the order of the door types: those up to kPocketDoor have leaves at the
    // jambs. A type that no branch names gives an empty path, and the icon shows just the wall.
    if (set.DoorType <= kPocketDoor) {
        leaves = OneLeaf(set, jamb);
        if (set.NbrDoors > 1)
            AddMirrorImage(leaves);
    } else if (set.DoorType == kOverheadDoor) {
        DrawPathLine(leaves, {-5, -0.5}, {5, -0.5});
    } else if (set.DoorType == kSlidingDoor && set.NbrDoors == 3) {
        DrawPathLine(leaves, {-4, 2.5}, {-2, 2.5});
        DrawPathLine(leaves, {4, 2.5}, {2, 2.5});
        DrawPathLine(leaves, {-2, 3.5}, {2, 3.5});
    } else if (set.DoorType == kSlidingDoor) {
        DrawPathLine(leaves, {-4, 2.5}, {0, 2.5});
        DrawPathLine(leaves, {4, 3.5}, {0, 3.5});
    }
    return leaves;
}

QPainterPath DoorIcon(const aDoorSet& set, double width)
{
    // A pair needs an opening of 16 instead of 8, so that two leaves of 8 meet in the middle: -8 +
    // 8 = 0. A single leaf reaches from -4 to the other jamb at 4.
    const double jamb = set.DoorType <= kPocketDoor && set.NbrDoors > 1 ? -kLeaf : -kLeaf / 2;
    // The wall stops 3.5 short of the edge of the cell: at a width of 40, it starts at -16.5.
    const double end = 3.5 - width / 2;
    QPainterPath icon;
    icon.addPolygon(QPolygonF({{end, kFace}, {jamb, kFace}, {jamb, 4.5}, {end, 4.5}}));
    AddMirrorImage(icon);
    // Added after the mirroring, since a single leaf must appear on one side only.
    icon.addPath(Leaves(set, jamb));
    return icon;
}

} // namespace

void FernDoorButton::Draw(FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot)
{
    constexpr double kCornerDiameter = 6;
    const StContextState state(env.Context());
    const QRectF body = TransformOrIdentity(transform).mapRect(rect);
    if (hot) {
        QRectF half(body.topLeft(), QSizeF(body.width() / 2, body.height()));
        for (const RGBColor color : {gEnglishMeasureRGB, gMetricMeasureRGB}) {
            env.SetFillColor(color);
            env.PaintRoundRect(half, kCornerDiameter);
            env.DrawMiniGear(half, nullptr, QIcon::Selected);
            half.translate(half.width(), 0);
        }
        return;
    }
    env.DrawButtonBackground(false, body, nullptr);
    const auto paint = [](FernQuartzEnv ink, const QRectF& cell) {
        ink.SetStdPenSize();
        ink.AddPath(DoorIcon(gDoorSet, cell.width()).translated(cell.center()));
        ink.Stroke();
    };
    env.DrawPicture(ButtonSegment{.painter = paint}.Icon(), body);
}

DoorBtnDock::DoorBtnDock()
{
    AddButton(TheButton());
}

void DoorBtnDock::DrawButtons(const TGRect& view, ButtonPick pick, Platform::GraphicsContext* context,
                              const QTransform* transform)
{
    constexpr double kMargin = 10, kShelfHeight = 21.5;
    FernQuartzEnv env(context);
    const QRectF box = FirstButtonCGBox(view);
    // The dock extends 10 beyond the button's left edge, measured from the middle of the view:
    // with the middle at 400 and the edge at 360, the distance is 50.
    env.DrawButtonDock(view, view.MidPt().h - box.left() + kMargin, transform, kShelfHeight);
    TheButton().Draw(env, box.translated(ButtonGap(), 0), transform, pick.button == 0);
}

void SetUpDoorBtnDock()
{
    // A repeated call keeps the existing dock.
    if (!gDoorBtnDock)
        gDoorBtnDock = std::make_unique<DoorBtnDock>();
}

void ShutDownDoorBtnDock()
{
    gDoorBtnDock.reset();
}
