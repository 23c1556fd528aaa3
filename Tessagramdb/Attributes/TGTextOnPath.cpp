/*
 * Passes hashing, streaming and dictionary conversion on to the TGText it holds, which sits under
 * a single key in the dictionary.
 */
#include "Tessagramdb/Attributes/TGTextOnPath.h"

namespace {

constexpr const char* kTextKey = "advancedText";

}

TGTextOnPath::TGTextOnPath(const QVariant& dictionary) : mText(dictionary.toMap().value(kTextKey).toMap()) {}

TGTextOnPath::operator QVariantMap() const
{
    return {{kTextKey, QVariantMap(mText)}};
}

void TGTextOnPath::SetText(const TGText& text)
{
    mText = text;
    SetChanged();
}

quint64 TGTextOnPath::SelfHashID() const
{
    return mText.CRC();
}

void TGTextOnPath::Put(TGStreamBase& stream) const
{
    mText.Put(stream);
}

void TGTextOnPath::Get(TGStreamBase& stream)
{
    mText.Get(stream);
    // The text was read in place, not through SetText, so the change is reported here.
    SetChanged();
}
