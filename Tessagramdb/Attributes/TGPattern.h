#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Strokeworks/Patterns.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QByteArray>
#include <QImage>
#include <QVariant>

class TGStreamBase;

/// What a pen or a fill paints with: an 8 × 8 one-bit pattern in two colors, or a repeated image.
class TGPattern : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("patt");

    /// The codes that drawing files use. Code 1, a pixel pattern of old drawings, is read as an image.
    enum Kind : qint16 { kOneBit = 0, kImage = 2 };

    TGPattern() = default;
    explicit TGPattern(const Pattern& pattern) : mPattern(pattern) {}
    explicit TGPattern(const QVariant& dictionary);

    Kind PatternType() const { return mKind; }
    /// Keeps both the rows and the image.
    void SetPatternType(Kind kind);
    /// For an image pattern, the fallback where images are not available.
    const Pattern& GetPattern() const { return mPattern; }
    /// Also changes the type to kOneBit.
    void SetPattern(const Pattern& pattern);
    const QImage& GetImage() const { return mImage; }
    /// Does not change the type.
    void SetImage(const QImage& image);

    /// The image, encoded as "tiff", "png" and so on; null if there is none. Data that can't be decoded is
    /// returned unchanged, so that drawings keep images that this computer can't read.
    QByteArray ImageData(const char* format) const;
    void SetImageData(const QByteArray& data);

    operator QVariantMap() const;

    /// Compares the type and the rows, not the images.
    bool operator==(const TGPattern& other) const
    {
        return mKind == other.mKind && mPattern == other.mPattern;
    }

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

protected:
    quint64 SelfHashID() const override;

private:
    static constexpr int kPixelPattern = 1;

    bool HasImage() const { return !mImage.isNull() || !mUndecodedImage.isEmpty(); }
    /// Also accepts the code of an old pixel pattern, after the image was set.
    void SetPatternCode(int code);

    Kind mKind = kOneBit;
    Pattern mPattern = TGBlackPattern();
    QImage mImage;
    QByteArray mUndecodedImage;
};

/// Write and read the eight rows.
void PutPattern(const Pattern& pattern, TGStreamBase& stream);
void GetPattern(Pattern& pattern, TGStreamBase& stream);

/// No pattern: paints nothing.
const TGSharedResource<TGPattern>& kNonePat();
const TGSharedResource<TGPattern>& kWhitePat();
const TGSharedResource<TGPattern>& kBlackPat();
const TGSharedResource<TGPattern>& kDarkGrayPat();
const TGSharedResource<TGPattern>& kGrayPat();
