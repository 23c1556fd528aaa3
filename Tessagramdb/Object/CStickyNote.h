/*
 * Declares a text that fills its own area with a fixed color before drawing itself.
 */
#pragma once

#include "Tessagramdb/Text/TGText.h"

/// A text on yellow paper.
class CStickyNote : public TGText
{
public:
    static constexpr Platform::Color kPaper{252 / 255.0, 243 / 255.0, 66 / 255.0};

    using TGText::TGText;

    // Keeps the exact type, on which IsStickyNote depends.
    std::unique_ptr<TGText> Clone() const override;
    void Draw(TGStrokeworks* env) const override;
};

bool IsStickyNote(const TGText* text);
