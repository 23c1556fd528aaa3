#include "Tessagramdb/Drawing/DrawObjects.h"

#include "Platform/AllCores.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGObjectSequence.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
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

/// Only colours and solid lines.
bool IsPlain(const TGAttributeRec& look)
{
    return IsPlain(look.PenPattern()) && IsPlain(look.FillPattern()) && !look.ArrowAtStart() &&
           !look.ArrowAtEnd() && !look.Dash() && !look.Hatch() && !look.Shadow() && !look.Gradient() &&
           !look.LiveArea() && !look.TextOnPath();
}

/// Draws shapes that are nothing but an outline and a fill. Several threads do so at once, so these touch
/// nothing that is not their own, once the shapes have been measured.
class PlainShapes
{
public:
    PlainShapes(TGStrokeworks* env, const TGRect* dirty)
        : mEnv(env), mDirty(dirty), mArePossible(DrawsOnScreen(env))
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
                                                  T::arc, T::rtArc, T::poly, T::bez))
            return false;
        // Most objects look like the one before.
        if (std::exchange(mLook, &object.Attributes()) != &object.Attributes()) {
            mIsPlainLook = IsPlain(*mLook);
            mPenIsSet = false;
        }
        return mIsPlainLook;
    }

    enum class Sight { Seen, Outside, TooSmall };
    Sight SightOf(const TGObject& object) const
    {
        if (!object.VisibleObjectTest() || (mDirty && !NaiveSectTRect(object.PixelBounds(mEnv), *mDirty)))
            return Sight::Outside;
        return object.CanSeeObj(mEnv) ? Sight::Seen : Sight::TooSmall;
    }

    /// False, with nothing done, for any other object.
    bool Draw(const TGObject& object)
    {
        const bool isPlain = Holds(object);
        if (!isPlain || object.ObjectType() != T::line) {
            mPenIsSet = false;
            if (isPlain && IsToBeDrawn(object))
                object.DrawProc()(mEnv, &object, mDirty);
            return isPlain;
        }
        if (!IsToBeDrawn(object) || !mLook->PenPattern())
            return true;
        if (!std::exchange(mPenIsSet, true))
            SetStrokeAttributes(mEnv, object.AttributeRef());
        const TGLine line = object.Line();
        mEnv->StrokeLine(line.p1, line.p2);
        return true;
    }

private:
    bool IsToBeDrawn(const TGObject& object)
    {
        const Sight sight = SightOf(object);
        ++mCounts[int(sight)];
        return sight == Sight::Seen;
    }

    TGStrokeworks* mEnv;
    const TGRect* mDirty;
    bool mArePossible;
    const TGAttributeRec* mLook = nullptr;
    bool mIsPlainLook = false;
    bool mPenIsSet = false;                 ///< for a line of this look
    std::array<std::uint64_t, 3> mCounts{}; ///< by sight
};

/// In a large drawing the objects lie far apart in memory, and to wait for each takes longer than to draw it.
void FetchAhead(std::span<const TGObject* const> objects, std::size_t place)
{
    constexpr std::size_t kObjects = 16, kCacheLine = 64;
    if (place + kObjects >= objects.size())
        return;
    const char* const begin = reinterpret_cast<const char*>(objects[place + kObjects]);
    for (const char* at = begin; at < begin + sizeof(TGObject); at += kCacheLine)
        __builtin_prefetch(at);
}

/// An object and the columns of pixels that it may touch.
struct Candidate
{
    const TGObject* object;
    float from, to;
};

/// Finds and measures what has to be drawn, in the order of the list.
class Search
{
public:
    Search(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty)
        : mEnv(env), mSequence(*list.Sequence()), mDirty(dirty), mToPixels(env->Context()->ToPixels())
    {
    }

    std::vector<Candidate> Run()
    {
        const std::size_t count = (mSequence.Size() + kInPart - 1) / kInPart;
        std::vector<std::vector<Candidate>> parts(count);
        Platform::OnAllCores(int(count),
                             [&](int part) { parts[std::size_t(part)] = InPart((unsigned long)part); });
        std::vector<Candidate> all;
        for (const std::vector<Candidate>& part : parts)
            all.insert(all.end(), part.begin(), part.end());
        // The others may hold text and whatever else only this thread can measure.
        for (Candidate& candidate : all)
            if (std::isnan(candidate.from))
                Measure(candidate);
        return all;
    }

private:
    static constexpr unsigned long kInPart = 16'384;

    std::vector<Candidate> InPart(unsigned long part) const
    {
        TGRect area = *mDirty;
        area.Rectify();
        area.Outset(TGUserDefaults::SelectionHandleRadius() / mEnv->Zoom());
        const auto box = TGObjectSequence::Box::Around(area);
        const unsigned long end = std::min(mSequence.Size(), (part + 1) * kInPart);
        std::vector<const TGObject*> near;
        for (unsigned long place = part * kInPart; place < end; ++place)
            if (mSequence.Boxes()[place].Touches(box) &&
                !(mSequence.Flags()[place] & (TGObject::kHidden | TGObject::kDeleted)))
                near.push_back(mSequence[place]);

        PlainShapes shapes(mEnv, mDirty);
        std::vector<Candidate> found;
        found.reserve(near.size());
        for (std::size_t k = 0; k < near.size(); ++k) {
            FetchAhead(near, k);
            Candidate candidate{near[k], std::numeric_limits<float>::quiet_NaN(), 0};
            if (shapes.Holds(*near[k])) {
                if (shapes.SightOf(*near[k]) != PlainShapes::Sight::Seen)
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
        const QRectF pixels = mToPixels.mapRect(QRectF(candidate.object->PixelBounds(mEnv)));
        candidate.from = float(pixels.left() - kSoftEdge);
        candidate.to = float(pixels.right() + kSoftEdge);
    }

    TGStrokeworks* mEnv;
    const TGObjectSequence& mSequence;
    const TGRect* mDirty;
    QTransform mToPixels;
};

/// A preference is read when somebody first asks for it. That must not be two threads at once.
void ReadPreferencesOfPlainShapes()
{
    TGUserDefaults::SelectionHandleRadius();
    TGUserDefaults::HideTransparency();
    TGUserDefaults::InDarkModeUseDarkBackground();
}

} // namespace

void DrawObjects(TGStrokeworks* env, std::span<const TGObject* const> objects, const TGRect* dirty)
{
    PlainShapes shapes(env, dirty);
    for (std::size_t k = 0; k < objects.size();) {
        FetchAhead(objects, k);
        if (shapes.Draw(*objects[k])) {
            ++k;
            continue;
        }
        std::size_t end = k + 1;
        while (end < objects.size() && !shapes.Holds(*objects[end]))
            ++end;
        Platform::InCallersThread([&] {
            for (; k < end; ++k)
                DrawItem(env, objects[k], dirty);
        });
    }
}

bool DrawOnAllCores(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty)
{
    constexpr int kStrips = 32, kNarrowest = 32; // more than cores, so that none waits long for the last
    const int columns = env->Context() ? env->Context()->Columns() : 0;
    const int width = std::max(kNarrowest, (columns + kStrips - 1) / kStrips);
    static bool isAtWork = false; // what is drawn then may hold lists of its own
    if (isAtWork || !dirty || list.size() < gManyObjects || columns < 2 * width || !DrawsOnScreen(env) ||
        !env->GeometryTransform().isIdentity())
        return false;
    const QScopedValueRollback working(isAtWork, true);
    ReadPreferencesOfPlainShapes();
    const std::vector<Candidate> candidates = Search(env, list, dirty).Run();

    Platform::OnAllCores((columns + width - 1) / width, [&](int strip) {
        const int from = strip * width, to = std::min(from + width, columns);
        std::vector<const TGObject*> objects;
        for (const Candidate& candidate : candidates)
            if (candidate.to >= float(from) && candidate.from <= float(to))
                objects.push_back(candidate.object);
        if (objects.empty())
            return;
        Platform::GraphicsContext context(*env->Context(), from, to - from);
        DrawObjects(env->ForPart(&context).get(), objects, dirty);
    });
    return true;
}
