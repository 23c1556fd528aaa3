#pragma once

#include "QuorCommon/TGRect.h"
#include "TessagramPro/Operations/TransformSelection.h"

#include <QImage>
#include <QTransform>

class TGStrokeworks;

/// Shows the selection, or copies of it, where a tool would put them. Made once for a gesture. A frame stays
/// quick however much is selected: only what is in view is drawn, very many objects as one picture, and very
/// many copies as their boxes.
class SelectionGhosts
{
public:
    /// Where the copy of that number goes, at least roughly.
    using Placement = std::function<QTransform(long number)>;

    SelectionGhosts(TGPtr<TGDB> db, TGObjectTestFunction which);
    SelectionGhosts(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects);

    /// What a placement is true for. When each object also turns by itself, one picture cannot stand for
    /// many; some of them are drawn instead.
    enum class Fits { shapes, centres };

    /// The change is the one that ChangeSelected or CopySelection will get.
    void Draw(TGStrokeworks* env, long count, const CopyChange& change, const Placement& placement,
              Fits fits = Fits::shapes);

private:
    /// A circle round an object holds it however it is turned.
    struct Circle
    {
        explicit Circle(const TGRect& box);
        bool IsSeen(const QTransform& placement, double scale, const TGRect& view) const;

        QPointF centre;
        double radius;
    };
    struct Source
    {
        Circle circle;
        unsigned long weight;
        TGObjectSpec object;
    };
    struct Copy
    {
        long number;
        QTransform placement;
    };

    struct Ghost
    {
        const Source* source;
        long number;
    };

    void Add(const TGObjectSpec& object, double zoom);
    /// Calls `visit` for each ghost in view until it says no; false then.
    bool ForEachSeen(const std::vector<Copy>& copies, const std::function<bool(Ghost)>& visit) const;
    void DrawGhost(TGStrokeworks* env, TGObject object, long number, const CopyChange& change) const;
    bool DrawObjects(TGStrokeworks* env, const std::vector<Copy>& copies, const CopyChange& change) const;
    void DrawSome(TGStrokeworks* env, const std::vector<Copy>& copies, const CopyChange& change) const;
    void DrawPictures(TGStrokeworks* env, const std::vector<Copy>& copies);
    void DrawBoxes(TGStrokeworks* env, const std::vector<Copy>& copies) const;
    void TakePicture(TGStrokeworks* env, double scale);

    TGPtr<TGDB> mDB;
    std::vector<Source> mSources;
    TGRect mBounds;

    QImage mPicture;
    TGRect mPictureArea;
    double mPictureScale = 0;
};
