#include "Tessagramdb/Drawing/DrawObjects.h"

#include "Platform/AllCores.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/FetchAhead.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <array>
#include <cstdint>
#include <deque>
#include <memory>
#include <ranges>
#include <unordered_map>
#include <utility>
#include <vector>

using T = TGObjectType;

#ifdef TESSAGRAM_SANITIZE_THREADS
std::size_t gManyObjects = 1;
#else
std::size_t gManyObjects = 20'000;
#endif

namespace {

bool IsPlain(const TGSharedResource<TGPattern>& pattern)
{
    return !pattern || (pattern->PatternType() == TGPattern::kOneBit && IsHalftone(pattern->GetPattern()));
}

bool HasEndMarks(const TGAttributeRec& look)
{
    return look.ArrowAtStart() || look.ArrowAtEnd();
}

/// Whether the attributes consist only of colors, dashes and end marks.
bool IsPlain(const TGAttributeRec& look)
{
    // A translucent line and its marks must be combined before they are drawn.
    return IsPlain(look.PenPattern()) && IsPlain(look.FillPattern()) &&
           (look.PenAlpha() >= 1 || !HasEndMarks(look)) && !look.Hatch() && !look.Shadow() &&
           !look.Gradient() && !look.LiveArea() && !look.TextOnPath();
}

bool IsSolid(const TGAttributeRec& look)
{
    return !look.Dash() && !HasEndMarks(look);
}

/// Whether drawing the object changes shared data, which only the main thread may do. End marks on anything
/// but a line add attributes to the shared table. Dashes of a Bezier curve set the accuracy of all curves.
bool SharesSettings(T kind, const TGAttributeRec& look)
{
    return (kind != T::line && HasEndMarks(look)) || (kind == T::bez && look.Dash());
}

bool IsGroup(const TGObject& object)
{
    return object.WhatObjInSet(T::grp, T::user);
}

/// Whether this draws on the screen or into an image, rather than on paper.
bool DrawsOnImage(const TGStrokeworks* env)
{
    return !Printing() && env->Context() && !env->Context()->ImageSize().isEmpty();
}

/// Draws shapes that consist only of an outline and a fill, possibly with dashes, and lines with end marks.
/// Several threads use this at the same time, each with its own instance, so it must only change its own
/// data.
class PlainShapes
{
public:
    PlainShapes(TGStrokeworks* env, const TGRect* dirty)
        : mEnv(env), mDirty(dirty), mArePossible(DrawsOnImage(env)), mLeavesOutSmall(DrawsOnScreen(env))
    {
    }

    ~PlainShapes()
    {
        const auto [seen, outside, tooSmall] = mCounts;
        gLastPreviewDrawItemIterations += seen + outside + tooSmall;
        gLastPreviewUpdateCount += seen;
        gLastPreviewOutsideDirtyRect += outside;
        gLastPreviewTooSmallUpdateCount += tooSmall;
    }
    PlainShapes(const PlainShapes&) = delete;
    PlainShapes& operator=(const PlainShapes&) = delete;

    bool Holds(const TGObject& object)
    {
        if (!mArePossible || !object.WhatObjInSet(T::line, T::rect, T::rtRect, T::rrect, T::oval, T::rOval,
                                                  T::arc, T::rtArc, T::poly, T::smooth, T::bez, T::point))
            return false;
        // Most objects have the same attributes as the previous one.
        if (std::exchange(mLook, &object.Attributes()) != &object.Attributes())
            mIsPlainLook = IsPlain(*mLook);
        return mIsPlainLook && !SharesSettings(object.ObjectType(), *mLook);
    }

    /// Whether the object is visible. This can measure the object, and reads settings that drawing other
    /// objects changes temporarily. It must therefore be finished before another thread starts drawing those.
    bool CanSee(const TGObject& object)
    {
        const Sight sight = SightOf(object);
        ++mCounts[int(sight)];
        return sight == Sight::Seen;
    }

    /// Also draws the objects that PlainGroups accepts.
    void Draw(const TGObject& object)
    {
        const TGSharedResource<TGAttributeRec>& look = object.AttributeRef();
        const bool isDot = IsDot(object);
        if ((object.ObjectType() != T::line && !isDot) || !IsSolid(*look)) {
            ForgetPen();
            if (IsGroup(object))
                return DrawItem(mEnv, &object, mDirty);
            return object.DrawProc()(mEnv, &object, mDirty);
        }
        if (!look->PenPattern())
            return;
        if (std::exchange(mPen, look.get()) != look.get())
            SetStrokeAttributes(mEnv, look);
        const TGLine line = isDot ? MiddleLine(object.Bounds()) : object.Line();
        mEnv->StrokeLine(line.p1, line.p2);
    }
    /// Must be called after something else was drawn with this env.
    void ForgetPen() { mPen = nullptr; }

private:
    enum class Sight { Seen, Outside, TooSmall };

    /// Whether a shape is so small that only its pen is visible. Large drawings contain many of these, and a
    /// short line looks the same.
    bool IsDot(const TGObject& object) const
    {
        if (!mLeavesOutSmall || !object.PenPattern() || object.WhatObjInSet(T::line, T::point) ||
            IsGroup(object) || !mEnv->GeometryTransform().isIdentity())
            return false;
        const TGRect bounds = object.Bounds();
        return std::max(bounds.Width(), bounds.Height()) < TGObject::kMinDrawSize / mEnv->Zoom();
    }

    /// The line is horizontal or vertical, since a slanted one would be pale, and look like a tick.
    static TGLine MiddleLine(const TGRect& bounds)
    {
        return bounds.Height() >= 2 * bounds.Width() ? TGLine(bounds.TopMid(), bounds.BottomMid())
                                                     : TGLine(bounds.MidLeft(), bounds.MidRight());
    }

    Sight SightOf(const TGObject& object) const
    {
        if (!object.VisibleObjectTest() || (mDirty && !NaiveSectTRect(object.PixelBounds(mEnv), *mDirty)))
            return Sight::Outside;
        return !mLeavesOutSmall || object.CanSeeObj(mEnv) ? Sight::Seen : Sight::TooSmall;
    }

    TGStrokeworks* mEnv;
    const TGRect* mDirty;
    bool mArePossible;
    bool mLeavesOutSmall;
    const TGAttributeRec* mLook = nullptr;
    bool mIsPlainLook = false;
    const TGAttributeRec* mPen = nullptr;   ///< the attributes for which the pen is set
    std::array<std::uint64_t, 3> mCounts{}; ///< indexed by Sight
};

/// Finds groups and symbols that contain only plain shapes. Other threads can draw them, too, since accepting
/// them has measured everything they contain.
class PlainGroups
{
public:
    explicit PlainGroups(TGStrokeworks* env) : mShapes(env, nullptr) {}

    bool Holds(const TGObject& object)
    {
        return IsGroup(object) && IsPlain(object.Attributes()) && object.FillAlpha() >= 1 &&
               HoldsAll(object.ObjectType() == T::user ? object.SymList() : object.GroupList());
    }

private:
    bool HoldsAll(const TGObjectList& members)
    {
        // The same symbol can have many instances. A symbol that contains itself is not plain.
        const auto [known, isNew] = mKnown.try_emplace(members.Sequence(), false);
        bool& arePlain = known->second; // the reference remains valid when the map grows
        if (isNew)
            arePlain = std::ranges::all_of(members, [this](const TGObject& member) {
                if (!member.VisibleObjectTest())
                    return true;
                member.Extents();
                return mShapes.Holds(member) || Holds(member);
            });
        return arePlain;
    }

    PlainShapes mShapes;
    std::unordered_map<const TGObjectSequence*, bool> mKnown;
};

/// Divides the picture into cells of whole pixels, up to kMost in each direction.
class Grid
{
public:
    static constexpr int kMost = 64;

    explicit Grid(QSize pixels) : cellWidth(CellSide(pixels.width())), cellHeight(CellSide(pixels.height()))
    {
    }

    /// Returns the number of the cell that contains this column or row of pixels, or of the nearest cell.
    static std::uint8_t Number(double pixel, int cellSide)
    {
        return std::uint8_t(pixel > 0 ? std::min(pixel / cellSide, kMost - 1.0) : 0);
    }

    int cellWidth, cellHeight;

private:
    static int CellSide(int pixels) { return (pixels + kMost - 1) / kMost; }
};

/// An object that must be drawn, and the cells of the picture that it may touch.
struct Candidate
{
    const TGObject* object;
    bool isPlain;
    std::uint8_t left = 0, top = 0, right = 0, bottom = 0;
};

/// In the order of the list, divided into parts that can be processed at the same time.
using Candidates = std::vector<std::vector<Candidate>>;

/// Returns the box that objects must touch to be drawn.
TGObjectSequence::Box BoxAround(TGRect dirty, const TGStrokeworks* env)
{
    dirty.Rectify();
    dirty.Outset(TGUserDefaults::SelectionHandleRadius() / env->Zoom());
    return TGObjectSequence::Box::Around(dirty);
}

/// Whether the area contains many objects. Otherwise using threads would take longer.
bool HoldsMany(const TGObjectSequence& objects, const TGObjectSequence::Box& area)
{
    std::size_t found = 0;
    for (const unsigned long place : TGObjectSequence::LivePlaces(&objects))
        if (objects.Boxes()[place].Touches(area) && ++found > gManyObjects / 10)
            return true;
    return false;
}

/// Finds and measures the objects that must be drawn.
class Search
{
public:
    Search(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty, const Grid& grid)
        : mEnv(env), mSequence(*list.Sequence()), mDirty(dirty), mGrid(grid),
          mToPixels(env->Context()->ToPixels())
    {
    }

    Candidates Run()
    {
        Candidates parts((mSequence.Size() + kInPart - 1) / kInPart);
        Platform::OnAllCores(int(parts.size()),
                             [&](int part) { parts[std::size_t(part)] = InPart((unsigned long)part); });
        // The remaining objects may contain text or other things that only this thread can measure.
        PlainGroups groups(mEnv);
        for (std::vector<Candidate>& part : parts)
            for (Candidate& candidate : part)
                if (!candidate.isPlain) {
                    candidate.isPlain = groups.Holds(*candidate.object);
                    Measure(candidate);
                }
        return parts;
    }

private:
    static constexpr unsigned long kInPart = 16'384;

    std::vector<Candidate> InPart(unsigned long part) const
    {
        const TGObjectSequence::Box box = BoxAround(*mDirty, mEnv);
        const unsigned long end = std::min(mSequence.Size(), (part + 1) * kInPart);
        std::vector<const TGObject*> near;
        for (const unsigned long place : TGObjectSequence::LivePlaces(&mSequence, part * kInPart, end))
            if (mSequence.Boxes()[place].Touches(box) && !(mSequence.Flags()[place] & TGObject::kHidden))
                near.push_back(mSequence[place]);

        PlainShapes shapes(mEnv, mDirty);
        std::vector<Candidate> found;
        found.reserve(near.size());
        for (std::size_t k = 0; k < near.size(); ++k) {
            FetchAhead(near, k);
            Candidate candidate{near[k], shapes.Holds(*near[k])};
            if (candidate.isPlain) {
                if (!shapes.CanSee(*near[k]))
                    continue;
                Measure(candidate);
            }
            found.push_back(candidate);
        }
        return found;
    }

    void Measure(Candidate& candidate) const
    {
        constexpr double kSoftEdge = 2;
        const QRectF pixels = mToPixels.mapRect(QRectF(candidate.object->PixelBounds(mEnv)))
                                  .adjusted(-kSoftEdge, -kSoftEdge, kSoftEdge, kSoftEdge);
        candidate.left = Grid::Number(pixels.left(), mGrid.cellWidth);
        candidate.top = Grid::Number(pixels.top(), mGrid.cellHeight);
        candidate.right = Grid::Number(pixels.right(), mGrid.cellWidth);
        candidate.bottom = Grid::Number(pixels.bottom(), mGrid.cellHeight);
    }

    TGStrokeworks* mEnv;
    const TGObjectSequence& mSequence;
    const TGRect* mDirty;
    Grid mGrid;
    QTransform mToPixels;
};

/// Objects that are drawn before the next pass begins. Passes with an even number contain plain shapes, the
/// others all other objects.
using Pass = std::vector<Candidate>;

bool IsOfPlainShapes(std::size_t pass)
{
    return pass % 2 == 0;
}

/// Divides the objects into passes, so that overlapping objects are drawn in the right order. Few passes are
/// needed, even if every second object is a text, since few objects overlap.
std::vector<Pass> InPasses(const Candidates& candidates)
{
    std::size_t count = 0;
    for (const std::vector<Candidate>& part : candidates)
        count += part.size();
    std::vector<Pass> passes(1);
    passes.front().reserve(count); // nearly all objects are plain

    // The last pass that draws in each cell.
    std::array<std::array<std::size_t, Grid::kMost>, Grid::kMost> last{};
    for (const Candidate& candidate : candidates | std::views::join) {
        if (candidate.isPlain && passes.size() == 1) { // there are no other objects yet
            passes.front().push_back(candidate);
            continue;
        }
        std::size_t pass = 0;
        for (int row = candidate.top; row <= candidate.bottom; ++row)
            for (int column = candidate.left; column <= candidate.right; ++column)
                pass = std::max(pass, last[row][column]);
        if (IsOfPlainShapes(pass) != candidate.isPlain)
            ++pass;
        for (int row = candidate.top; row <= candidate.bottom; ++row)
            std::fill(&last[row][candidate.left], &last[row][candidate.right] + 1, pass);
        if (passes.size() <= pass)
            passes.resize(pass + 1);
        passes[pass].push_back(candidate);
    }
    return passes;
}

/// Draws the shapes that touch these columns of cells.
void DrawPlainShapes(TGStrokeworks* env, std::span<const Candidate> shapes, int firstColumn, int lastColumn,
                     const TGRect* dirty)
{
    std::vector<const TGObject*> objects;
    for (const Candidate& shape : shapes)
        if (shape.left <= lastColumn && shape.right >= firstColumn)
            objects.push_back(shape.object);
    PlainShapes drawer(env, dirty);
    for (std::size_t k = 0; k < objects.size(); ++k) {
        FetchAhead(objects, k);
        drawer.Draw(*objects[k]);
    }
}

constexpr int kNarrowestStrip = 32; // pixels

/// Several columns of cells, which one thread paints at a time.
struct Strip
{
    Strip(const TGStrokeworks& whole, const Grid& grid, int first, int count)
        : first(first), last(first + count - 1),
          context(*whole.Context(), first * grid.cellWidth, count * grid.cellWidth),
          env(whole.ForPart(&context))
    {
    }

    int first, last;
    Platform::GraphicsContext context;
    std::unique_ptr<TGStrokeworks> env;
};

/// Returns more strips than cores, since some take longer than others.
std::deque<Strip> DivideIntoStrips(const TGStrokeworks& env, const Grid& grid)
{
    const int width =
        std::max(Grid::kMost / (2 * Platform::CountOfCores()), kNarrowestStrip / grid.cellWidth + 1);
    std::deque<Strip> strips;
    for (int first = 0; first * grid.cellWidth < env.Context()->ImageSize().width(); first += width)
        strips.emplace_back(env, grid, first, width);
    return strips;
}

/// Reads the preferences in advance. They are loaded on first use, and only the main thread can find out
/// whether windows are dark.
void ReadPreferencesOfPlainShapes(const TGStrokeworks* env)
{
    TGUserDefaults::SelectionHandleRadius();
    TGUserDefaults::HideDimensions();
    TGUserDefaults::HideShadows();
    TGUserDefaults::HideTransparency();
    TGUserDefaults::HiliteColor();
    TGUserDefaults::ScalePoints();
    DrawsOnDarkSheet(env);
}

} // namespace

void DrawObjects(TGStrokeworks* env, std::span<const TGObject* const> objects, const TGRect* dirty)
{
    PlainShapes shapes(env, dirty);
    for (std::size_t k = 0; k < objects.size(); ++k) {
        FetchAhead(objects, k);
        const TGObject& object = *objects[k];
        if (!shapes.Holds(object)) {
            DrawItem(env, &object, dirty);
            shapes.ForgetPen();
        } else if (shapes.CanSee(object)) {
            shapes.Draw(object);
        }
    }
}

void ReadPictures(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty)
{
    if (!list || !DrawsOnImage(env))
        return;
    const TGObjectSequence& objects = *list.Sequence();
    const auto area = dirty ? BoxAround(*dirty, env) : TGObjectSequence::Box::Everything();
    std::vector<std::pair<Platform::Picture, double>> unread;
    for (const unsigned long place : TGObjectSequence::LivePlaces(&objects)) {
        if (objects.Kinds()[place] != std::uint16_t(TGObjectType::bits) ||
            !objects.Boxes()[place].Touches(area))
            continue;
        // Objects that were not measured yet have an infinite box.
        const TGObject& object = *objects[place];
        if (!object.VisibleObjectTest() || (dirty && !NaiveSectTRect(object.PixelBounds(env), *dirty)))
            continue;
        const Platform::Picture picture = object.ImageData().Picture();
        const QRectF rect = env->GeometryTransform().mapRect(QRectF(object.DestRect()));
        const double share = env->Context()->VisibleShare(picture, rect);
        if (!picture.HasRead(share))
            unread.emplace_back(picture, share);
    }
    Platform::OnAllCores(int(unread.size()), [&unread](int number) {
        const auto& [picture, share] = unread[std::size_t(number)];
        picture.Reduced(share);
    });
}

bool DrawOnAllCores(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty)
{
    static bool isAtWork = false; // the objects drawn here may contain lists of their own
    if (isAtWork || !dirty || list.size() < gManyObjects || Platform::CountOfCores() < 2 ||
        !DrawsOnImage(env) || !env->GeometryTransform().isIdentity() ||
        env->Context()->ImageSize().width() < 2 * kNarrowestStrip ||
        !HoldsMany(*list.Sequence(), BoxAround(*dirty, env)))
        return false;
    const QScopedValueRollback working(isAtWork, true);
    ReadPreferencesOfPlainShapes(env);
    const Grid grid(env->Context()->ImageSize());
    const std::vector<Pass> passes = InPasses(Search(env, list, dirty, grid).Run());
    const std::deque<Strip> strips = DivideIntoStrips(*env, grid);
    const std::size_t worthThreads = gManyObjects / 10;
    for (std::size_t pass = 0; pass < passes.size(); ++pass) {
        const Pass& objects = passes[pass];
        if (!IsOfPlainShapes(pass))
            for (const Candidate& each : objects)
                DrawItem(env, each.object, dirty);
        else if (objects.size() < worthThreads)
            DrawPlainShapes(env, objects, 0, Grid::kMost, dirty);
        else
            Platform::OnAllCores(int(strips.size()), [&](int number) {
                const Strip& strip = strips[std::size_t(number)];
                DrawPlainShapes(strip.env.get(), objects, strip.first, strip.last, dirty);
            });
    }
    return true;
}
