#pragma once

#include "Tessagramdb/Drawing/TGText.h"

/// A text on yellow paper.
class CStickyNote : public TGText
{
public:
    using TGText::TGText;

    std::unique_ptr<TGText> Clone() const override;
    void Draw(TGStrokeworks* env) const override;
};

bool IsStickyNote(const TGText* text);
