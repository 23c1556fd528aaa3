#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Strokeworks/Patterns.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QByteArray>
#include <QImage>
#include <QVariant>

class TGStreamBase;

/// What a pen or a fill paints with: an 8 × 8 one-bit pattern in two colours, or an image that is repeated.
class TGPattern : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("patt");

    /// Codes as they stand in drawings. Code 1, the pixel patterns of old ones, is read as an image.
    enum Kind : qint16 { kOneBit = 0, kImage = 2 };

    TGPattern() = default;
    explicit TGPattern(const Pattern& pattern) : mPattern(pattern) {}
    explicit TGPattern(const QVariant& dictionary);

    Kind PatternType() const { return mKind; }
    /// The rows and the image stay.
    void SetPatternType(Kind kind);
    /// Of an image pattern: what stands for it where images cannot be had.
    const Pattern& GetPattern() const { return mPattern; }
    /// Turns the record into a one-bit pattern.
    void SetPattern(const Pattern& pattern);
    const QImage& GetImage() const { return mImage; }
    /// The kind stays.
    void SetImage(const QImage& image);

    /// The image encoded as "tiff", "png" …; null when there is none. Data that could not be decoded is kept
    /// and given back as it came, so that no drawing loses a picture that this machine cannot read.
    QByteArray ImageData(const char* format) const;
    void SetImageData(const QByteArray& data);

    operator QVariantMap() const;

    /// The same kind and rows: images are not compared.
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
    /// Takes the code of an old pixel pattern too, once the image is there.
    void SetPatternCode(int code);

    Kind mKind = kOneBit;
    Pattern mPattern = TGBlackPattern();
    QImage mImage;
    QByteArray mUndecodedImage;
};

/// The eight rows as they are.
void PutPattern(const Pattern& pattern, TGStreamBase& stream);
void GetPattern(Pattern& pattern, TGStreamBase& stream);

/// No pattern at all: nothing is painted.
const TGSharedResource<TGPattern>& kNonePat();
const TGSharedResource<TGPattern>& kWhitePat();
const TGSharedResource<TGPattern>& kBlackPat();
const TGSharedResource<TGPattern>& kDarkGrayPat();
const TGSharedResource<TGPattern>& kGrayPat();
