/*
 * Holds the rectangle and caption state of a text and keeps both consistent when the bounds
 * change.
 */
#include "Tessagramdb/Drawing/TGText.h"

TGText::TGText(const TGRect& bounds, bool isCaption) : mBounds(bounds), mIsCaption(isCaption) {}

TGText::~TGText() = default;

std::unique_ptr<TGText> TGText::Clone() const
{
    // The copy constructor is protected, so std::make_unique could not call it.
    return std::unique_ptr<TGText>(new TGText(*this));
}

void TGText::SetBounds(const TGRect& bounds, bool recalculate)
{
    // A caption that is given another width becomes a paragraph; a new height or position does not
    // matter.
    if (recalculate && bounds.Width() != mBounds.Width())
        mIsCaption = false;
    mBounds = bounds;
}

void TGText::Offset(const TGPoint& displacement)
{
    mBounds.Offset(displacement);
}

// Text without characters has no font, and nothing to set one on.

Platform::Font TGText::FirstFont() const
{
    return {};
}

void TGText::SetFont(const Platform::Font&) {}
void TGText::SetFontSize(double) {}
void TGText::SetFontTraits(unsigned long) {}
