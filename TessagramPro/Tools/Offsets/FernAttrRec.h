#pragma once

#include "Kitextras/RGBColor.h"

#include <QByteArray>

class TGAttributeRec;

/// The look of a copy in a linked offset object, as far as it is stored in the object's records.
struct FernAttrRec
{
    static constexpr int kStoredSize = 64;

    FernAttrRec() = default;
    explicit FernAttrRec(const TGAttributeRec& attributes) { Set(attributes); }
    /// Doesn't copy overprinting.
    void Set(const TGAttributeRec& attributes);
    /// Sets a solid pen and no fill. Attributes that aren't in the record don't change.
    void GetAttrRec(TGAttributeRec& attributes) const;

    double penAlpha = 1;
    double fillAlpha = 1;
    double penSize = 1;
    double overPrint = 0;
    RGBColor penColor;
    RGBColor fillColor;
    RGBColor overPrintColor;
};

/// Convert to and from the bytes that drawings store. Numbers have single precision.
QByteArray HostToFernAttrRec(const FernAttrRec& record);
FernAttrRec FernAttrRecToHost(QByteArrayView stored);
