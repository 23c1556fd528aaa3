#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

/// How the join tool picks.
struct JoinSet : SettingsRecord<JoinSet>
{
    bool selectEntirePath = false; ///< the whole chain, not only as far as the object under the pointer

    void Keys(SettingKeys& key) { key("SelectEntirePath", selectEntirePath); }
};
extern JoinSet gTheJoin;
/// Whether a join is followed by the next one, until a click hits nothing.
extern bool gJoinGoesOn;

/// An object of a chain.
struct PathObj
{
    PathObj(const TGObjectSpec& object, TGPoint first, TGPoint last, TGPoint open);

    TGObjectSpec spec;
    TGPoint firstPt, lastPt; ///< of the copy
    TGPoint openPt;          ///< where the chain goes on; of its first object, where it begins
    TGObject objCopy;        ///< a plain black outline that runs as the chain does
};

/// The end of the picked object on which a chain hangs. From the start it runs toward the picked object.
enum class JoinDir { fromStart, fromEnd };

/// Objects that touch one another end to end, beginning with the picked one.
class JoinPath
{
public:
    explicit JoinPath(JoinDir direction) : mDirection(direction) {}

    JoinDir Direction() const { return mDirection; }
    const std::vector<PathObj>& Objects() const { return mObjects; }
    void AddToPath(PathObj object);

    /// Of the objects up to that one, in the order in which they run.
    TGObject Joined(size_t lastObject, std::vector<TGPoint>& junctions) const;

private:
    JoinDir mDirection;
    std::vector<PathObj> mObjects;
};
