#pragma once

#include "Platform/Text/RichText.h"

#include <QColor>
#include <QGlyphRun>
#include <QObject>
#include <QPaintDevice>
#include <QTextDocument>
#include <QTextObjectInterface>

#include <functional>
#include <optional>
#include <vector>

namespace Platform {

/// Nothing is painted on it: it tells a layout how many pixels an inch has.
class ReferenceDevice : public QPaintDevice
{
public:
    int resolution = 72;

    QPaintEngine* paintEngine() const override { return nullptr; }

protected:
    int metric(PaintDeviceMetric metric) const override;
};

class PictureHandler : public QObject, public QTextObjectInterface
{
    Q_OBJECT
    Q_INTERFACES(QTextObjectInterface)

public:
    QSizeF intrinsicSize(QTextDocument* document, int position, const QTextFormat& format) override;
    void drawObject(QPainter* painter, const QRectF& rect, QTextDocument* document, int position,
                    const QTextFormat& format) override;
};

/// The format of each run in the range, which is the whole text or a part of it.
void ChangeCharacters(QTextDocument& document, TextRange range,
                      const std::function<void(QTextCharFormat&)>& change);

/// All there is to draw of a text that is nothing but letters, with one look in each paragraph.
struct Letters
{
    /// Of one colour, in the pixels of the layout.
    struct Run
    {
        QGlyphRun glyphs;
        QPointF origin;
        QColor ink;
    };

    std::vector<Run> runs; ///< none for any other text
    QRectF used;           ///< Around what the characters take, in points.
};

struct RichText::Private
{
    static constexpr double kUnlimited =
        14400; ///< Wide enough for any line, and safe for a layout's numbers.

    Private();
    Private(const Private& other);

    /// Brings the layout up to date.
    void LayOut();
    /// Until then changes are not laid out: a long text in the pixels of a short one would be too high.
    void Suspend();
    void Measure();
    int ChooseResolution() const;
    void Dress();
    const Letters& GetLetters();
    double Points(double pixels) const { return pixels * 72 / device.resolution; }
    QRectF Points(const QRectF& pixels) const;

    static inline quint64 count = 0;
    const quint64 number = ++count; ///< Tells texts apart.
    bool isLent = false;            ///< Somebody may change the document without asking.

    // The document comes last, since its layout asks the others.
    ReferenceDevice device;
    PictureHandler pictures;
    std::unique_ptr<QTextDocument> document;
    double width = kUnlimited;
    double largestSize = 0; ///< Of its letters.
    double heightAtMost = 0;
    int dressedRevision = -1;
    double dressedWidth = 0;
    std::optional<Letters> letters; ///< null until they are drawn
    int dressings = 0;              ///< How many of the document's revisions changed no content.
};

} // namespace Platform
