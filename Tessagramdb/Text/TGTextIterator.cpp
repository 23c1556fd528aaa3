/*
 * Lets code read and change a part of an attribute, such as the size inside a font, as if it were
 * an attribute itself. A table of aspects pairs each such name with the real attribute and two
 * functions, one to read the part and one to build the whole value with the part changed. The
 * constructor collects the runs, Next() steps through them, and on reaching the end it flushes the
 * changes if the iterator belongs to a TGText.
 */
#include "Tessagramdb/Text/TGTextIterator.h"

#include "Platform/Text/Font.h"
#include "Tessagramdb/Text/TGText.h"

#include <algorithm>

using Platform::Font;
using Platform::ParagraphStyle;
using Platform::TextAttributes;
using Platform::TextRange;
using Platform::TextShadow;

/// Reads a part of an attribute's value, and returns the value with that part changed.
struct TGTextIterator::Aspect
{
    QLatin1StringView name;
    QLatin1StringView attribute;
    QVariant (*read)(const QVariant& whole);
    QVariant (*changed)(const QVariant& whole, const QVariant& aspect);
};

namespace {

using I = TGTextIterator;
using Aspect = TGTextIterator::Aspect;

// A run without a font is treated as having the user's font, so there is a base whose parts can be
// changed.
Font FontOf(const QVariant& value)
{
    const Font font = value.value<Font>();
    return font.IsNull() ? Font::User() : font;
}

QVariant Renamed(const QVariant& value, const QVariant& name)
{
    const Font font = FontOf(value), named(name.toString(), font.Size());
    // If the font made from the name has that same name as its family, the name is a family's and
    // the old traits are added, so a bold run stays bold. The name of a single face brings its own
    // traits.
    const bool isFamily = named.FamilyName() == named.Name();
    return QVariant::fromValue(isFamily ? Font(named.Name(), font.Size(), font.Traits()) : named);
}

QVariant WithFace(const QVariant& value, const QVariant& face)
{
    const Font font = FontOf(value);
    const QList<Font> faces = Font::Faces(font.FamilyName(), font.Size());
    // A face that the family doesn't have leaves the font unchanged.
    const auto found = std::ranges::find(faces, face.toString(), &Font::FaceName);
    return QVariant::fromValue(found == faces.end() ? font : *found);
}

// The trait is a template parameter because the lambdas become plain function pointers, which
// can't capture it.
template <quint32 trait>
constexpr Aspect TraitAspect(QLatin1StringView name)
{
    return {name, I::kFont,
            [](const QVariant& font) { return QVariant((FontOf(font).Traits() & trait) != 0); },
            [](const QVariant& value, const QVariant& on) {
                const Font font = FontOf(value);
                return QVariant::fromValue(on.toBool() ? font.WithTraits(trait) : font.WithoutTraits(trait));
            }};
}

template <auto field>
constexpr Aspect ParagraphAspect(QLatin1StringView name)
{
    return {name, Platform::TextAttribute::kParagraph,
            [](const QVariant& value) { return QVariant(value.value<ParagraphStyle>().*field); },
            [](const QVariant& value, const QVariant& aspect) {
                auto style = value.value<ParagraphStyle>();
                style.*field = aspect.toDouble();
                return QVariant::fromValue(style);
            }};
}

const Aspect kAspects[] = {
    {I::kFont, I::kFont, [](const QVariant& font) { return QVariant::fromValue(FontOf(font)); },
     [](const QVariant&, const QVariant& font) { return font; }},
    {I::kFontName, I::kFont, [](const QVariant& font) { return QVariant(FontOf(font).Name()); }, Renamed},
    {I::kFontFace, I::kFont, [](const QVariant& font) { return QVariant(FontOf(font).FaceName()); },
     WithFace},
    {I::kFontSize, I::kFont, [](const QVariant& font) { return QVariant(FontOf(font).Size()); },
     [](const QVariant& font, const QVariant& size) {
         return QVariant::fromValue(FontOf(font).WithSize(size.toDouble()));
     }},
    TraitAspect<Font::Bold>(I::kFontBold),
    TraitAspect<Font::Italic>(I::kFontItalic),
    TraitAspect<Font::Condensed>(I::kFontCondense),
    TraitAspect<Font::Expanded>(I::kFontExtend),
    {I::kShadow, I::kShadow, [](const QVariant& shadow) { return QVariant(shadow.isValid()); },
     [](const QVariant&, const QVariant& on) {
         // Turning it off writes an invalid value, since the mere presence of a shadow reads as
         // on.
         return on.toBool() ? QVariant::fromValue(TextShadow()) : QVariant();
     }},
    {I::kLigatures, I::kLigatures,
     [](const QVariant& value) { return value.isValid() ? value : QVariant(1); },
     [](const QVariant&, const QVariant& value) { return value; }},
    {I::kAlign, Platform::TextAttribute::kParagraph,
     [](const QVariant& value) { return QVariant(int(value.value<ParagraphStyle>().alignment)); },
     [](const QVariant& value, const QVariant& alignment) {
         auto style = value.value<ParagraphStyle>();
         style.alignment = Platform::TextAlignmentOf(alignment.toInt());
         return QVariant::fromValue(style);
     }},
    ParagraphAspect<&ParagraphStyle::lineSpacing>(I::kLineSpacing),
    ParagraphAspect<&ParagraphStyle::lineHeightMultiple>(I::kLineHeightMultiple),
};

const Aspect* FindAspect(const QString& name)
{
    const auto aspect = std::ranges::find(kAspects, name, &Aspect::name);
    return aspect == std::end(kAspects) ? nullptr : aspect;
}

} // namespace

TGTextIterator::TGTextIterator(TGText* text, const QString& name)
    : TGTextIterator(text->GetWorkingView(), name, {text->GetWorkingView().All()})
{
    // Set only here, so an iterator over ranges of a rich text never flushes.
    mOwner = text;
}

TGTextIterator::TGTextIterator(Platform::RichText& text, const QString& name, const QList<TextRange>& ranges)
    : mText(text), mName(name), mAspect(FindAspect(name))
{
    // Runs are those of the real attribute, so neighbors can report the same value: two bold runs
    // of different sizes stay separate for kFontBold.
    if (mAspect)
        mName = mAspect->attribute;
    // All runs are collected before the first change, so changes can't shift or merge the ones
    // still to come.
    for (const TextRange range : ranges) {
        if (mName == kAllAttributes || mName == kFontInfo)
            for (const auto& [run, attributes] : text.Runs(range))
                mRuns.append({run, attributes});
        else
            mRuns.append(text.Runs(mName, range));
    }
}

bool TGTextIterator::Next()
{
    // Once stopped, further calls can't flush again. After Stop(), changes stay in the working
    // view without being flushed from here.
    if (mStopped)
        return false;
    if (mCurrent + 1 < mRuns.size()) {
        ++mCurrent;
        return true;
    }
    mStopped = true;
    if (mOwner && mChanged)
        mOwner->FlushWorkToData();
    return false;
}

QVariant TGTextIterator::Attribute() const
{
    // Next() must have returned true before, since mCurrent starts at -1.
    const QVariant& value = mRuns[mCurrent].value;
    return mAspect ? mAspect->read(value) : value;
}

void TGTextIterator::SetAttribute(const QVariant& value)
{
    // The whole value dates from when the runs were collected, so a second call for the same run
    // starts from the original again.
    const auto& [range, whole] = mRuns[mCurrent];
    if (mName == kFontInfo)
        return;
    mChanged = true;
    if (mName == kAllAttributes)
        mText.SetAttributes(value.toMap(), range);
    else
        mText.SetAttribute(mName, mAspect ? mAspect->changed(whole, value) : value, range);
}
