/*
 * Wraps a TGText as a hashed attribute: the CRC of the text serves as the hash, and both ways to
 * replace the text after construction, SetText and Get, report the change to the base class.
 */
#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Text/TGText.h"

#include <QVariantMap>

class TGStreamBase;

/// The text that runs along the outline of an object.
class TGTextOnPath : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("tonp");

    TGTextOnPath() = default;
    explicit TGTextOnPath(const TGText& text) : mText(text) {}
    explicit TGTextOnPath(const QVariant& dictionary);

    const TGText& GetText() const { return mText; }
    void SetText(const TGText& text);

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    operator QVariantMap() const;

protected:
    quint64 SelfHashID() const override;

private:
    TGText mText;
};
