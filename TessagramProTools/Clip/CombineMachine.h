#pragma once

#include "TessagramProTools/Clip/ClippedAreas.h"

/// Combines those shapes that overlap or touch, whatever their order.
class CombineMachine
{
public:
    explicit CombineMachine(std::span<const TGObjectSpec> shapes) : mObjects(CombineObjList(shapes)) {}

    /// The outlines of the shapes that were combined. Shapes that touch no other have none.
    std::vector<TGObject> Outlines(const TGObject& look) const;

private:
    struct CombineObject
    {
        explicit CombineObject(T_clip_polygon area, bool merged = false)
            : area(std::move(area)), bounds(this->area.Bounds()), merged(merged)
        {
        }

        T_clip_polygon area;
        TGRect bounds;
        bool merged;
    };
    using Objects = std::vector<CombineObject>; ///< no two of them overlap or touch

    static Objects CombineObjList(std::span<const TGObjectSpec> shapes);
    static void Add(CombineObject added, Objects& objects);

    Objects mObjects;
};
