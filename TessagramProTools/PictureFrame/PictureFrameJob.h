#pragma once

#include "TessagramProTools/PictureFrame/PictureFrameRec.h"
#include "Tessagramdb/Object/TGObject.h"

class FernColor;

/// Builds a picture frame from plain objects, from the picture outward: a core and a mat around an opening,
/// or a molding with four mitered sides.
class PictureFrameJob
{
public:
    enum Detail {
        full,
        whileDragged, ///< a flat shadow, since real ones are slow to draw
        sample,       ///< for small pictures: no shadow, no fine lines, and a white opening
    };

    explicit PictureFrameJob(const PictureFrameRec& frame, Detail detail = full)
        : mRec(frame), mDetail(detail)
    {
    }

    /// Returns a group around the rectangle of the picture, with the widths from the settings.
    TGObject CreateObj(const TGRect& picture);
    /// The same with given rectangles, each inside the next. Without a core, the first two must be equal.
    TGObject CreateObj(const TGRect& picture, const TGRect& core, const TGRect& outer);

private:
    enum class Shape { rect, round, oval };

    void AddMat();
    void AddFramingBand();

    Shape Opening() const;
    bool HasShapedMat() const { return mRec.FrameStyle >= kFirstRoundedMat; }
    /// The corner diameter of an outline at this distance around the opening.
    double DiameterAt(double distance) const;

    /// Adds what a sample shows instead of a picture.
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
    /// Adds the sides in the order left, right, top, bottom, so that the miters are covered.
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
