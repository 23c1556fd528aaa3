/*
 * Translates the look of a copy between TGAttributeRec, the record in memory and a block of 64
 * stored bytes. The block holds four eight-byte numbers, then three colors of six bytes, and ends
 * in zeros. HostToFernAttrRec and FernAttrRecToHost walk the fields in the same order, and that
 * order is the format, so a change to one has to be made in the other. Numbers are little-endian
 * and colors big-endian.
 */
#include "TessagramPro/Tools/Offsets/FernAttrRec.h"

#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"

#include <QtEndian>

#include <bit>
#include <cmath>

namespace {

constexpr int kNumberSize = 8;

constexpr quint32 kFloatSpecial = 0x7F800000;
constexpr quint64 kDoubleSpecial = 0x7FF0000000000000;
// A double has 52 fraction bits and a float 23, so a fraction moves by 29 bits between them.
constexpr int kMoreDigits = 52 - 23;

// Numbers are stored as floats whose bytes were swapped before they were converted to doubles. The swapped
// bytes may be a NaN, which a floating-point conversion would change.

quint64 Widened(quint32 bits)
{
    if ((bits & kFloatSpecial) != kFloatSpecial)
        return std::bit_cast<quint64>(double(std::bit_cast<float>(bits)));
    // The sign, a full exponent and the fraction are moved one by one, so no bit of a NaN is lost:
    // 0x7F800001 becomes 0x7FF0000020000000.
    return quint64(bits >> 31) << 63 | kDoubleSpecial |
           quint64(bits & ~kFloatSpecial & 0x7FFFFFFF) << kMoreDigits;
}

quint32 Narrowed(quint64 bits)
{
    if ((bits & kDoubleSpecial) != kDoubleSpecial)
        return std::bit_cast<quint32>(float(std::bit_cast<double>(bits)));
    // After the shift, exponent bits still lie above the 23 fraction bits. The mask clears them
    // before the sign and the full exponent are put in.
    return quint32(bits >> 63) << 31 | kFloatSpecial |
           (quint32(bits >> kMoreDigits) & ~kFloatSpecial & 0x7FFFFFFF);
}

void PutNumber(double value, char* stored)
{
    // For 1.0, the float bits 0x3F800000 are swapped to 0x0000803F, and the tiny number with those
    // bits is stored as a double.
    qToLittleEndian(Widened(qbswap(std::bit_cast<quint32>(float(value)))), stored);
}

/// If the bytes are damaged, the value doesn't change.
void GetNumber(const char* stored, double& value)
{
    // Undoes the steps of PutNumber in reverse. The test for a finite number has to follow the
    // swap, because a good number can look like a NaN while its bytes are swapped.
    const float number = std::bit_cast<float>(qbswap(Narrowed(qFromLittleEndian<quint64>(stored))));
    if (std::isfinite(number))
        value = number;
}

void PutColor(const RGBColor& color, char* stored)
{
    qToBigEndian(color.red, stored);
    qToBigEndian(color.green, stored + 2);
    qToBigEndian(color.blue, stored + 4);
}

RGBColor GetColor(const char* stored)
{
    return {qFromBigEndian<quint16>(stored), qFromBigEndian<quint16>(stored + 2),
            qFromBigEndian<quint16>(stored + 4)};
}

} // namespace

void FernAttrRec::Set(const TGAttributeRec& attributes)
{
    // A missing color resource becomes a default RGBColor.
    const auto colorOf = [](const TGSharedResource<TGColor>& color) {
        return color ? RGBColor(*color) : RGBColor();
    };
    penAlpha = attributes.PenAlpha();
    fillAlpha = attributes.FillAlpha();
    penSize = attributes.PenSize();
    overPrint = 0;
    penColor = colorOf(attributes.PenColor());
    fillColor = colorOf(attributes.FillColor());
    overPrintColor = colorOf(attributes.OverPrintColor());
}

void FernAttrRec::GetAttrRec(TGAttributeRec& attributes) const
{
    attributes.SetPenAlpha(penAlpha);
    attributes.SetFillAlpha(fillAlpha);
    attributes.SetPenSize(penSize);
    attributes.SetOverPrint(overPrint);
    attributes.SetPenColor(TGSharedResource<TGColor>(TGColor(penColor)));
    attributes.SetFillColor(TGSharedResource<TGColor>(TGColor(fillColor)));
    attributes.SetOverPrintColor(TGSharedResource<TGColor>(TGColor(overPrintColor)));
    attributes.SetPenPattern(kBlackPat());
    attributes.SetFillPattern(kNonePat());
}

QByteArray HostToFernAttrRec(const FernAttrRec& record)
{
    QByteArray stored(FernAttrRec::kStoredSize, '\0');
    char* at = stored.data();
    for (const double value : {record.penAlpha, record.fillAlpha, record.penSize, record.overPrint}) {
        PutNumber(value, at);
        at += kNumberSize;
    }
    for (const RGBColor& color : {record.penColor, record.fillColor, record.overPrintColor}) {
        PutColor(color, at);
        at += sizeof color;
    }
    return stored;
}

FernAttrRec FernAttrRecToHost(QByteArrayView stored)
{
    // Starts with the defaults of the struct, which GetNumber leaves in place for a number that
    // isn't finite: 1 for the alphas and the pen size, 0 for overprinting.
    FernAttrRec record;
    const char* at = stored.data();
    for (double* value : {&record.penAlpha, &record.fillAlpha, &record.penSize, &record.overPrint}) {
        GetNumber(at, *value);
        at += kNumberSize;
    }
    for (RGBColor* color : {&record.penColor, &record.fillColor, &record.overPrintColor}) {
        *color = GetColor(at);
        at += sizeof *color;
    }
    return record;
}
