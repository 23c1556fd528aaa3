#pragma once

#include "Platform/Color.h"

#include <QIcon>
#include <QLabel>
#include <QToolButton>

class QKeyEvent;
class QLineEdit;

// Widgets for forms that Qt does not provide.

/// The size of pictures on segments and in place of labels. They fit in a strip.
inline constexpr QSize kControlPictureSize{20, 20};

/// The text of a control for several objects with different values.
QString MixedText();

/// Whether this is the decimal key of the number pad. In a number, it must type the user's decimal separator,
/// whichever sign the keyboard has there.
bool IsPadDecimal(const QKeyEvent& key);

/// Beeps, and shows beside the field that the typed text could not be used. For a length, lists the possible
/// units.
void SayRefused(QWidget& field, const QString& typed, bool isLength = false);
/// Posted by SayRefused. The sender is the field, and "text" is what was typed.
inline constexpr QLatin1String kTextWasRefusedNotification{"TGTextWasRefusedNotification"};
/// Some users write five and a half as 5-1/2, which is a subtraction here. If this was typed, explains it
/// beside the field.
void SayHyphenSubtracts(QWidget& field, const QString& typed);

/// Returns the first field in which the user can type, to set the initial keyboard focus. Null if there is
/// none, and for a window with tabs, which have the initial focus.
QLineEdit* FirstFieldOf(const QWidget& window);

/// Returns a color for text. In dark mode, a dark color is made light enough to be readable.
QColor ReadableColor(const Platform::Color& color);
/// Sets the text color of a control, unless it is disabled. Null restores the normal text color.
void ColorText(QWidget& control, QPalette::ColorRole role, const Platform::Color& color);

/// Shows a plain text or one of the program's pictures.
class PictureLabel : public QLabel
{
public:
    explicit PictureLabel(const QString& text);

    /// Without `size`, the picture has its own size.
    void SetPicture(const QString& svgPath, QSize size = {});

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QIcon mPicture;
};

/// Two arrows beside a field, "stepUp" and "stepDown". The arrow keys in the field have the same effect.
class Stepper : public QWidget
{
    Q_OBJECT

public:
    explicit Stepper(QWidget& field);

signals:
    /// 1 or -1.
    void stepped(int direction);

protected:
    bool eventFilter(QObject* field, QEvent* event) override;
};

/// Shows a color. A click lets the user choose another one.
class ColorWell : public QToolButton
{
    Q_OBJECT

public:
    explicit ColorWell(QWidget* parent = nullptr);

    /// A null color, for none or for several, is shown crossed out.
    const Platform::Color& Color() const { return mColor; }
    void SetColor(const Platform::Color& color);
    /// Whether the user can choose the opacity. If not, a new color keeps the previous opacity.
    void SetOffersAlpha(bool offers) { mOffersAlpha = offers; }

    QSize sizeHint() const override;

signals:
    /// Emitted when the user has chosen a color. The well shows it only after SetColor.
    void chosen(const Platform::Color& color);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    void AskForColor();

    Platform::Color mColor;
    bool mOffersAlpha = false;
};

/// A button that stays pressed. It is then tinted, since a pressed button looks like any other in dark mode.
class SegmentButton : public QToolButton
{
public:
    SegmentButton();

protected:
    void paintEvent(QPaintEvent* event) override;
};
