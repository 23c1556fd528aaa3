#pragma once

#include "TessagramProTools/PictureFrame/PictureFrameRec.h"
#include "Tessagramdb/Object/TGObject.h"

class FernColor;

/// Builds a picture frame of plain objects, from the picture outwards: a core and a mat round an opening, or
/// a moulding of four mitred sides.
class PictureFrameJob
{
public:
    enum Detail {
        full,
        whileDragged, ///< a flat shadow, since real ones take long to draw
        sample,       ///< for small pictures: no shadow and no fine lines, and the opening is white
    };

    explicit PictureFrameJob(const PictureFrameRec& frame, Detail detail = full)
        : mRec(frame), mDetail(detail)
    {
    }

    /// A group round the rectangle of the picture, with the widths of the settings.
    TGObject CreateObj(const TGRect& picture);
    /// The same between these rectangles, of which each lies in the next. Without a core the first two are
    /// one.
    TGObject CreateObj(const TGRect& picture, const TGRect& core, const TGRect& outer);

private:
    enum class Shape { rect, round, oval };

    void AddMat();
    void AddFramingBand();

    Shape Opening() const;
    bool HasShapedMat() const { return mRec.FrameStyle >= kFirstRoundedMat; }
    /// Of an outline that runs round the opening at that distance.
    double DiameterAt(double distance) const;

    /// What a sample shows in place of a picture.
    void AddPaper();
    void AddShadow();
    void AddCore();
    void AddRing(Shape inner, const TGRect& from, Shape outer, const TGRect& to, TGObject piece);
    void AddRuledLines();
    static TGObject Outline(Shape shape, const TGRect& rect, double diameter, double width,
                            const FernColor& color);
    void AddOutline(Shape shape, const TGRect& rect, double width, const FernColor& color);
    /// A band of gold with dark edges.
    void AddGold(Shape shape, const TGRect& rect);

    void AddBand(const TGRect& inner, const TGRect& outer, const FernColor& color);
    /// In the order left, right, top, bottom, so that the mitres are covered.
    void AddSides(const TGRect& inner, const TGRect& outer,
                  const std::function<void(int side, TGObject& piece)>& paint);
    void AddStripe(const FernColor& color, double inner, double outer);
    void AddWhiteLine(double place);
    void SetCoreGradient(TGObject& ring) const;
    void SetMouldingGradient(double angle, TGObject& piece) const;

    void Add(const TGObject& piece);

    double CoreWidth() const { return (mCoreRect.Width() - mPictRect.Width()) / 2; }
    double MatWidth() const { return (mOuterRect.Width() - mCoreRect.Width()) / 2; }

    const PictureFrameRec mRec;
    const Detail mDetail;
    TGRect mPictRect, mCoreRect, mOuterRect;
    TGObjectList mList;
};
