#pragma once

#include "Platform/Text/RichText.h"

#include <QObject>
#include <QPaintDevice>
#include <QTextDocument>
#include <QTextObjectInterface>

#include <functional>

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
    int dressings = 0; ///< How many of the document's revisions changed no content.
};

} // namespace Platform
