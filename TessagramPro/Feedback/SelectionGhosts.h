#pragma once

#include "QuorCommon/TGRect.h"
#include "TessagramPro/Operations/TransformSelection.h"

#include <QImage>
#include <QTransform>

class TGStrokeworks;

/// Shows the selection, or copies of it, where a tool would put them. A tool creates one of these for each
/// gesture. Frames are fast even for a large selection: only visible objects are drawn, very many objects are
/// drawn as one image, and very many copies as their bounding boxes.
class SelectionGhosts
{
public:
    /// Returns, at least roughly, where the copy with that number goes.
    using Placement = std::function<QTransform(long number)>;

    SelectionGhosts(TGPtr<TGDB> db, TGObjectTestFunction which);
    SelectionGhosts(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects);

    /// What a placement is correct for: whole shapes, or only their centers, because each object is also
    /// rotated by itself. In the second case, one image cannot show many objects, so only some of them are
    /// drawn.
    enum class Fits { shapes, centres };

    /// `change` is the function that ChangeSelected or CopySelection will receive.
    void Draw(TGStrokeworks* env, long count, const CopyChange& change, const Placement& placement,
              Fits fits = Fits::shapes);

private:
    /// A circle around an object, which contains it at any rotation.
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
    /// Calls `visit` for each visible ghost until it returns false. Then also returns false.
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
