#pragma once

#include "Kitextras/RGBColor.h"

#include <QByteArray>

class TGAttributeRec;

/// How a copy in a linked offset object looks, as far as the object's records tell.
struct FernAttrRec
{
    static constexpr int kStoredSize = 64;

    FernAttrRec() = default;
    explicit FernAttrRec(const TGAttributeRec& attributes) { Set(attributes); }
    /// Overprinting is never taken over.
    void Set(const TGAttributeRec& attributes);
    /// With a solid pen and no fill. What the record does not know stays.
    void GetAttrRec(TGAttributeRec& attributes) const;

    double penAlpha = 1;
    double fillAlpha = 1;
    double penSize = 1;
    double overPrint = 0;
    RGBColor penColor;
    RGBColor fillColor;
    RGBColor overPrintColor;
};

/// The bytes that stand in drawings, and back. Numbers keep single precision.
QByteArray HostToFernAttrRec(const FernAttrRec& record);
FernAttrRec FernAttrRecToHost(QByteArrayView stored);
