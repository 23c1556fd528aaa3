#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

/// Settings of the join tool.
struct JoinSet : SettingsRecord<JoinSet>
{
    bool selectEntirePath = false; ///< joins the whole chain, not only up to the object under the pointer

    void Keys(SettingKeys& key) { key("SelectEntirePath", selectEntirePath); }
};
extern JoinSet gTheJoin;
/// Whether each click after a join joins more objects, until a click hits nothing.
extern bool gJoinGoesOn;

/// An object of a chain.
struct PathObj
{
    PathObj(const TGObjectSpec& object, TGPoint first, TGPoint last, TGPoint open);

    TGObjectSpec spec;
    TGPoint firstPt, lastPt; ///< the end points of the copy
    TGPoint openPt;          ///< where the chain continues; for its first object, where it starts
    TGObject objCopy;        ///< a plain black outline in the direction of the chain
};

/// The end of the picked object where a chain is connected. From the start, it leads toward that object.
enum class JoinDir { fromStart, fromEnd };

/// A chain of objects that are connected end to end, starting with the picked one.
class JoinPath
{
public:
    explicit JoinPath(JoinDir direction) : mDirection(direction) {}

    JoinDir Direction() const { return mDirection; }
    const std::vector<PathObj>& Objects() const { return mObjects; }
    void AddToPath(PathObj object);

    /// Returns the objects up to `lastObject` as one, joined in the direction of the chain.
    TGObject Joined(size_t lastObject, std::vector<TGPoint>& junctions) const;

private:
    JoinDir mDirection;
    std::vector<PathObj> mObjects;
};
