#pragma once

#include "Platform/Color.h"

#include <QIcon>
#include <QLabel>
#include <QToolButton>

class QLineEdit;

// The widgets of forms that the toolkit lacks.

/// Of pictures on segments and in the place of labels; they fit a strip.
inline constexpr QSize kControlPictureSize{20, 20};

/// What stands in a control whose things differ.
QString MixedText();

/// Beeps, and says beside the field that it could not take what was typed. For a length it names the units.
void SayRefused(QWidget& field, const QString& typed, bool isLength = false);
/// Posted by SayRefused. The sender is the field, and "text" is what was typed.
inline constexpr QLatin1String kTextWasRefusedNotification{"TGTextWasRefusedNotification"};
/// Some write five and a half as 5-1/2, which is a difference here. Says so beside the field, if that was
/// typed.
void SayHyphenSubtracts(QWidget& field, const QString& typed);

/// Where the keyboard goes when the window opens: the first field that can be typed in. Null where there is
/// none, and in a window of tabs, which begins at them.
QLineEdit* FirstFieldOf(const QWidget& window);

/// A dark colour that marks a text, made light enough to be read while the windows are dark.
QColor ReadableColor(const Platform::Color& color);
/// Marks the text of a control so, unless it is disabled. Null gives it the colour of any text.
void ColorText(QWidget& control, QPalette::ColorRole role, const Platform::Color& color);

/// A plain text or, instead, a picture of the program's family.
class PictureLabel : public QLabel
{
public:
    explicit PictureLabel(const QString& text);

    /// Without a size the picture has its own.
    void SetPicture(const QString& svgPath, QSize size = {});

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QIcon mPicture;
};

/// Two arrows beside a field, "stepUp" and "stepDown", which the arrow keys in the field press too.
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

/// Shows a colour; a click lets the user choose another.
class ColorWell : public QToolButton
{
    Q_OBJECT

public:
    explicit ColorWell(QWidget* parent = nullptr);

    /// Null, for none or several, is shown crossed out.
    const Platform::Color& Color() const { return mColor; }
    void SetColor(const Platform::Color& color);
    /// Otherwise a chosen colour keeps the opacity of the one before.
    void SetOffersAlpha(bool offers) { mOffersAlpha = offers; }

    QSize sizeHint() const override;

signals:
    /// By the user. The well shows it only when it is set.
    void chosen(const Platform::Color& color);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    void AskForColor();

    Platform::Color mColor;
    bool mOffersAlpha = false;
};

/// A button that stays down. Then it is tinted: in dark windows a sunken button looks like any other.
class SegmentButton : public QToolButton
{
public:
    SegmentButton();

protected:
    void paintEvent(QPaintEvent* event) override;
};
