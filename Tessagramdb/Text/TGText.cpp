#include "Tessagramdb/Text/TGText.h"

#include "BMUtilities/TGStreamBase.h"
#include "Platform/Error.h"
#include "Platform/Text/Letters.h"
#include "Platform/Text/RtfWriter.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Text/StTextChanges.h"
#include "Tessagramdb/Text/TGTextIterator.h"
#include "Tessagramdb/Text/TextTables.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>

#include <cmath>
#include <utility>

using Platform::RichText;
using Platform::TextLine;

namespace {

constexpr int kFirstVersionWithLinePadding = 74;
/// The width at which even captions wrap.
constexpr double kCaptionWidth = 14400;
constexpr double kCaptionSpare = 1; ///< A caption is this much wider than its longest line.
constexpr double kUnnoticed = 0.05;
constexpr double kMostOfALine = 0.6; ///< Fonts differ in height, so this is less than 1.
constexpr double kLeastIndent = 1e-3;
constexpr double kRounding = 1e-6;

/// Whether a line doesn't start at its left edge: if it is centered, right-aligned or in a right-to-left
/// script.
bool HangsRight(const TextLine& line)
{
    return line.used.left() > line.rect.left() + kLeastIndent;
}

/// The width of a caption with such lines.
double TightWidth(double naturalWidth)
{
    return std::ceil(naturalWidth) + 1;
}

/// The width of a caption whose letters all have the same attributes. A hundred times as fast as a layout.
double CaptionWidth(const Platform::RtfSummary& text)
{
    double width = 0;
    for (const QString& line : text.plainText.split(u'\n'))
        width = std::max(width, text.font.Width(line));
    return width + kCaptionSpare;
}

/// Returns the readable part of a damaged text, so that the drawing is valid again after saving.
QByteArray Salvaged(const QByteArray& rtf, TGStreamBase& stream)
{
    if (Platform::IsWholeRtf(rtf))
        return rtf;
    TGLogError("A text can be read only in part.");
    stream.NoteLoss();
    return Platform::WriteRtf(Platform::ReadRtf(rtf));
}

} // namespace

TGText::TGText(const TGRect& bounds, bool isCaption) : mBounds(bounds), mIsCaption(isCaption) {}

TGText::TGText(const QVariantMap& dictionary)
{
    mData = dictionary.value("RTFData").toByteArray();
    SetBounds(TGRect(dictionary.value("bounds").toMap()));
    mAngle = dictionary.value("rotation").toDouble();
    SetIsCaption(dictionary.value("isCaption").toBool());
    mFlipHorizontal = dictionary.value("flipH").toBool();
    mFlipVertical = dictionary.value("flipV").toBool();
    mTrueFlip = dictionary.value("trueFlipText").toBool();
    mLinePadding = dictionary.value("padding").toDouble();
}

TGText::operator QVariantMap() const
{
    QVariantMap dictionary{
        {"bounds", mBounds.Dictionary()}, {"padding", mLinePadding},  {"rotation", mAngle},
        {"isCaption", mIsCaption},        {"flipH", mFlipHorizontal}, {"flipV", mFlipVertical},
        {"trueFlipText", mTrueFlip}};
    if (!mData.isEmpty())
        dictionary.insert("RTFData", mData);
    return dictionary;
}

TGText::~TGText() = default;

std::unique_ptr<TGText> TGText::Clone() const
{
    return std::make_unique<TGText>(*this);
}

void TGText::Put(TGStreamBase& stream) const
{
    stream.PutUInt32(quint32(mData.size()));
    stream.PutChars(mData.constData(), std::size_t(mData.size()));
    stream.PutTGRect(mBounds);
    stream.PutDouble(mAngle);
    stream.PutBool(mIsCaption);
    stream.PutBool(mFlipHorizontal);
    stream.PutBool(mFlipVertical);
    if (stream.streamVersion >= kFirstVersionWithLinePadding)
        stream.PutDouble(mLinePadding);
}

void TGText::Get(TGStreamBase& stream)
{
    if (const QByteArray data = stream.GetData(); !data.isEmpty())
        mData = Salvaged(data, stream);
    mBounds = stream.GetTGRect();
    mAngle = stream.GetDouble();
    mIsCaption = stream.GetBool();
    mFlipHorizontal = stream.GetBool();
    mFlipVertical = stream.GetBool();
    if (stream.streamVersion >= kFirstVersionWithLinePadding)
        mLinePadding = stream.GetDouble();
    ClearWorkingView();
    FitToFontsHere();
}

/// Updates the bounds if the text was saved on a computer with other fonts. The bounds of centered and
/// right-aligned captions determine where the letters are, so they must always fit them. Other bounds only
/// grow, since the text needs its old bounds again where the fonts are installed.
void TGText::FitToFontsHere()
{
    const Platform::RtfSummary* const glance = AtAGlance();
    if (!glance)
        return;
    const Platform::TextAlignment alignment = glance->alignment;
    const bool hangs =
        alignment == Platform::TextAlignment::Center || alignment == Platform::TextAlignment::Right;
    const bool isPlacedByWidth = mIsCaption && hangs;
    if (glance->hasItsFonts &&
        (!isPlacedByWidth || NearlyEqual(mBounds.Width(), CaptionWidth(*glance), kUnnoticed)))
        return;
    const auto paragraphs = double(glance->plainText.count(u'\n') + 1); // the next calls free the summary
    const TGRect old = mBounds;
    RecalcBounds();
    if (hangs && WrapsLines()) {
        // A label created by a tool had one line for each paragraph, and keeps them.
        const TGRect wrapped = mBounds;
        FitToLetters();
        const double line = mBounds.Height() / paragraphs;
        if (old.Height() > mBounds.Height() + kMostOfALine * line)
            SetBounds(wrapped, false);
    }
    if (!isPlacedByWidth)
        mBounds |= old;
    if (hangs)
        Offset({LeftOfCaption(old, mBounds.Width(), alignment) - old.left, 0});
    ReflowBounds(old);
    mView.text.reset(); // the layouts of a large drawing would fill the memory
}

quint64 TGText::CRC() const
{
    return crc64(0, mData.constData(), std::size_t(mData.size()));
}

TGRect TGText::OverflowArea() const
{
    // Lines also break within words, so only a frame that is narrower than a letter is too narrow. All other
    // texts need no layout for this.
    constexpr double kWidestLetter = 2; // in font sizes
    const Platform::RtfSummary* const glance = AtAGlance();
    if (mIsCaption || (glance && mBounds.Width() > kWidestLetter * glance->font.Size()))
        return {};
    const bool isKept = mView.text.has_value();
    const QRectF used = GetWorkingView().UsedRect().translated(mBounds.TopLeft());
    if (!isKept)
        mView.text.reset();
    return used.width() > mBounds.Width() ? TGRect(Placement().mapRect(used)) : TGRect();
}

// Content

void TGText::SetRTFData(const QByteArray& data, bool recalculate)
{
    ClearWorkingView();
    mData = data;
    if (recalculate)
        RecalcBounds();
}

void TGText::SetText(const QString& text)
{
    if (text.isNull())
        return;
    RichText& view = GetWorkingView();
    view.Replace(view.All(), text);
    FlushWorkToData();
}

void TGText::AppendFromClipboard()
{
    const QMimeData* const clipboard = QGuiApplication::clipboard()->mimeData();
    if (!clipboard)
        return;
    RichText& view = GetWorkingView();
    for (const char* const format : {"text/rtf", "application/rtf"}) {
        if (clipboard->hasFormat(format)) {
            view.Insert(view.Length(), Platform::ReadRtf(clipboard->data(format)));
            return FlushWorkToData();
        }
    }
    view.Replace({view.Length(), 0}, clipboard->text());
    FlushWorkToData();
}

const Platform::RtfSummary* TGText::AtAGlance() const
{
    if (mView.text || mData.isEmpty())
        return nullptr;
    if (!mView.glance)
        mView.glance = Platform::SummaryOfRtf(mData);
    return mView.glance->plainText.isEmpty() ? nullptr : &*mView.glance;
}

QString TGText::GetText() const
{
    const Platform::RtfSummary* const glance = AtAGlance();
    return glance ? glance->plainText : GetWorkingView().PlainText();
}

RichText& TGText::GetWorkingView() const
{
    if (!mView.text) {
        Platform::Error error;
        mView.text = mData.isEmpty() ? RichText() : Platform::ReadRtf(mData, &error);
        if (error)
            TGLogError("A text can be read only in part: %s", qUtf8Printable(error.text));
        LayOut();
        mView.revisionInData = mView.text->Revision();
    }
    return *mView.text;
}

namespace {

const TGText* gBeingChanged = nullptr;
bool gNeedsFlush = false;

} // namespace

StTextChanges::StTextChanges(TGText& text)
    : mText(text), mOuter(std::exchange(gBeingChanged, &text)),
      mOuterNeedsFlush(std::exchange(gNeedsFlush, false))
{
}

StTextChanges::~StTextChanges()
{
    gBeingChanged = mOuter;
    if (!std::exchange(gNeedsFlush, mOuterNeedsFlush))
        return;
    mText.FlushWorkToData();
    mText.ClearWorkingView();
}

void TGText::FlushWorkToData()
{
    if (!mView.text)
        return;
    if (gBeingChanged == this) {
        gNeedsFlush = true;
        return;
    }
    mData = Platform::WriteRtf(*mView.text);
    mView.revisionInData = mView.text->Revision();
    mView.glance.reset();
    mView.letters.reset();
    RecalcBounds();
}

// Layout

double TGText::WidthForLines() const
{
    if (mIsCaption)
        return kCaptionWidth;
    double width = mBounds.Width();
    if (ValidateFloat(width))
        TGTrace("GetWorkingView() out of range.  width: %g", mBounds.Width());
    return width;
}

void TGText::LayOut() const
{
    RichText& view = *mView.text;
    view.SetWidth(WidthForLines());
    if (mIsCaption && !view.IsEmpty() &&
        (view.CountTables() > 0 || std::ranges::any_of(view.Lines(), HangsRight)))
        view.SetWidth(TightWidth(NaturalWidth(view)));
    mView.laidOutRevision = view.Revision();
}

const Platform::Letters* TGText::GetLetters() const
{
    if (const Platform::RtfSummary* const glance = AtAGlance(); glance && !mView.letters) {
        mView.letters = Platform::LettersOfLine(*glance, WidthForLines());
        if (mIsCaption && mView.letters && mView.letters->used.left() > kLeastIndent)
            mView.letters = Platform::LettersOfLine(*glance, TightWidth(mView.letters->naturalWidth));
    }
    return mView.text ? nullptr : mView.letters.get();
}

void TGText::RecalcBounds()
{
    if (mView.text && mView.text->Revision() != mView.laidOutRevision)
        LayOut(); // the new text may need another width
    double height = 0, width = 0;
    if (const Platform::Letters* const letters = GetLetters()) {
        height = letters->height;
        width = letters->naturalWidth;
    } else if (const RichText& view = GetWorkingView(); !view.IsEmpty()) {
        height = view.Height();
        width = mIsCaption ? NaturalWidth(view) : 0;
    }
    mBounds.bottom = mBounds.top + height;
    if (mIsCaption)
        mBounds.right = mBounds.left + width + kCaptionSpare;
}

/// Compares the first line with one of spaces, which every font has.
double TGText::ExtraAscent() const
{
    constexpr char16_t kLastLatinLetter = 0x17F;
    const QString text = GetText();
    if (std::ranges::all_of(text, [](QChar letter) { return letter.unicode() <= kLastLatinLetter; }))
        return 0;
    const bool isKept = mView.text.has_value();
    const RichText& view = GetWorkingView();
    const TextLine line = view.Lines().value(0); // a text of absurd size has no lines
    RichText spaces = view;
    for (auto [range, look] : view.Runs(line.range)) {
        range.length -= text[range.End() - 1] == u'\n'; // a break within a paragraph
        if (!look.contains(Platform::TextAttribute::kPicture))
            spaces.Replace(range, QString(range.length, u' '));
    }
    const double extra = line.baseline - spaces.Lines().value(0).baseline;
    if (!isKept)
        mView.text.reset();
    return extra > kUnnoticed ? extra : 0;
}

void TGText::SetIsCaption(bool isCaption)
{
    mIsCaption = isCaption;
    ClearWorkingView();
}

void TGText::SetBounds(const TGRect& bounds, bool recalculate)
{
    const TGPoint before = mBounds.Size(), now = bounds.Size();
    mBounds = bounds;
    if (now == before)
        return;
    if (recalculate && !NearlyEqual(now.h, before.h, kRounding)) // moving causes rounding errors
        mIsCaption = false;
    ClearWorkingView();
    if (recalculate)
        RecalcBounds();
}

void TGText::ReflowBounds(const TGRect& old)
{
    if (mAngle != 0)
        SetBounds(CalcFlowedRotationBounds(mAngle, old, mBounds), false);
}

void TGText::ChangeInPlace(const std::function<void(TGText&)>& change)
{
    const TGRect old = mBounds;
    const bool isLabel = !mIsCaption && GrowsWithLetters();
    change(*this);
    if (isLabel)
        FitToLetters();
    if (mIsCaption || isLabel)
        Offset({LeftOfCaption(old, mBounds.Width(), TextAlignmet()) - mBounds.left, 0});
    ReflowBounds(old);
}

TGRect CalcFlowedRotationBounds(double angle, const TGRect& old, const TGRect& current)
{
    const auto shift = [angle](const TGPoint& center) {
        TGPoint turned = center;
        turned.Rotate(angle);
        return center - turned;
    };
    return current + (shift(old.MidPt()) - shift(current.MidPt()));
}

double LeftOfCaption(const TGRect& old, double width, Platform::TextAlignment alignment)
{
    const double grown = width - old.Width();
    if (alignment == Platform::TextAlignment::Right)
        return old.left - grown;
    return alignment == Platform::TextAlignment::Center ? old.left - grown / 2 : old.left;
}

TGRect TGText::BoundsOnPath(const TGPolygonRef& path) const
{
    constexpr double kRoomForLetters = 50;
    TGRect bounds = path.Bounds();
    bounds.Outset(kRoomForLetters);
    return bounds;
}

void TGText::Offset(const TGPoint& displacement)
{
    mBounds.Offset(displacement);
}

void TGText::Map(const TGRect& from, const TGRect& to)
{
    const double horizontal = to.Width() / from.Width(), vertical = to.Height() / from.Height();
    TGRect place = mBounds;
    place.Map(from, to);
    place.Rectify();
    // Rounding errors of a move or a flip are not a new size.
    const bool isResized = !NearlyEqual(place.Width(), mBounds.Width(), kRounding) ||
                           !NearlyEqual(place.Height(), mBounds.Height(), kRounding);
    const bool keepsLines = isResized && !ReframeText() && !WrapsLines();
    const bool isLabel = keepsLines && !mIsCaption && GrowsWithLetters();
    if (!isResized || (keepsLines && mIsCaption))
        Offset(place.TopLeft() - mBounds.TopLeft());
    else
        SetBounds(place);
    if (mTrueFlip) {
        mFlipHorizontal ^= horizontal < 0;
        mFlipVertical ^= vertical < 0;
    }
    const double scale = std::abs(vertical);
    if (ScaleText() && std::isfinite(scale) && scale != 0 && scale != 1)
        for (TGTextIterator runs(this, TGTextIterator::kFontSize); runs.Next();)
            runs.SetAttribute(runs.Attribute().toDouble() * scale);
    RecalcBounds();
    if (isLabel || (keepsLines && WrapsLines()))
        FitToLetters();
    if (keepsLines)
        LayInto(place);
    else
        ReflowBounds(place);
}

bool TGText::WrapsLines() const
{
    if (mIsCaption)
        return false;
    const RichText& view = GetWorkingView();
    return std::ranges::any_of(view.Lines(), [text = view.PlainText()](const TextLine& line) {
        const int end = line.range.End();
        return end > 0 && end < text.size() && text[end] != u'\n' && text[end - 1] != u'\n';
    });
}

bool TGText::GrowsWithLetters() const
{
    constexpr double kMostMargins = 2;
    if (mIsCaption)
        return true;
    const RichText& view = GetWorkingView();
    return !view.IsEmpty() && TextAlignmet() != Platform::TextAlignment::Left && !WrapsLines() &&
           mBounds.Width() - NaturalWidth(view) < kMostMargins + kRounding;
}

void TGText::FitToLetters()
{
    SetIsCaption(true);
    RecalcBounds();
    SetIsCaption(false);
}

/// Moves the text within the rectangle that it was scaled to: a centered text to the center, any other text
/// to the top left or top right corner, depending on its alignment.
void TGText::LayInto(const TGRect& place)
{
    const TGPoint room = place.Size() - mBounds.Size();
    const Platform::TextAlignment alignment = TextAlignmet();
    if (alignment == Platform::TextAlignment::Center)
        Offset(room / 2);
    else if (alignment == Platform::TextAlignment::Right)
        Offset({room.h, 0});
    ReflowBounds(place);
}

int TGText::CharIndexAtPoint(const TGPoint& point) const
{
    return GetWorkingView().PositionAt(point);
}

TGPoint TGText::PointAtCharIndex(int index) const
{
    return GetWorkingView().CharacterRect(index).topLeft();
}

void TGText::CalcMinCharWidthHeight(double& width, double& height) const
{
    const RichText& view = GetWorkingView();
    width = height = 0;
    if (view.IsEmpty())
        return;
    TGTextIterator last(GetWorkingView(), TGTextIterator::kFont, {{view.Length() - 1, 1}});
    last.Next();
    const auto font = last.Attribute().value<Platform::Font>();
    width = font.MaximumAdvance();
    height = font.Ascent() + font.Descent() + font.Leading();
}

RichText& TGTextUnspecified1(const TGUUID&, TGText* text)
{
    return text->GetWorkingView();
}

void TGTextUnspecified2(const TGUUID&, TGText* text)
{
    text->RecalcBounds();
}
