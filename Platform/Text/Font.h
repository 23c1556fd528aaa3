#pragma once

#include <QFont>
#include <QList>
#include <QRectF>
#include <QString>
#include <QStringList>

namespace Platform {

/// A font as stored in drawings: PostScript name, size and traits. These stay as requested even if the font
/// is not installed, so that a drawing can be edited on another machine without losing its fonts. The nearest
/// installed font is then used to draw and measure. A default-constructed font is null.
///
/// All measurements are exactly proportional to the size. Qt rounds fonts to whole pixels, so text is
/// measured with a font of `PixelSize` pixels, and the results are multiplied by size ÷ PixelSize. Text must
/// be drawn in the same way.
class Font
{
public:
    enum Trait : quint32 { Italic = 0x1, Bold = 0x2, Expanded = 0x20, Condensed = 0x40 };
    static constexpr quint32 AllTraits = Italic | Bold | Expanded | Condensed;

    static constexpr double SystemSize = 13;
    static constexpr int PixelSize = 1000;

    Font() = default;
    /// The name of a family stands for its regular face. `traits` are added to those in the name.
    Font(const QString& postScriptName, double size, quint32 traits = 0);

    /// The default font for text in drawings.
    static Font User(double size = 12);
    /// The font of the program's windows.
    static Font Message(double size = SystemSize);

    bool IsNull() const { return mName.isNull(); }
    /// Returns true even for a font that is always drawn with a substitute.
    bool IsInstalled() const;
    const QString& Name() const { return mName; }
    double Size() const { return mSize; }
    quint32 Traits() const;
    QString FamilyName() const;
    /// For example "Bold Italic". Empty if the font is not installed.
    QString FaceName() const;

    Font WithSize(double size) const;
    /// The face of the same family with these additional traits, or without them. Returns the font unchanged
    /// if it is installed but its family has no such face.
    Font WithTraits(quint32 traits) const;
    Font WithoutTraits(quint32 traits) const;

    double Width(const QString& text) const;
    /// The bounding box of the glyphs of a line that starts at (0, 0) on its baseline, y upward.
    QRectF InkBounds(const QString& text) const;
    double Ascent() const;
    /// Negative, since it is below the baseline.
    double Descent() const;
    double Leading() const;
    /// The part of the leading that text layouts leave out, since newer versions of Qt don't find it in every
    /// font.
    double MissingLeading() const;
    double CapHeight() const;
    double MaximumAdvance() const;
    double LineHeight() const { return Ascent() - Descent() + Leading(); }

    /// For QPainter: the font at PixelSize pixels, whatever its own size.
    QFont ToQFont() const;
    /// For widgets, which need whole pixels.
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
