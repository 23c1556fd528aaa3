#pragma once

#include <QFont>
#include <QList>
#include <QRectF>
#include <QString>
#include <QStringList>

namespace Platform {

/// A font as a drawing names it: PostScript name, size as a real number, traits. All three stay as asked for
/// even where the font is not installed, so that a drawing loses nothing on another machine; what is drawn
/// and measured then is the nearest font there is. A default-made font is null.
///
/// Every measure is exactly proportional to the size. Qt rounds fonts to whole pixels, so that text is
/// measured, and has to be drawn, with the font of `PixelSize` pixels and everything scaled by size ÷
/// PixelSize.
class Font
{
public:
    enum Trait : quint32 { Italic = 0x1, Bold = 0x2, Expanded = 0x20, Condensed = 0x40 };
    static constexpr quint32 AllTraits = Italic | Bold | Expanded | Condensed;

    static constexpr double SystemSize = 13;
    static constexpr int PixelSize = 1000;

    Font() = default;
    /// The name of a family will do for its regular face. Traits that the name does not hold are added.
    Font(const QString& postScriptName, double size, quint32 traits = 0);

    /// What text is in where nobody chose a font.
    static Font User(double size = 12);
    /// What the program's own windows are written in.
    static Font Message(double size = SystemSize);

    bool IsNull() const { return mName.isNull(); }
    /// Also where another one always stands in for it.
    bool IsInstalled() const;
    const QString& Name() const { return mName; }
    double Size() const { return mSize; }
    quint32 Traits() const;
    QString FamilyName() const;
    /// "Bold Italic"; empty when the font is not installed.
    QString FaceName() const;

    Font WithSize(double size) const;
    /// The same family's face with these traits too, or without them. An installed font whose family has no
    /// such face is given back unchanged.
    Font WithTraits(quint32 traits) const;
    Font WithoutTraits(quint32 traits) const;

    double Width(const QString& text) const;
    /// The bounds of the ink of a line that starts at (0, 0) on its baseline, y upwards.
    QRectF InkBounds(const QString& text) const;
    double Ascent() const;
    /// Negative, below the baseline.
    double Descent() const;
    double Leading() const;
    /// The part of it that layouts leave out: newer versions of the toolkit don't find it in every font.
    double MissingLeading() const;
    double CapHeight() const;
    double MaximumAdvance() const;
    double LineHeight() const { return Ascent() - Descent() + Leading(); }

    /// For the painter: the font at PixelSize pixels, whatever its own size.
    QFont ToQFont() const;
    /// For widgets, which live with whole pixels.
    QFont ToWidgetFont() const;

    static QStringList Families();
    /// The faces of a family, in the order of the font database.
    static QList<Font> Faces(const QString& family, double size);

    friend bool operator==(const Font&, const Font&) = default;

private:
    QString mName;
    double mSize = 0;
    quint32 mTraits = 0;
};

} // namespace Platform
