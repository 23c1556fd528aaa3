/*
 * Turns the first page of a PDF into a list of outlines, captions and pictures, in the order in
 * which they are painted. The parser hands each object to handleObject, which collects operands
 * until an operator arrives and then runs the method for it from a table. These methods change the
 * graphics state, build the current path or append elements, and a form runs the same reader again
 * on its own content. What the elements can't express, such as patterns, shadings and masks made
 * of shapes, is written as a few operators and rendered to a picture, within a budget of pixels.
 */
#include "Platform/Pdf/PdfContent.h"

#include "Platform/Pdf/PdfHiddenLayers.h"
#include "Platform/Pdf/PdfPictures.h"
#include "Platform/Pdf/PdfText.h"

#include <QPainter>

#include <qpdf/Pl_String.hh>

#include <algorithm>
#include <cmath>
#include <exception>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>

namespace Platform {

namespace {

// Limits against malicious files: forms can paint other forms endlessly.
constexpr int kMostNesting = 16;
constexpr int kMostForms = 20'000;
constexpr int kMostOperators = 5'000'000;
constexpr int kMostInlinePictures = 5'000; ///< qpdf's time grows with their square
constexpr qint64 kMostPixels = 200'000'000;
constexpr qint64 kPixelsOfAFile = 50'000; ///< minimum cost of each rendered picture, in pixels

constexpr int kInvisible = 3; ///< a render mode of text; the letters of higher ones clip

// Reaches from -1000000 to 1000000 in both directions, so it covers what is rendered, whatever its
// position. The area and the clip limit what is seen of it.
constexpr const char* kFillAll = "-1000000 -1000000 2000000 2000000 re f";

/// Letters that clip what is painted after them. Their outlines are unknown, so they get its color instead.
struct ClippingText
{
    std::vector<std::pair<PdfCaption, QPointF>> captions; ///< with their ends; none once they are painted
    // Encloses the letters in page coordinates. The color for them is averaged over this area.
    QRectF frame;
};

// Copied as a whole when the content saves its state and when a form begins, so a new member is
// restored without further code.
struct GraphicsState
{
    QTransform toPage;
    PdfOutline pen; ///< without its path and colors
    Color fill = Colors::Black;
    Color stroke = Colors::Black;
    double fillAlpha = 1;
    double strokeAlpha = 1;
    double groupAlpha = 1;    ///< the alpha of the group that is being painted
    QPDFObjectHandle fillInk; ///< the color space if its colors are mixed from inks
    QPDFObjectHandle strokeInk;
    QByteArray fillSpace; ///< operators that set the color space
    std::optional<PdfPaint> fillPattern;
    bool isMasked = false;         ///< by the brightness of another picture
    std::optional<PdfPaint> shape; ///< sets the mask if it consists of the shapes of objects
    bool isBlended = false;        ///< whether it is blended with what is below
    PdfClip clip;
    // Copies of the state share it. Letters painted after a save are therefore not painted a
    // second time after the restore.
    std::shared_ptr<ClippingText> clippingText; ///< null for none

    const PdfFont* font = nullptr;
    double fontSize = 1;
    double letterSpace = 0;
    double wordSpace = 0;
    double stretch = 1;
    double leading = 0;
    double rise = 0;
    int renderMode = 0;
};

bool IsFinite(const QRectF& rect)
{
    // One sum is enough, since infinity or NaN in any part makes it infinite or NaN.
    return std::isfinite(rect.left() + rect.top() + rect.width() + rect.height());
}

/// How much a transform scales lengths.
double Growth(const QTransform& transform)
{
    // The determinant is the growth of areas, its root that of lengths. Scaling by 2 across and 8
    // up gives 16, so lengths count as 4 times as long.
    return std::sqrt(std::abs(transform.determinant()));
}

class ContentReader : public QPDFObjectHandle::ParserCallbacks
{
public:
    /// Appends to the elements, so that those before an error are kept.
    ContentReader(QPDF& file, const QRectF& page, std::vector<PdfElement>& result, bool (*isCancelled)())
        : elements(result), mFile(file), mHiddenLayers(file), mIsCancelled(isCancelled)
    {
        mPage.addRect(page);
    }

    void Read(QPDFPageObjectHelper content)
    {
        QPDFObjectHandle resources = content.getAttribute("/Resources", false);
        // A form without resources of its own uses those of the page.
        const QPDFObjectHandle outer = mResources;
        if (resources.isDictionary())
            mResources = resources;
        content.parseContents(this);
        // Forms are read in the middle of their page, which goes on afterwards and needs its own
        // resources again.
        mResources = outer;
    }

    void handleObject(QPDFObjectHandle object, std::size_t, std::size_t) override
    {
        constexpr std::size_t kMostOperands = 1000;
        if (!object.isOperator()) {
            // Limits the memory for content that lists operands without end. Those beyond the
            // limit are dropped, and the operator still runs with the first ones.
            if (mOperands.size() < kMostOperands)
                mOperands.push_back(object);
            return;
        }
        // This ends only the content being read, so after a form the outer content goes on. The
        // count stays above the limit, however, and ends that one at its next operator.
        if (++mOperators > kMostOperators || (mIsCancelled && mIsCancelled()))
            terminateParsing();
        struct Operator
        {
            // The least number the method needs. Methods index mOperands up to this number without
            // a check of their own, so raise it if one reads more.
            std::size_t operands;
            void (ContentReader::*run)();
        };
        using R = ContentReader;
        static const std::unordered_map<std::string, Operator> kOperators = {
            {"q", {0, &R::Save}},
            {"Q", {0, &R::Restore}},
            {"cm", {6, &R::Concat}},
            {"gs", {1, &R::SetExtendedState}},
            {"w", {1, &R::SetLineWidth}},
            {"J", {1, &R::SetCap}},
            {"j", {1, &R::SetJoin}},
            {"d", {2, &R::SetDashes}},

            {"m", {2, &R::MoveTo}},
            {"l", {2, &R::LineTo}},
            {"c", {6, &R::CurveTo}},
            {"v", {4, &R::CurveFromCurrent}},
            {"y", {4, &R::CurveToEnd}},
            {"h", {0, &R::ClosePath}},
            {"re", {4, &R::AddRect}},
            {"W", {0, &R::ClipTo<Qt::WindingFill>}},
            {"W*", {0, &R::ClipTo<Qt::OddEvenFill>}},
            {"n", {0, &R::EndPath}},
            {"f", {0, &R::Paint<Paints::area>}},
            {"F", {0, &R::Paint<Paints::area>}},
            {"f*", {0, &R::Paint<Paints::area, Qt::OddEvenFill>}},
            {"S", {0, &R::Paint<Paints::lines>}},
            {"s", {0, &R::CloseAnd<&R::Paint<Paints::lines>>}},
            {"B", {0, &R::Paint<Paints::both>}},
            {"B*", {0, &R::Paint<Paints::both, Qt::OddEvenFill>}},
            {"b", {0, &R::CloseAnd<&R::Paint<Paints::both>>}},
            {"b*", {0, &R::CloseAnd<&R::Paint<Paints::both, Qt::OddEvenFill>>}},

            {"g", {1, &R::SetColor<&GraphicsState::fill>}},
            {"rg", {3, &R::SetColor<&GraphicsState::fill>}},
            {"k", {4, &R::SetColor<&GraphicsState::fill>}},
            {"sc", {1, &R::SetColorInSpace<&GraphicsState::fill, &GraphicsState::fillInk>}},
            {"scn", {1, &R::SetColorInSpace<&GraphicsState::fill, &GraphicsState::fillInk>}},
            {"cs", {1, &R::SetColorSpace<&GraphicsState::fill, &GraphicsState::fillInk>}},
            {"G", {1, &R::SetColor<&GraphicsState::stroke>}},
            {"RG", {3, &R::SetColor<&GraphicsState::stroke>}},
            {"K", {4, &R::SetColor<&GraphicsState::stroke>}},
            {"SC", {1, &R::SetColorInSpace<&GraphicsState::stroke, &GraphicsState::strokeInk>}},
            {"SCN", {1, &R::SetColorInSpace<&GraphicsState::stroke, &GraphicsState::strokeInk>}},
            {"CS", {1, &R::SetColorSpace<&GraphicsState::stroke, &GraphicsState::strokeInk>}},
            {"sh", {1, &R::PaintShading}},

            {"BT", {0, &R::BeginText}},
            {"ET", {0, &R::EndText}},
            {"Tf", {2, &R::SetFont}},
            {"Tc", {1, &R::SetNumber<&GraphicsState::letterSpace>}},
            {"Tw", {1, &R::SetNumber<&GraphicsState::wordSpace>}},
            {"TL", {1, &R::SetNumber<&GraphicsState::leading>}},
            {"Ts", {1, &R::SetNumber<&GraphicsState::rise>}},
            {"Tz", {1, &R::SetStretch}},
            {"Tr", {1, &R::SetRenderMode}},
            {"Td", {2, &R::MoveText}},
            {"TD", {2, &R::MoveTextAndSetLeading}},
            {"Tm", {6, &R::SetTextMatrix}},
            {"T*", {0, &R::NextLine}},
            {"Tj", {1, &R::ShowText}},
            {"TJ", {1, &R::ShowSpacedText}},
            {"'", {1, &R::ShowTextOnNextLine}},
            {"\"", {3, &R::ShowTextOnNextLineSpaced}},

            {"Do", {1, &R::PaintObject}},
            {"BMC", {0, &R::BeginPart}},
            {"BDC", {0, &R::BeginPart}},
            {"EMC", {0, &R::EndPart}},
        };
        const auto found = kOperators.find(object.getOperatorValue());
        // Unknown operators and those with too few operands are skipped, and reading goes on.
        if (found != kOperators.end() && mOperands.size() >= found->second.operands)
            (this->*found->second.run)();
        // Needed after skipped operators too, or their operands would be taken for those of the
        // next one.
        mOperands.clear();
    }
    void handleEOF() override {}

private:
    double Number(std::size_t index) const
    {
        QPDFObjectHandle operand = mOperands[index];
        // An operand of the wrong type counts as 0.
        return operand.isNumber() ? operand.getNumericValue() : 0;
    }
    QPointF Point(std::size_t index) const
    {
        return mState.toPage.map(QPointF(Number(index), Number(index + 1)));
    }
    QTransform Matrix() const { return {Number(0), Number(1), Number(2), Number(3), Number(4), Number(5)}; }
    /// Finds a resource of this kind by name.
    QPDFObjectHandle Resource(const char* kind, QPDFObjectHandle name) const
    {
        QPDFObjectHandle resources = mResources;
        // Returns a null object if anything is missing. Callers test for the type they need, which
        // covers this case.
        if (!name.isName() || !resources.isDictionary() || !resources.getKey(kind).isDictionary())
            return QPDFObjectHandle::newNull();
        return resources.getKey(kind).getKey(name.getName());
    }

    // Parts that belong to a layer

    void BeginPart()
    {
        const bool hasLayer = mOperands.size() > 1 && mOperands[0].isNameAndEquals("/OC");
        // Parts without a layer are listed too, since each EMC removes one entry. They inherit the
        // state around them: a plain part inside a hidden layer gives two hidden entries, and its
        // end leaves the layer hidden.
        mPartsAreHidden.push_back(IsHidden() ||
                                  (hasLayer && mHiddenLayers.Hide(Resource("/Properties", mOperands[1]))));
    }
    void EndPart()
    {
        if (!mPartsAreHidden.empty())
            mPartsAreHidden.pop_back();
    }
    bool IsHidden() const { return !mPartsAreHidden.empty() && mPartsAreHidden.back(); }

    // State

    void Save()
    {
        constexpr std::size_t kMostStates = 1000;
        if (mSaved.size() < kMostStates)
            mSaved.push_back(mState);
    }
    void Restore()
    {
        // A form may only restore what it has saved itself. If two states were saved when it
        // began, a further restore with two left does nothing.
        if (mSaved.size() <= mFormStart)
            return;
        mState = mSaved.back();
        mSaved.pop_back();
    }
    // The new matrix stands on the left because it applies first. With a scale of 2 in place,
    // moving by 10 shifts what follows by 20 on the page.
    void Concat() { mState.toPage = Matrix() * mState.toPage; }
    void SetLineWidth() { mState.pen.lineWidth = Number(0); }
    void SetCap()
    {
        constexpr Qt::PenCapStyle kCaps[] = {Qt::FlatCap, Qt::RoundCap, Qt::SquareCap};
        // The array follows the numbers in the PDF. Values outside 0 to 2 get the nearest style
        // instead of reading beyond it.
        mState.pen.cap = kCaps[std::clamp(int(Number(0)), 0, 2)];
    }
    void SetJoin()
    {
        constexpr Qt::PenJoinStyle kJoins[] = {Qt::MiterJoin, Qt::RoundJoin, Qt::BevelJoin};
        mState.pen.join = kJoins[std::clamp(int(Number(0)), 0, 2)];
    }
    void SetDashes()
    {
        mState.pen.dashes.clear();
        // If the operand isn't an array, the line becomes solid. The second operand, the phase, is
        // not used.
        for (int i = 0; mOperands[0].isArray() && i < mOperands[0].getArrayNItems(); ++i)
            if (QPDFObjectHandle length = mOperands[0].getArrayItem(i); length.isNumber())
                mState.pen.dashes.push_back(std::abs(length.getNumericValue()));
    }
    void SetExtendedState()
    {
        QPDFObjectHandle state = Resource("/ExtGState", mOperands[0]);
        if (!state.isDictionary())
            return;
        // A missing key leaves the value as it is, since these dictionaries list only what
        // changes.
        const auto read = [&state](const char* key, double& value) {
            if (QPDFObjectHandle found = state.getKey(key); found.isNumber())
                value = found.getNumericValue();
        };
        read("/ca", mState.fillAlpha);
        read("/CA", mState.strokeAlpha);
        read("/LW", mState.pen.lineWidth);
        // A missing entry keeps the current mask, a dictionary sets one, and a name ends it.
        if (QPDFObjectHandle mask = state.getKey("/SMask"); !mask.isNull()) {
            mState.isMasked = mask.isDictionary();
            mState.shape.reset();
            if (mState.isMasked && mask.getKey("/S").isNameAndEquals("/Alpha") &&
                mask.getKey("/G").isStream())
                mState.shape = {Text(mOperands[0]) + "gs ", ResourcesWith("/ExtGState", mOperands[0]),
                                mState.toPage};
        }
        if (QPDFObjectHandle mode = state.getKey("/BM"); mode.isName())
            mState.isBlended = !mode.isNameAndEquals("/Normal") && !mode.isNameAndEquals("/Compatible");
    }

    // Colors

    static QByteArray Text(QPDFObjectHandle operand)
    {
        // Written as PDF syntax again. The space keeps it apart from what is appended.
        return QByteArray::fromStdString(operand.unparse()) + ' ';
    }
    /// Creates resources that contain only this one, and the color spaces.
    QPDFObjectHandle ResourcesWith(const char* kind, QPDFObjectHandle name)
    {
        QPDFObjectHandle one = QPDFObjectHandle::newDictionary(), all = QPDFObjectHandle::newDictionary();
        one.replaceKey(name.getName(), Resource(kind, name));
        all.replaceKey(kind, one);
        // The operators in fillSpace refer to color spaces by name, so the renderer must find
        // these as well.
        if (mResources.isDictionary())
            all.replaceKey("/ColorSpace", mResources.getKey("/ColorSpace"));
        return all;
    }
    std::optional<PdfPaint> PatternOfOperands()
    {
        // A name as the last operand denotes a pattern. For plain colors this returns nothing,
        // which also ends an earlier pattern.
        if (!mOperands.back().isName())
            return std::nullopt;
        QByteArray operators = mState.fillSpace;
        for (QPDFObjectHandle& operand : mOperands)
            operators += Text(operand);
        // Patterns are placed relative to the start of the form or page, not to the current
        // transform, hence mFormToPage.
        return PdfPaint{operators + "scn " + kFillAll, ResourcesWith("/Pattern", mOperands.back()),
                        mFormToPage};
    }

    template <Color GraphicsState::*color>
    void SetColor()
    {
        // Only fills keep their pattern. Lines with a pattern get the medium gray below.
        if constexpr (color == &GraphicsState::fill)
            mState.fillPattern = PatternOfOperands();
        // The count of leading numbers decides the kind of color, not the operator: 1 is gray, 3
        // are red, green and blue, 4 are cyan, magenta, yellow and black.
        std::size_t parts = 0;
        while (parts < mOperands.size() && mOperands[parts].isNumber())
            ++parts;
        switch (parts) {
        case 1:
            mState.*color = Color::Gray(Number(0));
            break;
        case 3:
            mState.*color = Color(Number(0), Number(1), Number(2));
            break;
        case 4: {
            // Black darkens the other parts: 0, 1, 1 and 0.5 give a light of 0.5 and so the color
            // (0.5, 0, 0).
            const double light = 1 - Number(3);
            mState.*color = Color((1 - Number(0)) * light, (1 - Number(1)) * light, (1 - Number(2)) * light);
            break;
        }
        // Also reached with other counts, such as two inks. SetColorInSpace then replaces the gray
        // by the mixed color.
        default: // a pattern
            mState.*color = Color::Gray(0.5);
        }
    }
    /// The average color that the renderer shows in the area.
    Color RenderedColor(const QRectF& area, const PdfPaint& paint)
    {
        QPainterPath path;
        path.addRect(area);
        // Drawn without a clip, so that the whole area contributes. Without a picture, for example
        // when the budget is spent, medium gray has to do.
        const std::optional<PdfPicture> picture = Render(path, PdfClip(), paint);
        if (!picture)
            return Color::Gray(0.5);
        const QImage average = picture->image.scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        return Color(average.pixelColor(0, 0));
    }
    Color MixInk(QPDFObjectHandle space)
    {
        // Black ink needs no rendering: an amount of 0.3 is a gray of 0.7.
        if (space.getArrayItem(1).isNameAndEquals("/Black"))
            return Color::Gray(1 - Number(0));
        QByteArray operators = "/Ink cs ";
        for (std::size_t i = 0; i < mOperands.size(); ++i)
            operators += QByteArray::number(Number(i), 'f', 2) + ' '; // rounded: rendering takes time
        // The key contains the color space as well as the amounts, since equal amounts of other
        // inks look different. An amount of 0.333 is written as 0.33, so close shades share one
        // rendering.
        const auto [known, isNew] = mMixedInks.try_emplace(Text(space) + operators);
        if (isNew) {
            QPDFObjectHandle resources = QPDFObjectHandle::parse("<</ColorSpace <<>> >>");
            resources.getKey("/ColorSpace").replaceKey("/Ink", space);
            known->second =
                RenderedColor(QRectF(0, 0, 1, 1), {operators + "scn " + kFillAll, resources, QTransform()});
        }
        return known->second;
    }
    template <Color GraphicsState::*color, QPDFObjectHandle GraphicsState::*ink>
    void SetColorInSpace()
    {
        // Comes first, since it also sets or clears the pattern. For inks its color is only a
        // guess from the number of operands, and the mixed one replaces it.
        SetColor<color>();
        if ((mState.*ink).isArray())
            mState.*color = MixInk(mState.*ink);
    }
    template <Color GraphicsState::*color, QPDFObjectHandle GraphicsState::*ink>
    void SetColorSpace()
    {
        QPDFObjectHandle space = Resource("/ColorSpace", mOperands[0]);
        // Only inks need the renderer. In other spaces, SetColor goes by the number of operands.
        const bool isInk = space.isArray() && space.getArrayNItems() > 1 &&
                           (space.getArrayItem(0).isNameAndEquals("/Separation") ||
                            space.getArrayItem(0).isNameAndEquals("/DeviceN"));
        mState.*ink = isInk ? space : QPDFObjectHandle();
        mState.*color = Colors::Black;
        if constexpr (color == &GraphicsState::fill) {
            mState.fillSpace = Text(mOperands[0]) + "cs ";
            // A new color space starts with black, so a pattern from the old one must not stay.
            mState.fillPattern.reset();
        }
    }

    // Outlines

    void MoveTo() { mPath.moveTo(Point(0)); }
    void LineTo() { mPath.lineTo(Point(0)); }
    void CurveTo() { mPath.cubicTo(Point(0), Point(2), Point(4)); }
    // This operator omits the first control point, which is the current position.
    void CurveFromCurrent() { mPath.cubicTo(mPath.currentPosition(), Point(0), Point(2)); }
    // Here the second control point coincides with the end.
    void CurveToEnd() { mPath.cubicTo(Point(0), Point(2), Point(2)); }
    void ClosePath() { mPath.closeSubpath(); }
    void AddRect()
    {
        // Maps the corners rather than the rectangle, so that it may be rotated. The result has
        // five points, the last equal to the first, which PdfClip recognizes as a rectangle if it
        // is upright.
        mPath.addPolygon(mState.toPage.map(
            QPolygonF(QRectF(Number(0), Number(1), Number(2), Number(3))))); // closes itself
    }

    /// The clip takes effect at the end of the path, which is itself painted without it.
    template <Qt::FillRule rule>
    void ClipTo()
    {
        mClipRule = rule;
    }
    void EndPath()
    {
        // A clip with infinite or undefined coordinates is ignored. The path is dropped in any
        // case, since the next one starts from nothing.
        if (mClipRule && IsFinite(mPath.controlPointRect())) {
            mPath.setFillRule(*mClipRule);
            mState.clip.Narrow(mPath);
        }
        mClipRule.reset();
        mPath = QPainterPath();
    }

    void AddOutline(const QPainterPath& path, const Color& fill, const Color& stroke)
    {
        if (path.isEmpty())
            return;
        PdfOutline outline = mState.pen;
        outline.path = path;
        outline.fill = fill;
        outline.stroke = stroke;
        // The path is already in page coordinates, but width and dashes are still in those of the
        // content. At a scale of 2, a width of 3 becomes 6.
        const double growth = Growth(mState.toPage);
        outline.lineWidth *= growth;
        for (double& length : outline.dashes)
            length *= growth;
        elements.push_back(std::move(outline));
    }
    Color FillColor() const { return mState.fill.WithAlpha(mState.fillAlpha * mState.groupAlpha); }
    Color StrokeColor() const { return mState.stroke.WithAlpha(mState.strokeAlpha * mState.groupAlpha); }
    /// An area that is blended with what is below must not hide it, so it gets half the opacity.
    double AreaAlpha() const { return mState.fillAlpha * mState.groupAlpha * (mState.isBlended ? 0.5 : 1); }

    static void Fade(QImage& image, double alpha)
    {
        if (alpha >= 1)
            return;
        // The image needs an alpha channel, or there would be nothing to fade. The fill then
        // multiplies the existing opacity by alpha, so transparent parts stay transparent.
        image.convertTo(QImage::Format_ARGB32_Premultiplied);
        QPainter painter(&image);
        painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        painter.fillRect(image.rect(), QColor::fromRgbF(0, 0, 0, float(alpha)));
    }
    std::optional<PdfPicture> Render(const QPainterPath& area, const PdfClip& clip, const PdfPaint& paint)
    {
        // The budget is checked before rendering, so the last picture may exceed it. A picture of
        // 100 by 100 pixels costs 60,000, since the fixed part is added to its 10,000 pixels.
        std::optional<PdfPicture> picture =
            mPixels < kMostPixels ? RenderArea(mFile, area, clip, paint) : std::nullopt;
        if (picture)
            mPixels += kPixelsOfAFile + qint64(picture->image.width()) * picture->image.height();
        return picture;
    }
    void PaintClippingText(const PdfPaint& paint)
    {
        auto& [captions, frame] = *mState.clippingText;
        // The letters were painted by an earlier operator. Later paint is still held back by the
        // same clip and adds nothing.
        if (captions.empty())
            return;
        const Color color = RenderedColor(frame, paint).WithAlpha(AreaAlpha());
        // Empties the shared list, so that the letters appear once, in the color of the first
        // paint that meets them.
        for (auto& [caption, end] : std::exchange(captions, {})) {
            caption.color = color;
            AddCaption(std::move(caption), end);
        }
    }
    void AddRendered(const QPainterPath& area, const PdfPaint& paint)
    {
        // Paint that shows only through letters is not added itself; it gives the letters their
        // color.
        if (mState.clippingText)
            return PaintClippingText(paint);
        PdfClip shown = mState.clip;
        shown.Narrow(mPage); // pixels outside the page would be invisible
        std::optional<PdfPicture> picture = Render(area, shown, paint);
        if (!picture)
            return;
        Fade(picture->image, AreaAlpha());
        elements.push_back(std::move(*picture));
    }
    void AddArea()
    {
        if (mState.shape) {
            PdfPaint paint = *mState.shape;
            // The mask's operator comes first and the fill follows, so the renderer paints the
            // color through the mask. The resources remain those of the mask.
            paint.operators += PaintOf(mState.fill).operators;
            return AddRendered(mPath, paint);
        }
        const bool isRendered = mState.fillPattern || mState.clippingText;
        // A plain color is cut to an exact outline if possible. If the shapes are too complex for
        // Cut, the area is rendered as a picture instead.
        const std::optional<QPainterPath> left = isRendered ? std::nullopt : mState.clip.Cut(mPath);
        if (left)
            AddOutline(*left, mState.fill.WithAlpha(AreaAlpha()), Color());
        else
            AddRendered(mPath, mState.fillPattern ? *mState.fillPattern : PaintOf(mState.fill));
    }
    static PdfPaint PaintOf(const Color& color)
    {
        QByteArray operators;
        for (const double part : {color.Red(), color.Green(), color.Blue()})
            operators += QByteArray::number(part) + ' ';
        // Alpha is left out, since AddRendered fades the finished picture.
        return {operators + "rg " + kFillAll, QPDFObjectHandle::newDictionary(), QTransform()};
    }
    void PaintShading()
    {
        if (mOperands[0].isName() && !mState.isMasked && !IsHidden())
            AddRendered(mPage,
                        {Text(mOperands[0]) + "sh", ResourcesWith("/Shading", mOperands[0]), mState.toPage});
    }

    enum class Paints { area, lines, both };
    template <Paints paints, Qt::FillRule rule = Qt::WindingFill>
    void Paint()
    {
        const QRectF bounds = mPath.controlPointRect();
        // The visible part of a masked area is unknown, so it is left out to avoid hiding what is below.
        const bool hasArea = paints != Paints::lines && (!mState.isMasked || mState.shape);
        // Area and lines can be one element only if the area needs neither cutting nor rendering.
        // Otherwise the area is added first and its lines above it.
        const bool isSimple = !mState.shape && !mState.fillPattern && !mState.isBlended &&
                              !mState.clippingText && mState.clip.ShowsWhole(bounds);
        mPath.setFillRule(rule);
        if (!IsFinite(bounds) || mPath.isEmpty() || mState.clip.Hides(bounds) || IsHidden()) {
            // not visible
        } else if (hasArea && paints == Paints::both && isSimple) {
            AddOutline(mPath, FillColor(), StrokeColor());
        } else {
            if (hasArea)
                AddArea();
            // Lines are cut on their own, because cutting the area would add outlines along the
            // edge of the clip.
            if (paints != Paints::area && !mState.clippingText)
                AddOutline(mState.clip.CutLines(mPath), Color(), StrokeColor());
        }
        // Also needed for invisible paths, as they may still set a clip and must not run into the
        // next path.
        EndPath();
    }
    template <void (ContentReader::*paint)()>
    void CloseAnd()
    {
        ClosePath();
        (this->*paint)();
    }

    // Text

    template <double GraphicsState::*value>
    void SetNumber()
    {
        mState.*value = Number(0);
    }
    // The operand is a percentage: 50 makes the letters half as wide.
    void SetStretch() { mState.stretch = Number(0) / 100; }
    void SetRenderMode() { mState.renderMode = int(Number(0)); }
    void SetFont()
    {
        QPDFObjectHandle font = Resource("/Font", mOperands[0]);
        const auto [known, isNew] = mFonts.try_emplace(font.getObjGen());
        // Fonts written directly into the resources have no object number and share one entry, so
        // it has to be read again each time.
        if (isNew || !font.isIndirect())
            known->second = PdfFont(font);
        // The map keeps its entries in place, so the pointers in saved states stay valid while
        // more fonts are added.
        mState.font = &known->second;
        mState.fontSize = Number(1);
    }
    void BeginText() { mText = mLine = QTransform(); }
    /// The renderer ignores letters that clip if the mode has changed before the end of their text.
    void EndText()
    {
        // Taken out even if the mode has changed, so that these letters can't join the next text.
        ClippingText text = std::exchange(mClippingText, {});
        if (!text.captions.empty() && mState.renderMode > kInvisible)
            mState.clippingText = std::make_shared<ClippingText>(std::move(text));
    }
    void SetTextMatrix() { mText = mLine = Matrix(); }
    // Counts from the start of the current line, not from the last letter. Two moves by (0, -12)
    // end 24 below the first line.
    void StartLineAt(double x, double y) { mText = mLine = QTransform::fromTranslate(x, y) * mLine; }
    void MoveText() { StartLineAt(Number(0), Number(1)); }
    void MoveTextAndSetLeading()
    {
        // A move by -12 sets a leading of 12, so a following NextLine goes down by the same
        // distance.
        mState.leading = -Number(1);
        MoveText();
    }
    void NextLine() { StartLineAt(0, -mState.leading); }
    void ShowText() { Show(mOperands[0]); }
    void ShowTextOnNextLine()
    {
        NextLine();
        ShowText();
    }
    void ShowTextOnNextLineSpaced()
    {
        // The operands are the word space, the letter space and the string. Both spaces stay set
        // for later text.
        mState.wordSpace = Number(0);
        mState.letterSpace = Number(1);
        NextLine();
        Show(mOperands[2]);
    }
    void ShowSpacedText()
    {
        QPDFObjectHandle parts = mOperands[0];
        for (int i = 0; parts.isArray() && i < parts.getArrayNItems(); ++i) {
            QPDFObjectHandle part = parts.getArrayItem(i);
            if (part.isNumber())
                Advance(-part.getNumericValue() / 1000 * mState.fontSize * mState.stretch);
            else
                Show(part);
        }
    }
    // The step stands on the left, so it is measured in text units along the line, even if the
    // text is rotated.
    void Advance(double distance) { mText = QTransform::fromTranslate(distance, 0) * mText; }

    void Show(QPDFObjectHandle bytes)
    {
        constexpr int kClipsOnly = 7;
        if (!bytes.isString() || !mState.font)
            return;
        // Taken before Advance, so it belongs to the first letter. The end of the caption is
        // computed after it.
        const QTransform toPage = mText * mState.toPage;
        PdfCaption caption;
        double width = 0;
        for (const PdfFont::Glyph& glyph : mState.font->Read(bytes.getStringValue())) {
            caption.text += glyph.text;
            // Glyph widths are fractions of the font size: 0.5 at size 12 with a letter space of 1
            // gives 7. The stretch is applied to the sum later.
            width += glyph.width * mState.fontSize + mState.letterSpace;
            width += glyph.isSpace ? mState.wordSpace : 0;
        }
        // Invisible text moves the position too, or the visible text after it would be misplaced.
        Advance(width * mState.stretch);
        if (mState.renderMode == kInvisible || IsHidden())
            return;

        const QLineF up(toPage.map(QPointF()), toPage.map(QPointF(0, mState.fontSize)));
        const QLineF along(toPage.map(QPointF()), toPage.map(QPointF(1, 0)));
        caption.start = toPage.map(QPointF(0, mState.rise));
        caption.angle = std::atan2(along.dy(), along.dx());
        // A mirrored transform and a negative stretch cancel each other out, so the sign of the
        // product decides.
        caption.isMirrored = toPage.determinant() * mState.stretch < 0;
        // The size is the length that the font size has on the page, since the transform may scale
        // the text.
        caption.font = Font(mState.font->Name(), up.length());
        caption.color = mState.renderMode == 1 ? StrokeColor() : FillColor();
        const QPointF end = (mText * mState.toPage).map(QPointF(0, mState.rise));
        const QRectF frame(0, mState.rise, width * mState.stretch, mState.fontSize);
        if (!std::isfinite(up.length() + end.x() + end.y()) || up.length() <= 0 ||
            mState.clip.Hides(toPage.mapRect(frame)))
            return;
        // Such letters are collected for EndText. Those of a mode that also paints are added below
        // as well, while letters that only clip wait for the paint behind them.
        if (mState.renderMode > kInvisible && !caption.text.trimmed().isEmpty()) {
            mClippingText.captions.emplace_back(caption, end);
            mClippingText.frame |= toPage.mapRect(frame);
        }
        if (mState.renderMode != kClipsOnly)
            AddCaption(std::move(caption), end);
    }

    /// Programs write a line of text in pieces, down to single letters. A piece that continues where the last
    /// one ended is appended to that one.
    void AddCaption(PdfCaption caption, const QPointF& end)
    {
        const double size = caption.font.Size();
        // Only the very last element counts. If a line or picture was painted in between, a new
        // caption starts, so that the order is kept.
        PdfCaption* last = elements.empty() ? nullptr : std::get_if<PdfCaption>(&elements.back());
        const bool looksAlike = last && last->font.Name() == caption.font.Name() &&
                                std::abs(last->font.Size() - size) < 0.01 * size &&
                                last->color == caption.color && std::abs(last->angle - caption.angle) < 0.001;
        // The gap is turned back by the angle of the text, so x runs along the line and y across
        // it, however the text is rotated.
        const QPointF gap = QTransform().rotateRadians(-caption.angle).map(caption.start - mTextEnd);
        mTextEnd = end;
        if (looksAlike && std::abs(gap.y()) < 0.05 * size && gap.x() > -0.2 * size && gap.x() < size) {
            // Programs often skip spaces and just move on. At size 10, a gap of 3 adds a space,
            // while a gap of 1 counts as spacing between letters.
            if (gap.x() > 0.15 * size && !last->text.endsWith(u' ') && !caption.text.startsWith(u' '))
                last->text += u' ';
            last->text += caption.text;
        } else if (!caption.text.trimmed().isEmpty()) {
            elements.push_back(std::move(caption));
        } else {
            mTextEnd = {qInf(), qInf()}; // What follows must not continue the line before.
        }
    }

    // Forms and images

    void PaintObject()
    {
        QPDFObjectHandle object = Resource("/XObject", mOperands[0]);
        if (!object.isStream() || IsHidden() || mHiddenLayers.Hide(object.getDict().getKey("/OC")))
            return;
        QPDFObjectHandle kind = object.getDict().getKey("/Subtype");
        if (kind.isNameAndEquals("/Image") && mState.clippingText)
            AddRendered(mPage,
                        {Text(mOperands[0]) + "Do", ResourcesWith("/XObject", mOperands[0]), mState.toPage});
        else if (kind.isNameAndEquals("/Image"))
            PaintImage(object);
        else if (kind.isNameAndEquals("/Form") && mNesting < kMostNesting && ++mForms <= kMostForms)
            PaintForm(object);
    }

    void PaintImage(QPDFObjectHandle object)
    {
        // An image mask is painted in the fill color.
        const auto [known, isNew] =
            mImages.try_emplace(std::pair(object.getObjGen(), FillColor().ToQColor().rgba()));
        // Beyond the budget the entry stays empty, and the check below then skips the picture each
        // time it is used.
        if (isNew && mPixels < kMostPixels) {
            known->second = RenderImage(object, FillColor());
            mPixels += qint64(known->second.width()) * known->second.height();
        }
        if (known->second.isNull() || mState.isMasked)
            return;
        if (auto left = CutPicture({known->second, mState.toPage}, mState.clip)) {
            Fade(left->image, mState.groupAlpha);
            elements.push_back(std::move(*left));
        }
    }

    void PaintForm(QPDFObjectHandle form)
    {
        // The form works on the same members as the content around it. What it may change is put
        // aside here and brought back below.
        const GraphicsState before = mState;
        const std::size_t outerStart = std::exchange(mFormStart, mSaved.size());
        // Reading the form collects operands in the same list and clears it, while the operator
        // that paints the form has not finished yet.
        std::vector<QPDFObjectHandle> operands = std::exchange(mOperands, {});
        std::vector<bool> outerParts = std::exchange(mPartsAreHidden, {}); // some forms don't end theirs
        if (form.getDict().getKey("/Group").isDictionary()) {
            // The alpha applies to the group as a whole, so the content starts opaque. An outer
            // alpha of 0.5 and an inner one of 0.5 then give 0.25 when FillColor multiplies them.
            mState.groupAlpha *= mState.fillAlpha;
            mState.fillAlpha = mState.strokeAlpha = 1;
        }
        if (QPDFObjectHandle matrix = form.getDict().getKey("/Matrix"); matrix.isMatrix()) {
            const QPDFObjectHandle::Matrix m = matrix.getArrayAsMatrix();
            mState.toPage = QTransform(m.a, m.b, m.c, m.d, m.e, m.f) * mState.toPage;
        }
        // The box is given in the form's own coordinates, so the form's matrix must be applied
        // first.
        if (const QRectF box = ToRect(form.getDict().getKey("/BBox")); !box.isEmpty()) {
            QPainterPath frame;
            frame.addRect(box);
            mState.clip.Narrow(mState.toPage.map(frame));
        }
        const QTransform outerToPage = std::exchange(mFormToPage, mState.toPage);
        ++mNesting;
        Read(QPDFPageObjectHelper(form));
        --mNesting;
        mOperands = std::move(operands);
        mPartsAreHidden = std::move(outerParts);
        // Drops states that the form saved but did not restore, or the next restore outside would
        // bring one of them back.
        mSaved.resize(std::min(mSaved.size(), mFormStart));
        mFormStart = outerStart;
        mFormToPage = outerToPage;
        mState = before;
    }

    std::vector<PdfElement>& elements;
    QPDF& mFile;
    const PdfHiddenLayers mHiddenLayers;
    std::vector<bool> mPartsAreHidden; ///< of the marked parts around the current operator
    bool (*const mIsCancelled)();
    QPainterPath mPage;
    QPDFObjectHandle mResources;
    std::vector<QPDFObjectHandle> mOperands;
    int mOperators = 0;
    int mNesting = 0;
    int mForms = 0;

    GraphicsState mState;
    std::vector<GraphicsState> mSaved;
    std::size_t mFormStart = 0; ///< saved states that the current form must not restore
    QTransform mFormToPage;     ///< the transform at the start of the form

    QPainterPath mPath;                    ///< in page coordinates
    std::optional<Qt::FillRule> mClipRule; ///< set if the path becomes a clip
    std::map<QPDFObjGen, PdfFont> mFonts;
    std::map<std::pair<QPDFObjGen, QRgb>, QImage> mImages;
    std::map<QByteArray, Color> mMixedInks;
    qint64 mPixels = 0; ///< of all rendered images
    // mText moves on with each string, while mLine stays at the start of the line for the
    // operators that begin the next one.
    QTransform mText, mLine;
    ClippingText mClippingText; ///< the letters of the current text that will clip
    QPointF mTextEnd;           ///< where the last caption ended
};

/// Converts pictures inside the page's content to separate ones. Those inside forms are left out, since
/// qpdf 11 would lose the forms.
void ExternalizePictures(QPDFPageObjectHelper& page)
{
    std::string content;
    Pl_String pipe("content", nullptr, content);
    page.pipeContents(&pipe);
    // Counts the letters wherever they occur, so the number can only be too high. At the limit,
    // inline pictures stay in the content and are not shown, since the table has no operator for
    // them.
    const qsizetype ends = QByteArrayView(content).count("EI"); // rewriting the content of a map takes long
    if (ends > 0 && ends < kMostInlinePictures)
        page.externalizeInlineImages(0, true);
}

} // namespace

std::vector<PdfElement> ReadPdfContent(const QByteArray& pdf, bool (*isCancelled)())
{
    std::vector<PdfElement> elements;
    try {
        QPDF file;
        ReadAsShown(file, pdf);
        std::vector<QPDFPageObjectHelper> pages = QPDFPageDocumentHelper(file).getAllPages();
        // A file without pages gives an empty list, just like a blank page.
        if (pages.empty())
            return elements;
        // Must come before reading, since only separate pictures are painted by an operator that
        // the reader knows.
        ExternalizePictures(pages.front());
        ContentReader(file, ToRect(pages.front().getAttribute("/MediaBox", false)), elements, isCancelled)
            .Read(pages.front());
    } catch (const std::exception& error) {
        qWarning("The content of a PDF page cannot be read: %s", error.what());
    }
    return elements;
}

} // namespace Platform
