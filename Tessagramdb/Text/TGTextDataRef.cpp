#include "Tessagramdb/Object/TGKindRecords.h"
#include "Tessagramdb/Text/TGText.h"

TGTextData::TGTextData() : text(std::make_unique<TGText>()) {}

TGTextData::~TGTextData() = default;

TGTextDataRef TGTextDataRef::None()
{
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

void TGTextDataRef::SetTGTextPtr(TGText* text) const
{
    mData->text.reset(text);
}
