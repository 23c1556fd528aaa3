#pragma once

class TGText;

/// For a block that changes a text several times: it is laid out and written down once, at the end, when its
/// working view goes. Its bounds are those of before until then.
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
