#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/RichText.h"
#include "Platform/Text/RtfReader.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGColor.h"

#include <QByteArray>
#include <QVariantMap>

#include <functional>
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

/// Rich text in a drawing: the content of a text object, or text along a path.
///
/// A caption is as wide as its longest line; a paragraph has its own width and wraps its lines. The text is
/// stored as RTF. Functions that need characters or lines use the working view, which is created from the RTF
/// on demand.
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
    /// Distributes the letters over the whole length of the path. Ignores bounds, angle and flips.
    virtual void DrawOnPath(TGStrokeworks* env, const TGPolygonRef& path) const;
    virtual void Offset(const TGPoint& displacement);
    /// Scales and flips the text when its object is mapped from one rectangle to another. The font size is
    /// scaled only while ScaleText() is on, and lines that did not wrap start to wrap only while
    /// ReframeText() is on.
    virtual void Map(const TGRect& from, const TGRect& to);

    /// The rectangle of the text before rotation.
    const TGRect& Bounds() const { return mBounds; }
    /// Converts a caption to a paragraph if the width changes. If `recalculate` is false, only sets the
    /// bounds.
    void SetBounds(const TGRect& bounds, bool recalculate = true);
    /// Fits the height of the bounds to the text, and for a caption also the width. The top left corner
    /// doesn't move.
    void RecalcBounds();
    /// By how much substitute fonts lower the first baseline, since they may be higher than the chosen font.
    /// A caption moves up by this much to stay on its baseline. 0 for Latin texts.
    double ExtraAscent() const;
    /// Call it after the size has changed: moves the bounds so that the rotated text stays at the same place
    /// in the drawing.
    void ReflowBounds(const TGRect& old);
    /// Changes the characters or their attributes. The text keeps its place in the drawing, also if it is
    /// rotated: if its width changes, its alignment determines which side stays.
    void ChangeInPlace(const std::function<void(TGText&)>& change);
    /// The area of the text along a path.
    TGRect BoundsOnPath(const TGPolygonRef& path) const;
    /// The area of a text that extends beyond its bounds, since they are too narrow for its letters. Null for
    /// all other texts.
    TGRect OverflowArea() const;
    /// In radians, about the center of the bounds.
    double Angle() const { return mAngle; }
    void SetAngle(double angle) { mAngle = angle; }
    bool IsCaption() const { return mIsCaption; }
    void SetIsCaption(bool isCaption);
    /// Whether any line is wrapped, and not ended by a paragraph.
    bool WrapsLines() const;
    /// Whether typing makes the text wider: true for captions, and for centered or right-aligned labels whose
    /// width just fits their letters. Tools create such labels, so the user has not chosen their width.
    bool GrowsWithLetters() const;
    /// Whether flipping the text also flips its letters. Otherwise it stays readable.
    bool TrueFlip() const { return mTrueFlip; }
    void SetTrueFlip(bool trueFlip) { mTrueFlip = trueFlip; }
    /// Only stored in files, and not used for the layout.
    double LinePadding() const { return mLinePadding; }
    void SetLinePadding(double padding) { mLinePadding = padding; }

    // Content

    const QByteArray& RTFData() const { return mData; }
    void SetRTFData(const QByteArray& data, bool recalculate);
    /// Accepts RTF and RTFD, and stores either unchanged.
    const QByteArray& RTFDData() const { return mData; }
    void SetRTFDData(const QByteArray& data, bool recalculate) { SetRTFData(data, recalculate); }
    QString GetText() const;
    /// Replaces the text. The new characters have the attributes of the old first character. Does nothing if
    /// the string is null.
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

    /// The text with its layout. Call FlushWorkToData() after changing it. The reference is valid until the
    /// text is drawn.
    Platform::RichText& GetWorkingView() const;
    void ClearWorkingView() const { mView = {}; }
    void FlushWorkToData();

    /// Points are relative to the top left corner of the bounds.
    int CharIndexAtPoint(const TGPoint& point) const;
    TGPoint PointAtCharIndex(int index) const;
    /// The size of the widest letter in the font of the last character; 0 for an empty text.
    void CalcMinCharWidthHeight(double& width, double& height) const;

    /// The outlines of the letters in drawing coordinates, before the text is rotated, one for each contour.
    /// They are points of Bezier polygons or, if flatness is not 0, of polygons with straight sides.
    std::vector<std::vector<TGPoint>> GetOutlines(double flatness) const;

    /// A PDF page in the size of the text, neither rotated nor flipped.
    QByteArray CreatePDF() const;

    // The attributes of one character. Defaults are Helvetica, 12 points and black.

    Platform::TextAttributes Attrs(int index) const { return GetWorkingView().Attributes(index); }
    QString FontName(int index) const;
    double Size(int index) const;
    TGSharedResource<TGColor> Color(int index) const;
    /// Fonts have no such numbers, so this always returns that of Helvetica, plain.
    void GetOldFont(int index, short& font, short& face) const;

    // Attributes. Getters return those of the first character, setters change the whole text.

    Platform::Font TextFont() const; ///< null for an empty text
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
    /// A combination of Platform::Font::Trait.
    unsigned long TextFace() const;
    /// Adds these traits, and removes none.
    void SetTextFace(unsigned long traits);
    /// Sets exactly these traits.
    void SetFontTraits(unsigned long traits);
    void SetTextPlain();

    double Leading() const; ///< 1 if none is set
    void SetLeading(double leading);
    void AddLeading(double amount);
    double LineHeightMultiple() const;
    void SetLineHeightMultiple(double multiple);
    Platform::TextAlignment TextAlignmet() const;
    void SetAlignment(Platform::TextAlignment alignment);

    /// The parts of a style that SetTextStyle() sets.
    enum StyleParts : short {
        kStyleFont = 1,
        kStyleFace = 2,
        kStyleSize = 4,
        kStyleColor = 8,
        kWholeStyle = 15
    };
    TGTextStyleRecord TextStyle() const;
    void SetTextStyle(const TGTextStyleRecord& style, short parts);
    /// Executes a command of the text menu.
    void SetTextAttrsCommand(TGPtr<TGDB> db, long long command);
    /// Applies a text style of the drawing. Commands start at cmdSetTextStyle.
    void DoStylesMenu(TGPtr<TGDB> db, long long command);

    /// Lets the user edit the text in place, with a selection, and returns when editing has ended.
    void Edit(TGPtr<TGDB> db, long selectionStart, long selectionEnd);

private:
    /// The layout and other data derived from the RTF. The revisions are those of `text`.
    struct WorkingView
    {
        /// Empty while the text has changes that are not yet written to the RTF.
        WorkingView ForCopies() const
        {
            return !text || text->Revision() == revisionInData ? *this : WorkingView();
        }

        std::optional<Platform::RichText> text;
        quint64 revisionInData = 0;  ///< the revision that the RTF contains
        quint64 laidOutRevision = 0; ///< the revision for which the width was chosen
        std::optional<Platform::RichText> onDarkSheet;
        quint64 revisionOnDarkSheet = 0;
        // These two are calculated from the RTF without a layout. `glance` is needed for every text when a
        // large drawing is saved or shown at a small zoom, and layouts for a hundred thousand texts would
        // take too long.
        std::optional<Platform::RtfSummary> glance;
        std::shared_ptr<const Platform::Letters> letters;
    };
    /// Copies of a text share its layout.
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

    /// A summary of the RTF. Null for an empty text, and for a text that has a layout, since that may contain
    /// changes.
    const Platform::RtfSummary* AtAGlance() const;
    /// Null in the same cases, and for a text of several lines that has not been drawn yet.
    const Platform::Letters* GetLetters() const;
    /// Null for a text with more than plain letters, and while it has unsaved changes. Otherwise frees the
    /// layout.
    const Platform::Letters* LettersToDraw() const;
    /// Rotates and flips the text about the center of its bounds.
    QTransform Placement() const;
    void FitToFontsHere();
    double WidthForLines() const;
    void LayOut() const;
    const Platform::RichText& ViewOnDarkSheet() const;
    /// Makes a paragraph as wide as its longest line without wrapping.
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

/// Returns the bounds of a rotated text after its size has changed. Since the new size also moves the center
/// of rotation, they are offset so that the letters stay in place.
TGRect CalcFlowedRotationBounds(double angle, const TGRect& old, const TGRect& current);
/// Returns the left side of a caption after its width has changed: a right-aligned caption keeps its right
/// side, a centered one its center.
double LeftOfCaption(const TGRect& old, double width, Platform::TextAlignment alignment);

// For tools and plug-ins, which pass their identifier: these call GetWorkingView() and RecalcBounds().
Platform::RichText& TGTextUnspecified1(const TGUUID& caller, TGText* text);
void TGTextUnspecified2(const TGUUID& caller, TGText* text);
