#pragma once

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <memory>

class TGCollection;

// How objects are stored in a drawing file: always in a list. The data and pictures of old records have the
// format of TGStreamBase::PutData.

/// Writes the objects that are not deleted and pass the test.
void PutList(const TGObjectList& list, TGStreamBase& stream, TGObjectTest test = nullptr);
/// Appends the objects in the stream, with their locks and undo numbers. Throws std::runtime_error if the
/// data is damaged; the objects before the damage stay in the list.
void GetList(TGObjectList list, TGStreamBase& stream);

/// Whether a group or a symbol instance in the first list contains the second list itself, at any depth.
bool ListContainsList(const TGObjectList& list, const TGObjectList& wanted);

/// The deepest nesting of objects that a file can contain, including the layer's own list.
constexpr int kDeepestNesting = 200;

/// One level of nested objects. Create one while writing or reading a record that contains objects. The
/// constructor throws std::runtime_error if the nesting is deeper than in any real drawing, so that a damaged
/// file cannot cause a stack overflow.
class StObjectNesting
{
public:
    StObjectNesting();
    ~StObjectNesting();
    StObjectNesting(const StObjectNesting&) = delete;
    StObjectNesting& operator=(const StObjectNesting&) = delete;
};

void PutPoly(const TGPolygonRef& polygon, TGStreamBase& stream);
/// Throws std::runtime_error if the stream is too short for the number of points.
TGPolygonRef GetPoly(TGStreamBase& stream);

void PutCollection(const TGCollection* collection, TGStreamBase& stream);
/// Returns null if there is none, or if it is empty.
std::shared_ptr<TGCollection> GetCollection(TGStreamBase& stream);
