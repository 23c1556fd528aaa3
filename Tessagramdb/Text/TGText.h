#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/RichText.h"
#include "Platform/Text/RtfReader.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGColor.h"

#include <QByteArray>
#include <QVariantMap>

#include <memory>
#include <optional>
#include <vector>

namespace Platform {
struct Letters;
}

class TGDB;
class TGPolygonRef;
class TGStreamBase;
class TGStrokeworks;
class TGTextStyleRecord;
class TGUUID;
template <typename T>
class TGPtr;

/// Rich text on the drawing: the content of an advanced-text object, and of text that runs along a path.
///
/// A caption is as wide as its longest line; a paragraph has a width of its own and wraps. The text is kept
/// as RTF. Whatever needs characters or lines works on the working view, which is made of the RTF when it is
/// first asked for.
class TGText
{
public:
    TGText() = default;
    TGText(const TGRect& bounds, bool isCaption);
    explicit TGText(const QVariantMap& dictionary);
    TGText(const TGText&) = default;
    TGText& operator=(const TGText&) = default;
    virtual ~TGText();

    virtual std::unique_ptr<TGText> Clone() const;
    virtual void Draw(TGStrokeworks* env) const;
    /// Spreads the letters over the whole length of the path. Bounds, angle and flips do not matter.
    virtual void DrawOnPath(TGStrokeworks* env, const TGPolygonRef& path) const;
    virtual void Offset(const TGPoint& displacement);
    /// Scales and mirrors with an object that is brought from one rectangle to another. Sizes of letters
    /// follow while ScaleText() is on; lines that did not wrap do so only under ReframeText().
    virtual void Map(const TGRect& from, const TGRect& to);

    /// The text rectangle before it is turned.
    const TGRect& Bounds() const { return mBounds; }
    /// A caption that gets another width becomes a paragraph. Without recalculation everything stays as it is
    /// given.
    void SetBounds(const TGRect& bounds, bool recalculate = true);
    /// Makes the bounds as high as the text, and as wide if it is a caption. The upper left corner stays.
    void RecalcBounds();
    /// After a change of size: moves the bounds so that the turned text stays where it was on the sheet.
    void ReflowBounds(const TGRect& old);
    /// Around letters along a path.
    TGRect BoundsOnPath(const TGPolygonRef& path) const;
    /// In radians, about the middle of the bounds.
    double Angle() const { return mAngle; }
    void SetAngle(double angle) { mAngle = angle; }
    bool IsCaption() const { return mIsCaption; }
    void SetIsCaption(bool isCaption);
    /// Whether a line ends where no paragraph does.
    bool WrapsLines() const;
    /// Whether typing makes it wider: a caption, or a label that is centred or aligned right in a frame with
    /// room for its letters alone. Tools make those, and nobody has chosen their width.
    bool GrowsWithLetters() const;
    /// Whether mirroring shows the letters mirrored; else the text stays readable.
    bool TrueFlip() const { return mTrueFlip; }
    void SetTrueFlip(bool trueFlip) { mTrueFlip = trueFlip; }
    /// Kept for files; nothing is laid out by it.
    double LinePadding() const { return mLinePadding; }
    void SetLinePadding(double padding) { mLinePadding = padding; }

    // Content

    const QByteArray& RTFData() const { return mData; }
    void SetRTFData(const QByteArray& data, bool recalculate);
    /// Both forms are read, and kept as they are given.
    const QByteArray& RTFDData() const { return mData; }
    void SetRTFDData(const QByteArray& data, bool recalculate) { SetRTFData(data, recalculate); }
    QString GetText() const;
    /// The new characters look like the first one of before. Null changes nothing.
    void SetText(const QString& text);
    void AppendFromClipboard();
    int Length() const { return GetWorkingView().Length(); }
    bool Empty() const { return Length() == 0; }
    bool EmptySize() const { return Empty(); }
    int CountTables() const { return GetWorkingView().CountTables(); }
    quint64 CRC() const;
    std::size_t SizeInMemory() const { return sizeof *this + std::size_t(mData.size()); }
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    operator QVariantMap() const;

    /// The text laid out. Whoever changes it calls FlushWorkToData afterwards; it stays until the text is
    /// drawn.
    Platform::RichText& GetWorkingView() const;
    void ClearWorkingView() const { mView = {}; }
    void FlushWorkToData();

    /// Points count from the upper left corner of the bounds.
    int CharIndexAtPoint(const TGPoint& point) const;
    TGPoint PointAtCharIndex(int index) const;
    /// Room for the widest letter in the last font of the text; 0 without letters.
    void CalcMinCharWidthHeight(double& width, double& height) const;

    /// The outlines of the letters where they stand before the text is turned: points of Bezier polygons or,
    /// with a flatness other than 0, of straight-sided ones. One for each contour.
    std::vector<std::vector<TGPoint>> GetOutlines(double flatness) const;

    /// One upright page of the text's size, neither turned nor flipped.
    QByteArray CreatePDF() const;

    // One character. What it lacks is Helvetica, 12 points and black.

    Platform::TextAttributes Attrs(int index) const { return GetWorkingView().Attributes(index); }
    QString FontName(int index) const;
    double Size(int index) const;
    TGSharedResource<TGColor> Color(int index) const;
    /// Today's fonts have no numbers: always that of Helvetica, plain.
    void GetOldFont(int index, short& font, short& face) const;

    // Attributes. Getters tell those of the first character; setters change the whole text.

    Platform::Font TextFont() const; ///< null without characters
    void SetTextFont(const Platform::Font& font);
    QString TextFontName() const;
    void SetTextFontName(const QString& name);
    double TextSize() const;
    void SetTextSize(double size);
    TGSharedResource<TGColor> TextColor() const;
    void SetTextColor(const TGSharedResource<TGColor>& color);
    double TextOutline() const;
    void SetTextOutline(double width);
    bool TextShadow() const;
    void SetTextShadow(bool on);
    bool TextBold() const;
    void SetTextBold(bool on);
    bool TextItalic() const;
    void SetTextItalic(bool on);
    bool TextCondense() const;
    void SetTextCondense(bool on);
    bool TextExtend() const;
    void SetTextExtend(bool on);
    int TextUnderline() const;
    void SetTextUnderline(int style);
    int TextStrikethrough() const;
    void SetTextStrikethrough(int style);
    /// Bits of Platform::Font::Trait.
    unsigned long TextFace() const;
    /// Switches the traits on, and none off.
    void SetTextFace(unsigned long traits);
    /// Exactly these.
    void SetFontTraits(unsigned long traits);
    void SetTextPlain();

    double Leading() const; ///< 1 where there is none
    void SetLeading(double leading);
    void AddLeading(double amount);
    double LineHeightMultiple() const;
    void SetLineHeightMultiple(double multiple);
    Platform::TextAlignment TextAlignmet() const;
    void SetAlignment(Platform::TextAlignment alignment);

    /// Parts of a style that are set together.
    enum StyleParts : short {
        kStyleFont = 1,
        kStyleFace = 2,
        kStyleSize = 4,
        kStyleColor = 8,
        kWholeStyle = 15
    };
    TGTextStyleRecord TextStyle() const;
    void SetTextStyle(const TGTextStyleRecord& style, short parts);
    /// A command of the text menu, by its number.
    void SetTextAttrsCommand(TGPtr<TGDB> db, long long command);
    /// The text styles of the drawing, from cmdSetTextStyle on.
    void DoStylesMenu(TGPtr<TGDB> db, long long command);

    /// Lets the user edit the text in place, with a selection, and returns when that is done.
    void Edit(TGPtr<TGDB> db, long selectionStart, long selectionEnd);

private:
    /// Revisions are those of the text.
    struct WorkingView
    {
        /// Nothing while somebody is changing the text and has not written that back.
        WorkingView ForCopies() const
        {
            return !text || text->Revision() == revisionInData ? *this : WorkingView();
        }

        std::optional<Platform::RichText> text;
        quint64 revisionInData = 0;  ///< what the RTF says
        quint64 laidOutRevision = 0; ///< for which the width was chosen
        std::optional<Platform::RichText> onDarkSheet;
        quint64 revisionOnDarkSheet = 0;
        // These two follow from the RTF. The first is asked of every text when a large drawing is saved or
        // shown from afar, and a hundred thousand need not be laid out for that.
        std::optional<Platform::RtfSummary> glance;
        std::shared_ptr<const Platform::Letters> letters;
    };
    /// Copies of a text go on with the same layout.
    struct SharedView : WorkingView
    {
        SharedView() = default;
        SharedView(const SharedView& other) : WorkingView(other.ForCopies()) {}
        SharedView& operator=(const SharedView& other)
        {
            WorkingView::operator=(other.ForCopies());
            return *this;
        }
    };

    /// Null for a text without characters, and for one that has been laid out, which can have changed since.
    const Platform::RtfSummary* AtAGlance() const;
    /// Null likewise, and for a text of several lines that has not been drawn yet.
    const Platform::Letters* GetLetters() const;
    /// Null for a text that is more than letters, and while it is being changed. Else its layout is let go.
    const Platform::Letters* LettersToDraw() const;
    void FitToFontsHere();
    double WidthForLines() const;
    void LayOut() const;
    const Platform::RichText& ViewOnDarkSheet() const;
    /// A paragraph becomes as wide as its longest line without wrapping.
    void FitToLetters();
    void LayInto(const TGRect& place);
    QVariant FirstAttribute(const QString& name) const;
    void SetAttribute(const QString& name, const QVariant& value);
    void ChangeCase(long long command);

    QByteArray mData;
    TGRect mBounds;
    double mLinePadding = 0;
    double mAngle = 0;
    bool mIsCaption = false;
    bool mFlipHorizontal = false;
    bool mFlipVertical = false;
    bool mTrueFlip = true;
    mutable SharedView mView;
};

/// Where a turned rectangle has to lie so that its letters stay in place although it got another size, and so
/// another middle to turn about.
TGRect CalcFlowedRotationBounds(double angle, const TGRect& old, const TGRect& current);
/// Where a caption begins once it has another width: a right-aligned one keeps its right edge, and a centred
/// one its middle.
double LeftOfCaption(const TGRect& old, double width, Platform::TextAlignment alignment);

// For tools and plug-ins, which name themselves: the working view, and RecalcBounds.
Platform::RichText& TGTextUnspecified1(const TGUUID& caller, TGText* text);
void TGTextUnspecified2(const TGUUID& caller, TGText* text);
