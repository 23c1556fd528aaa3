#pragma once

class TGText;

/// Speeds up several changes to a text: its layout and its RTF are updated only once, when this object is
/// destroyed. Until then the text has its old bounds. The destructor also clears the working view.
class StTextChanges
{
public:
    explicit StTextChanges(TGText& text);
    ~StTextChanges();
    StTextChanges(const StTextChanges&) = delete;

private:
    TGText& mText;
    const TGText* mOuter;
    bool mOuterNeedsFlush;
};
