/*
 * Builds the option rows for round rectangles, regular polygons and points, once for a Tool
 * Settings strip and once for a modal dialog. Each Add...Rows function knows only getters and
 * setters, so the same rows serve both. A strip passes accessors of the preferences themselves,
 * while a dialog passes Reading() and Storing() on values obtained from dialog.Copy(). The rows
 * must be added before runModal(), and the copies must be bound by reference, or the rows would
 * edit a variable that the dialog doesn't know.
 */
#include "Tessagram/Tools/Draw/ShapeOptions.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QAbstractButton>
#include <QPainter>

#include <algorithm>
#include <cmath>

namespace {

constexpr int kFewestSides = 3;
constexpr int kMostSides = 1000;
constexpr int kLargestPoint = 72;

// Each function below fills the Tool Settings, which store values at once, or a dialog, which stores them on
// OK.

/// If the corner value is negative, the short sides are completely round.
void AddRoundRectangleRows(Form& form, auto corner, auto setCorner)
{
    // The sign carries the choice and the magnitude the size, so switching to Slot and back keeps
    // the radius: 20 becomes -20, then 20 again.
    const auto isSlot = [=] { return corner() < 0; };
    form.segments({"drawingModeControl", "Ends:"}, {"Corners", "Slot"}, isSlot, [=](bool slot) {
        // With 0, negating would leave the value at 0 and the form would stay on Corners. Starting
        // from 1 gives -1 for Slot.
        const double size = corner() == 0 ? 1 : std::abs(corner()); // 0 has no sign
        setCorner(slot ? -size : size);
    });
    // The stored value is twice the radius: typing 5 stores 10, and a stored -10 shows 5. The
    // setter writes a value that is not negative, which would turn a slot back into corners, so
    // the field is disabled for slots.
    form.length(
            {"radiusField", "Corner radius:"}, [=] { return std::abs(corner()) / 2; },
            [=](double radius) { setCorner(2 * radius); })
        .Range(0)
        .Picture(u":/Tessagram/Options/CornerRadius.svg"_qs)
        .EnabledWhen([=] { return !isSlot(); });
}

void AddRegularPolygonRows(Form& form, auto inscribed, auto setInscribed, auto sides, auto setSides)
{
    form.segments({"drawingModeControl", "Drag to:"}, {{"Corner", true}, {"Side", false}}, inscribed,
                  setInscribed);
    form.integer({"numberOfSidesField", "Sides:"}, sides, setSides)
        .Range(kFewestSides, kMostSides)
        .Step(1)
        .Width(4);
}

/// A point as the drawing shows it, in the color of the button's text.
QIcon PictureOfPoint(const QWidget& button, TGPointStyle style, double size)
{
    constexpr int kSide = 18;
    constexpr double kLargestShown = 14;
    // Sized in device pixels: at a ratio of 2 the image has 36 by 36 pixels, but still measures 18
    // by 18 for drawing once the ratio is set on it.
    QImage image(QSize(kSide, kSide) * button.devicePixelRatioF(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(button.devicePixelRatioF());
    image.fill(Qt::transparent);
    {
        // The integer division gives 9, so the middle is at 9.5 in both directions.
        const TGPoint middle(kSide / 2 + 0.5, kSide / 2 + 0.5);
        TGObject point(TGObjectType::point);
        point.SetDataRect(TGRect(middle, middle));
        point.SetPointStyle(style);
        // Sizes above 14 all look alike, so that the symbol stays within the 18 units of the
        // picture. Only the picture is limited, not the stored size.
        point.SetPointSize(long(std::min(size, kLargestShown)));
        // The context lives only in this inner block, so it is gone before the painter below opens
        // the same image.
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        DrawItem(TGStrokeworks::Create(&context, 1, true, 0.01).get(), &point);
    }
    QPainter tint(&image);
    // SourceIn keeps the transparency of what was drawn and replaces its color, so the background
    // stays clear and soft edges stay soft.
    tint.setCompositionMode(QPainter::CompositionMode_SourceIn);
    tint.fillRect(image.rect(), button.palette().color(QPalette::ButtonText));
    tint.end();
    return QPixmap::fromImage(image);
}

void AddPointRows(Form& form, auto style, auto setStyle, auto size, auto setSize)
{
    // The numbers must run from 1 in the order of the buttons, because the pictures are assigned
    // by counting buttons, not by looking up these values.
    const FormChoices styles = {{"Plus", 1},    {"Cross", 2},          {"Square", 3},         {"Circle", 4},
                                {"Diamond", 5}, {"Plus in Circle", 6}, {"Cross in Circle", 7}};
    const QWidget* const control =
        form.segments({"pointStyleControl", "Style:"}, styles, style, setStyle).Control();
    // Update the pictures whenever the size is read.
    const auto readSize = [=] {
        TGPointStyle shown = 0;
        for (QAbstractButton* button : control->findChildren<QAbstractButton*>()) {
            // Only the first reading finds a text. It moves to the tool tip and the accessible
            // name, and later readings skip this, so the empty text doesn't overwrite them.
            if (const QString name = button->text(); !name.isEmpty()) {
                button->setToolTip(name);
                button->setAccessibleName(name);
                button->setText({});
            }
            button->setIcon(PictureOfPoint(*button, ++shown, size()));
        }
        return size();
    };
    form.integer({"pointSizeText", "Size:"}, readSize, setSize).Range(1, kLargestPoint).Step(1).Width(3);
}

/// A variable as a getter and a setter.
template <typename T>
auto Reading(T& variable)
{
    // Holds a reference, so the variable must outlive the form that calls this. The same goes for
    // Storing().
    return [&variable] { return variable; };
}
template <typename T>
auto Storing(T& variable)
{
    return [&variable](T value) { variable = value; };
}

} // namespace

std::unique_ptr<QWidget> TGRoundRectangleToolOptionsController()
{
    auto strip = std::make_unique<FormPane>(u"TGRoundRectangleToolOptionsController"_qs, Form::Strip);
    // Captures the bare pointer, which stays valid when the strip's ownership moves to the caller.
    // The drawing is asked for at each use, not fixed when the strip is built.
    const auto drawing = [form = strip.get()] { return form->db(); };
    const PreferredLength corner = PREFERRED_LENGTH(RoundRectCornerRadius);
    AddRoundRectangleRows(
        *strip, [=] { return corner.On(drawing()); }, [=](double typed) { corner.Type(drawing(), typed); });
    return strip;
}

void DoRoundRectangleOptions(TGPtr<TGDB> db)
{
    BMDialogBase dialog(u"RoundRectangleOptions"_qs, u"Round Rectangle Options"_qs);
    dialog.setDb(db);
    auto& corner = dialog.Copy(PREFERRED_LENGTH(RoundRectCornerRadius));
    AddRoundRectangleRows(dialog, Reading(corner), Storing(corner));
    dialog.runModal();
}

std::unique_ptr<QWidget> TGRegularPolygonToolOptionsController()
{
    auto strip = std::make_unique<FormPane>(u"TGRegularPolygonToolOptionsController"_qs, Form::Strip);
    AddRegularPolygonRows(*strip, PREFERRED(RPolyInscribed), PREFERRED(RPolyNumberOfSides));
    return strip;
}

void DoRegularPolygonOptions(TGPtr<TGDB> db)
{
    BMDialogBase dialog(u"RegularPolygonOptions"_qs, u"Regular Polygon Options"_qs);
    dialog.setDb(db);
    auto& inscribed = dialog.Copy(PREFERRED(RPolyInscribed));
    auto& sides = dialog.Copy(PREFERRED(RPolyNumberOfSides));
    AddRegularPolygonRows(dialog, Reading(inscribed), Storing(inscribed), Reading(sides), Storing(sides));
    dialog.runModal();
}

void KeepNumberOfSidesInRange()
{
    // For example, 2 becomes 3 and 5000 becomes 1000, while 6 stays as it is.
    TGUserDefaults::SetRPolyNumberOfSides(
        std::clamp(TGUserDefaults::RPolyNumberOfSides(), kFewestSides, kMostSides));
}

std::unique_ptr<QWidget> TGPointToolOptionsController()
{
    auto strip = std::make_unique<FormPane>(u"TGPointToolOptionsController"_qs, Form::Strip);
    AddPointRows(*strip, PREFERRED(PointStyle), PREFERRED(PointSize));
    return strip;
}

void ModalPointAct()
{
    TGPointStyle style = TGUserDefaults::PointStyle();
    long size = long(TGUserDefaults::PointSize());
    ModalPointAct(style, size);
    // Runs however the dialog was closed. If it left the two variables alone, the values read
    // above are written back.
    TGUserDefaults::SetPointStyle(style);
    TGUserDefaults::SetPointSize(double(size));
}

void ModalPointAct(TGPointStyle& style, long& size)
{
    BMDialogBase dialog(u"TGPointOptionsDialog"_qs, u"Point Options"_qs);
    auto& newStyle = dialog.Copy(style);
    auto& newSize = dialog.Copy(size);
    AddPointRows(dialog, Reading(newStyle), Storing(newStyle), Reading(newSize), Storing(newSize));
    dialog.runModal();
}
