#pragma once

#include "QuorCommon/TGRect.h"

#include <cstddef>
#include <span>

class TGObject;
class TGObjectList;
class TGStrokeworks;

/// Draws the objects one after the other, as DrawItem would: plain shapes the short way, all else through
/// DrawItem.
void DrawObjects(TGStrokeworks* env, std::span<const TGObject* const> objects, const TGRect* dirty);

/// Reads the pictures that the image has never shown so large, on all cores: many photos take seconds.
void ReadPictures(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty);

/// A list of so many objects is drawn on all cores. With 1 the smallest one is, which tests want.
extern std::size_t gManyObjects;

/// Draws the visible objects of a large list into an image, each thread its own columns of it, so that every
/// pixel is as DrawObjects paints it. False, with nothing done, where that is not possible or not worth it.
bool DrawOnAllCores(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty);
