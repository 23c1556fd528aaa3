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

/// Tells a layout how many pixels there are in an inch. Nothing is painted on it.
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

/// Changes the format of each run in the range, which may be the whole text or a part of it.
void ChangeCharacters(QTextDocument& document, TextRange range,
                      const std::function<void(QTextCharFormat&)>& change);

/// In points. Wide enough for any line, but small enough for the numbers in a layout.
inline constexpr double kUnlimited = 14400;
/// Qt rounds fonts to whole pixels, which is imprecise for small ones, and overflows above about 17,000
/// pixels.
inline constexpr int kLargestFont = 10'000;
inline constexpr int kHighestResolution = 7200;
/// The next lower resolution at which letter spacing is exact.
int WholeResolution(double resolution);
QTextOption LayoutOption();

struct RichText::Private
{
    Private();
    Private(const Private& other);

    /// Updates the layout if necessary.
    void LayOut();
    /// Stops layout until the next call of LayOut. A long text at the resolution of a short one would be too
    /// high.
    void Suspend();
    void Measure();
    int ChooseResolution() const;
    void Dress();
    const std::shared_ptr<const Letters>& GetLetters();
    double Points(double pixels) const { return pixels * 72 / device.resolution; }
    QRectF Points(const QRectF& pixels) const;

    static inline quint64 count = 0;
    const quint64 number = ++count; ///< Identifies the text.
    bool isLent = false;            ///< Whether other code may change the document at any time.

    // The document must be last, since its layout uses the other two.
    ReferenceDevice device;
    PictureHandler pictures;
    std::unique_ptr<QTextDocument> document;
    double width = kUnlimited;
    double largestSize = 0; ///< Largest font size in points.
    double heightAtMost = 0;
    int dressedRevision = -1;
    double dressedWidth = 0;
    std::shared_ptr<const Letters> letters; ///< null until first used; without runs if a document is needed
    int dressings = 0; ///< How many of the document's revisions only changed derived formatting.
};

} // namespace Platform
