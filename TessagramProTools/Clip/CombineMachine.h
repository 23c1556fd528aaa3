#pragma once

#include "TessagramProTools/Clip/ClippedAreas.h"

/// Unites those of many shapes that overlap or touch, in whatever order they come.
class CombineMachine
{
public:
    explicit CombineMachine(std::span<const TGObjectSpec> shapes) : mObjects(CombineObjList(shapes)) {}

    /// Of the shapes that have gone together; one by itself has none.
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
    using Objects = std::vector<CombineObject>; ///< none meets another

    static Objects CombineObjList(std::span<const TGObjectSpec> shapes);
    static void Add(CombineObject added, Objects& objects);

    Objects mObjects;
};
