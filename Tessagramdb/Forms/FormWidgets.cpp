/*
 * Supplies the widgets and messages that the rows of a form share. Messages about typed text
 * appear in a tool tip below the field, but only after the mouse buttons are released. Stepper and
 * ColorWell change no value themselves: they emit a signal with a direction or a color, and the
 * receiver stores it. PictureLabel and SegmentButton mainly change how a standard widget is
 * painted.
 */
#include "Tessagramdb/Forms/FormWidgets.h"

#include "BMUtilities/SystemExtensions.h"
#include "Kitextras/Strings.h"
#include "Platform/Appearance.h"
#include "Platform/Input/InputState.h"
#include "Platform/NotificationCenter.h"
#include "Platform/ThemedIcon.h"
#include "Tessagramdb/Forms/Form.h"
#include "Tessagramdb/LocalizedText.h"

#include <QBoxLayout>
#include <QColorDialog>
#include <QImageReader>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPainter>
#include <QPointer>
#include <QRegularExpression>
#include <QTabBar>
#include <QTimer>
#include <QToolTip>

#include <algorithm>
#include <chrono>

QString MixedText()
{
    return LocalizedText(u"Multiple"_qs);
}

namespace {

/// Waits until no mouse button is pressed: a change of focus, or the release of a button, would close the
/// tool tip.
void ShowOnceReleased(const QString& tip, const QPoint& place, QWidget& window,
                      std::chrono::milliseconds wait = {})
{
    // The text and the place are copies, so the field may be gone by then. The window is the
    // context of the timer, which therefore does nothing once the window is destroyed. While a
    // button is held, this tries again every 20 ms.
    QTimer::singleShot(wait, &window, [tip, place, &window] {
        constexpr std::chrono::milliseconds kMoment(20);
        if (Platform::InputState::HeldButtons() == Qt::NoButton)
            QToolTip::showText(place, tip, &window);
        else
            ShowOnceReleased(tip, place, window, kMoment);
    });
}

/// Shows the text even if the field is about to disappear, because the press that ended the typing also
/// deselects the object.
void SayBeside(const QWidget& field, const QString& text)
{
    if (field.isVisible())
        ShowOnceReleased(text, field.mapToGlobal(QPoint(0, field.height())), *field.window());
}

} // namespace

bool IsPadDecimal(const QKeyEvent& key)
{
    // The modifiers must be exactly the keypad's: the period of the main keyboard does not count,
    // nor does the key together with Shift or Ctrl.
    return key.modifiers() == Qt::KeypadModifier && (key.text() == u"." || key.text() == u",");
}

void SayRefused(QWidget& field, const QString& typed, bool isLength)
{
    BMU::TGSysBeep();
    QString reason = LocalizedText(u"“%1” cannot be used here."_qs).arg(typed);
    const QChar decimal = DecimalSeparator();
    // Looks for the separator that is not in use: where decimals have a comma, "1.5" gets this
    // hint.
    if (typed.contains(decimal == u'.' ? u',' : u'.'))
        reason += u'\n' + LocalizedText(u"Type decimals with “%1”."_qs).arg(decimal);
    if (isLength && std::ranges::any_of(typed, [](QChar c) { return c.isLetter(); }))
        reason += u'\n' + LocalizedText(u"Units are mm, cm, m, km, \" for inches and ' for feet."_qs);
    SayBeside(field, reason);
    Platform::NotificationCenter::Default().Post(kTextWasRefusedNotification, &field, {{u"text"_qs, typed}});
}

void SayHyphenSubtracts(QWidget& field, const QString& typed)
{
    // The part before the hyphen must be a complete whole number, so "1.5-1/2" and "1/2-1/4" do
    // not match.
    static const QRegularExpression mixed(u"(?<![\\d.,/])(\\d+)-(\\d+)/(\\d+)"_qs);
    const QRegularExpressionMatch found = mixed.match(typed);
    const int whole = found.captured(1).toInt(), part = found.captured(2).toInt();
    const int parts = found.captured(3).toInt();
    // Without a match, the captured texts are empty and convert to 0, which also ends here. Only
    // proper fractions go on.
    if (whole < 1 || part < 1 || part >= parts)
        return;
    // "5-1/2" leaves 2 - 1 = 1 half, so the message says that it is 4 1/2 and that 5 and 1/2 are
    // typed as "5 1/2". For "1-1/4", only "3/4" is shown, without a zero in front.
    const QString rest = u"%1/%2"_qs.arg(parts - part).arg(parts);
    SayBeside(field, LocalizedText(u"%1 is %2. For %3 and %4 type %3 %4"_qs)
                         .arg(found.captured(0), whole > 1 ? u"%1 %2"_qs.arg(whole - 1).arg(rest) : rest)
                         .arg(whole)
                         .arg(u"%1/%2"_qs.arg(part).arg(parts)));
}

QLineEdit* FirstFieldOf(const QWidget& window)
{
    if (window.findChild<QTabBar*>())
        return nullptr;
    for (QLineEdit* const field : window.findChildren<QLineEdit*>())
        if (field->isEnabled() && field->isVisibleTo(&window))
            return field;
    return nullptr;
}

QColor ReadableColor(const Platform::Color& color)
{
    constexpr float kLightnessOnDark = 0.74f;
    QColor shown = color.ToQColor();
    if (Platform::IsDarkMode())
        shown.setHslF(shown.hslHueF(), shown.hslSaturationF(), kLightnessOnDark);
    return shown;
}

void ColorText(QWidget& control, QPalette::ColorRole role, const Platform::Color& color)
{
    // Starts without any color of its own, so a null color takes the control back to the inherited
    // one. The disabled group is not set, and disabled text keeps its usual look.
    QPalette own;
    if (!color.IsNull()) {
        own.setColor(QPalette::Active, role, ReadableColor(color));
        own.setColor(QPalette::Inactive, role, ReadableColor(color));
    }
    // Setting a palette causes a repaint, so it is skipped when the color is already right.
    if (own.color(QPalette::Active, role) != control.palette().color(QPalette::Active, role))
        control.setPalette(own);
}

// PictureLabel

PictureLabel::PictureLabel(const QString& text) : QLabel(text)
{
    // By default, QLabel would interpret text that looks like HTML.
    setTextFormat(Qt::PlainText);
}

void PictureLabel::SetPicture(const QString& svgPath, QSize size)
{
    mPicture = Platform::ThemedIcon(svgPath);
    clear();
    // The size of an unreadable picture is -1 by -1, which expandedTo turns into 0 by 0, as a
    // widget cannot have a negative size.
    setFixedSize(size.isValid() ? size : QImageReader(svgPath).size().expandedTo({0, 0}));
}

void PictureLabel::paintEvent(QPaintEvent* event)
{
    if (mPicture.isNull())
        return QLabel::paintEvent(event);
    QPainter painter(this);
    mPicture.paint(&painter, rect(), Qt::AlignCenter, isEnabled() ? QIcon::Normal : QIcon::Disabled);
}

// Stepper

Stepper::Stepper(QWidget& field)
{
    auto* const layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->setSpacing(0);
    const int height = std::min(field.sizeHint().height(), Form::StripHeight()); // a strip is not higher
    for (const int direction : {1, -1}) {
        auto* const arrow = new QToolButton;
        arrow->setObjectName(direction > 0 ? u"stepUp"_qs : u"stepDown"_qs);
        arrow->setToolTip(LocalizedText(direction > 0 ? u"More"_qs : u"Less"_qs));
        arrow->setAccessibleName(arrow->toolTip());
        arrow->setArrowType(direction > 0 ? Qt::UpArrow : Qt::DownArrow);
        arrow->setAutoRepeat(true);
        // Pressing an arrow must not take the keyboard focus from the field, as that would end the
        // edit.
        arrow->setFocusPolicy(Qt::NoFocus);
        // Rounded up so that two arrows cover an odd height: 25 gives two arrows of 18 by 13.
        arrow->setFixedSize(height * 3 / 4, (height + 1) / 2);
        layout->addWidget(arrow);
        connect(arrow, &QToolButton::clicked, this, [this, direction] { emit stepped(direction); });
    }
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    // The filter sees the keys before the field does. Up and Down are consumed there, and
    // everything else passes through.
    field.installEventFilter(this);
}

bool Stepper::eventFilter(QObject*, QEvent* event)
{
    const int key = event->type() == QEvent::KeyPress ? static_cast<QKeyEvent*>(event)->key() : 0;
    if (key != Qt::Key_Up && key != Qt::Key_Down)
        return false;
    emit stepped(key == Qt::Key_Up ? 1 : -1);
    return true;
}

// ColorWell

ColorWell::ColorWell(QWidget* parent) : QToolButton(parent)
{
    connect(this, &QToolButton::clicked, this, &ColorWell::AskForColor);
}

void ColorWell::SetColor(const Platform::Color& color)
{
    if (std::exchange(mColor, color) != color)
        update();
}

QSize ColorWell::sizeHint() const
{
    const int height = QToolButton::sizeHint().height();
    return {2 * height, height};
}

void ColorWell::AskForColor()
{
    // Not a child of this widget, which may be destroyed while the user chooses.
    QColorDialog dialog;
    dialog.setOption(QColorDialog::ShowAlphaChannel, mOffersAlpha);
    dialog.setCurrentColor(mColor.IsNull() ? QColor(Qt::black) : mColor.ToQColor());
    // exec() runs its own event loop, in which this widget can be deleted. No member may be used
    // afterwards before this pointer is tested.
    const QPointer<ColorWell> isAlive = this;
    if (dialog.exec() != QDialog::Accepted || !isAlive)
        return;
    const Platform::Color color(dialog.selectedColor());
    // Without a choice of opacity, the old one is kept: choosing blue for a half transparent red
    // gives a half transparent blue. A null color has no opacity to keep.
    emit chosen(mOffersAlpha || mColor.IsNull() ? color : color.WithAlpha(mColor.Alpha()));
}

void ColorWell::paintEvent(QPaintEvent* event)
{
    constexpr int kMargin = 5;
    constexpr double kWhenDisabled = 0.3;

    QToolButton::paintEvent(event);
    QPainter painter(this);
    painter.setOpacity(isEnabled() ? 1 : kWhenDisabled);
    painter.setPen(palette().color(QPalette::PlaceholderText));
    // The outline extends one pixel beyond the rectangle at the right and the bottom, hence the
    // additional 1. In a well of 48 by 24, it covers the columns 5 to 42 and leaves 5 on either
    // side.
    const QRect swatch = rect().adjusted(kMargin, kMargin, -kMargin - 1, -kMargin - 1);
    if (mColor.IsNull()) {
        painter.drawLine(swatch.bottomLeft(), swatch.topRight());
    } else {
        painter.fillRect(swatch, Qt::white); // white paper below a translucent color
        painter.setBrush(mColor.ToQColor());
    }
    painter.drawRect(swatch);
}

SegmentButton::SegmentButton()
{
    setCheckable(true);
    setFocusPolicy(Qt::TabFocus);
}

void SegmentButton::paintEvent(QPaintEvent* event)
{
    QToolButton::paintEvent(event);
    if (!isChecked() || !isEnabled())
        return;
    // The active group keeps the accent the same when the window is inactive.
    const QColor accent = palette().color(QPalette::Active, QPalette::Highlight);
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(accent);
    // Drawn over the finished button, so the fill must be translucent to leave its label or
    // picture visible.
    painter.setBrush(QColor(accent.red(), accent.green(), accent.blue(), 48));
    // With an inset of 1.5, the pen of width 1 covers whole pixels and stays sharp despite
    // antialiasing.
    painter.drawRoundedRect(QRectF(rect()).adjusted(1.5, 1.5, -1.5, -1.5), 2, 2);
}
