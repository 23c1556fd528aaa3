/*
 * Gives a TGTextData its text and lets a TGTextDataRef hold none, copy it or take over another.
 */
#include "Tessagramdb/Object/TGKindRecords.h"
#include "Tessagramdb/Text/TGText.h"

namespace {

/// Texts in a drawing stay readable when they are flipped.
std::unique_ptr<TGText> StayingReadable(std::unique_ptr<TGText> text)
{
    if (text)
        text->SetTrueFlip(false);
    return text;
}

} // namespace

TGTextData::TGTextData() : text(StayingReadable(std::make_unique<TGText>())) {}

TGTextData::~TGTextData() = default;

TGTextDataRef TGTextDataRef::None()
{
    // A new reference starts with a text, which has to go.
    TGTextDataRef none;
    none.mData->text.reset();
    return none;
}

TGTextDataRef TGTextDataRef::Copy() const
{
    TGTextDataRef copy = None();
    if (mData->text)
        copy.mData->text = mData->text->Clone();
    return copy;
}

// Takes ownership of the text, which may be null.
void TGTextDataRef::SetTGTextPtr(TGText* text) const
{
    mData->text = StayingReadable(std::unique_ptr<TGText>(text));
}
