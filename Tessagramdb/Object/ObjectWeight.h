#pragma once

class TGObject;

/// How much work it is to draw or copy the object, counted in lines. Includes its members and points.
unsigned long ObjectWeight(const TGObject& object);
