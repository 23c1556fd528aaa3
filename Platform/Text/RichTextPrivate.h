#pragma once

#include "Platform/Text/Letters.h"
#include "Platform/Text/RichText.h"

#include <QObject>
#include <QPaintDevice>
#include <QTextDocument>
#include <QTextObjectInterface>
#include <QTextOption>

#include <functional>
#include <memory>

namespace Platform {

/// Nothing is painted on it: it tells a layout how many pixels an inch has.
class ReferenceDevice : public QPaintDevice
{
public:
    explicit ReferenceDevice(int resolution = 72) : resolution(resolution) {}

    int resolution;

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

/// Wide enough for any line, and safe for a layout's numbers.
inline constexpr double kUnlimited = 14400;
/// Fonts are rounded to whole pixels and overflow above some 17,000 of them; in between lies exactness.
inline constexpr int kLargestFont = 10'000;
inline constexpr int kHighestResolution = 7200;
/// The next lower one at which letter spacing is exact.
int WholeResolution(double resolution);
QTextOption LayoutOption();

struct RichText::Private
{
    Private();
    Private(const Private& other);

    /// Brings the layout up to date.
    void LayOut();
    /// Until then changes are not laid out: a long text in the pixels of a short one would be too high.
    void Suspend();
    void Measure();
    int ChooseResolution() const;
    void Dress();
    const std::shared_ptr<const Letters>& GetLetters();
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
    std::shared_ptr<const Letters> letters; ///< null until they are drawn; without runs for any other text
    int dressings = 0;                      ///< How many of the document's revisions changed no content.
};

} // namespace Platform
