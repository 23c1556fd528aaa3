/*
 * Draws the elements of help pictures, such as shapes, guides, angles and numbered clicks, on a
 * sheet of fixed size. BaseHelpView runs a picture function on that sheet, scaled to fit the view.
 */
#include "TessagramPro/Dialogs/HelpPicture.h"

#include "Kitextras/Colors.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Docks/DockLook.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Object/TGObject.h"

using DockLook::kBlue;
using DockLook::Rgb;

void HelpPicture::Figure(TGPoint corner, double angle, Role role)
{
    // An L shape, 38 wide and 32 high, with its corner at the origin. Negative y is upward here.
    const QPolygonF outline({{0, 0}, {38, 0}, {38, -12}, {14, -12}, {14, -32}, {0, -32}, {0, 0}});
    QPainterPath path;
    // The outline is rotated about its own corner and then moved into place. The minus makes
    // positive angles counterclockwise, since y points down.
    path.addPolygon(QTransform::fromTranslate(corner.h, corner.v).rotate(-angle).map(outline));
    path.closeSubpath();
    mEnv.SetStdPenSize();
    mEnv.SetPenColor(role == original ? Platform::Colors::Black : kBlue);
    mEnv.SetFillColor(role == original ? Rgb(216, 216, 216) : Rgb(222, 236, 254));
    mEnv.AddPath(path);
    mEnv.StrokeFill();
}

void HelpPicture::Object(TGObject object, Role role)
{
    SetObjectPenColor(role == original ? kBlackRGB : ToRGBColor(kBlue), object);
    mEnv.DrawObj(object);
}

void HelpPicture::Line(TGPoint from, TGPoint to, Role role)
{
    TGObject line(TGObjectType::line);
    line.SetLinePts(from, to);
    Object(line, role);
}

void HelpPicture::Guide(TGPoint from, TGPoint to)
{
    // Keeps the gray and the dashes from reaching whatever is drawn next.
    const StContextState state(mEnv.Context());
    mEnv.SetPenColor(Rgb(96, 96, 96));
    mEnv.SetDash(std::array{4.0, 3.0});
    mEnv.DrawLine(from, to);
}

void HelpPicture::Angle(TGPoint centre, double start, double sweep)
{
    constexpr double kRadius = 45, kArrowLength = 9, kArrowHalfWidth = 3;
    constexpr double kArrowLean = 5; // the arrowhead follows the arc behind its tip
    mEnv.SetPenColor(Platform::Colors::Black);
    mEnv.FrameArc(TGRect(centre, kRadius, kRadius), -start, -sweep);
    // Adding 90 turns the radius at the tip into the tangent of a counterclockwise sweep. An arrow
    // 9 long on a radius of 45 covers about 11° of the arc, so it leans by roughly half of that.
    mEnv.DrawFullArrow(RadialPt(centre, start + sweep, kRadius), kArrowLength, kArrowHalfWidth,
                       kArrowLean - (start + sweep + 90), false, true);
}

void HelpPicture::Click(TGPoint point, int step)
{
    constexpr double kRadius = 8, kTextSize = 11;
    mEnv.SetFillColor(kBlue);
    mEnv.PaintOval(TGRect(point, kRadius, kRadius));
    const Platform::Font font = Platform::Font::Message(kTextSize).WithTraits(Platform::Font::Bold);
    DrawCentredText(mEnv, QString::number(step), {font, Platform::Colors::White}, point);
}

BaseHelpView::BaseHelpView(void (*picture)(HelpPicture&))
    : FernSampleView(HelpPicture::kSize, [picture](Platform::GraphicsContext& context, const QRectF& bounds) {
          const QSizeF size = HelpPicture::kSize;
          // The smaller ratio keeps the proportions and the whole sheet visible: a view twice as
          // wide and three times as high gives 2.
          const double scale = std::min(bounds.width() / size.width(), bounds.height() / size.height());
          // Qt applies the last of these first: the sheet's center goes to the origin, is scaled
          // there and then moves to the center of the view.
          context.Concat(QTransform::fromTranslate(bounds.center().x(), bounds.center().y())
                             .scale(scale, scale)
                             .translate(-size.width() / 2, -size.height() / 2));
          HelpPicture sheet(&context);
          picture(sheet);
      })
{
}
