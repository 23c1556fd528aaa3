#pragma once

#include "QuorCommon/TGRect.h"

#include <cstddef>
#include <span>

class TGObject;
class TGObjectList;
class TGStrokeworks;

/// Draws the objects in this order, with the same result as DrawItem(). Plain shapes take a faster path.
void DrawObjects(TGStrokeworks* env, std::span<const TGObject* const> objects, const TGRect* dirty);

/// Decodes the pictures that have not been shown in this size yet, on all cores, since many photos take
/// seconds.
void ReadPictures(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty);

/// Lists with at least this number of objects are drawn on all cores. Tests set it to 1.
extern std::size_t gManyObjects;

/// Draws the visible objects of a large list into an image. Each thread draws its own columns of the image,
/// and every pixel is the same as with DrawObjects(). Returns false and draws nothing if that is not
/// possible, or would not be faster.
bool DrawOnAllCores(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty);
