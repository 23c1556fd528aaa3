#include "Tessagramdb/Drawing/DrawObjects.h"

#include "Platform/AllCores.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGObjectSequence.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/FetchAhead.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <mutex>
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

/// An object, and the strips of the picture that it may touch.
struct Candidate
{
    static constexpr int kNotMeasured = -1;

    const TGObject* object;
    int first, last;
};

/// Finds and measures what has to be drawn, in the order of the list.
class Search
{
public:
    Search(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty, int columns, int stripWidth)
        : mEnv(env), mSequence(*list.Sequence()), mDirty(dirty), mColumns(columns), mStripWidth(stripWidth),
          mToPixels(env->Context()->ToPixels())
    {
    }

    std::vector<Candidate> Run()
    {
        std::vector<std::vector<Candidate>> parts((mSequence.Size() + kInPart - 1) / kInPart);
        std::atomic<std::size_t> next = 0;
        Platform::RunTogether(std::min(Platform::CountOfCores(), int(parts.size())), [&](int) {
            for (std::size_t part; (part = next++) < parts.size();)
                parts[part] = InPart(part);
        });
        std::vector<Candidate> all;
        for (const std::vector<Candidate>& part : parts)
            all.insert(all.end(), part.begin(), part.end());
        // The others may hold text and whatever else only this thread can measure.
        for (Candidate& candidate : all)
            if (candidate.first == Candidate::kNotMeasured)
                Measure(candidate);
        return all;
    }

private:
    static constexpr unsigned long kInPart = 16'384;

    std::vector<Candidate> InPart(std::size_t part) const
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
            Candidate candidate{near[k], Candidate::kNotMeasured, 0};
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
        const auto strip = [this](double column) {
            return int(std::clamp(column, 0.0, mColumns - 1.0)) / mStripWidth;
        };
        candidate.first = strip(pixels.left() - kSoftEdge);
        candidate.last = strip(pixels.right() + kSoftEdge);
    }

    TGStrokeworks* mEnv;
    const TGObjectSequence& mSequence;
    const TGRect* mDirty;
    int mColumns, mStripWidth;
    QTransform mToPixels;
};

/// Where the threads of several strips meet at an object that only the main thread can draw. It draws when
/// all of them have come so far, on the whole picture: cut at the strips, some of these would look a little
/// different.
class Meeting
{
public:
    void At(std::size_t place, const Candidate& candidate, const std::function<void()>& draw)
    {
        std::unique_lock lock(mMutex);
        const int strips = candidate.last - candidate.first + 1;
        if (++mCame[place] < strips) {
            mIsDrawn.wait(lock, [&] { return !mCame.contains(place); });
            return;
        }
        lock.unlock();
        Platform::InCallersThread(draw);
        lock.lock();
        mCame.erase(place);
        mIsDrawn.notify_all();
    }

private:
    std::mutex mMutex;
    std::condition_variable mIsDrawn;
    std::unordered_map<std::size_t, int> mCame; ///< how many threads, by the object's place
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
    for (std::size_t k = 0; k < objects.size(); ++k) {
        FetchAhead(objects, k);
        if (!shapes.Draw(*objects[k]))
            DrawItem(env, objects[k], dirty);
    }
}

bool DrawOnAllCores(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty)
{
    constexpr int kNarrowest = 32;
    const int columns = env->Context() ? env->Context()->Columns() : 0;
    // More than cores, since some have more to do than others.
    const int width = std::max(kNarrowest, columns / (2 * Platform::CountOfCores()) + 1);
    const int strips = (columns + width - 1) / width;
    static bool isAtWork = false; // what is drawn then may hold lists of its own
    if (isAtWork || !dirty || list.size() < gManyObjects || strips < 2 || !DrawsOnScreen(env) ||
        !env->GeometryTransform().isIdentity())
        return false;
    const QScopedValueRollback working(isAtWork, true);
    ReadPreferencesOfPlainShapes();
    const std::vector<Candidate> candidates = Search(env, list, dirty, columns, width).Run();

    std::vector<std::unique_ptr<Platform::GraphicsContext>> contexts;
    std::vector<std::unique_ptr<TGStrokeworks>> environments;
    for (int strip = 0; strip < strips; ++strip) {
        const int from = strip * width;
        contexts.push_back(std::make_unique<Platform::GraphicsContext>(*env->Context(), from,
                                                                       std::min(width, columns - from)));
        environments.push_back(env->ForPart(contexts.back().get()));
    }
    Meeting meeting;
    Platform::RunTogether(strips, [&](int strip) {
        std::vector<std::size_t> places;
        std::vector<const TGObject*> objects;
        for (std::size_t place = 0; place < candidates.size(); ++place)
            if (strip >= candidates[place].first && strip <= candidates[place].last) {
                places.push_back(place);
                objects.push_back(candidates[place].object);
            }
        PlainShapes shapes(environments[std::size_t(strip)].get(), dirty);
        for (std::size_t k = 0; k < objects.size(); ++k) {
            FetchAhead(objects, k);
            if (!shapes.Draw(*objects[k]))
                meeting.At(places[k], candidates[places[k]], [&] { DrawItem(env, objects[k], dirty); });
        }
    });
    return true;
}
