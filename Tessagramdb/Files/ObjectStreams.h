#pragma once

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <memory>

class TGCollection;

// How objects stand in a drawing file: always in a list. Old records' blocks of bytes and pictures have the
// form of TGStreamBase::PutData.

/// Writes the objects that are not deleted and pass the test.
void PutList(const TGObjectList& list, TGStreamBase& stream, TGObjectTest test = nullptr);
/// Appends the objects that the stream holds, with their locks and undo numbers. Throws std::runtime_error
/// where the data is damaged; the objects before that place stay in the list.
void GetList(TGObjectList list, TGStreamBase& stream);

/// Whether a group or a symbol instance of the first list holds the second list itself, at any depth.
bool ListContainsList(const TGObjectList& list, const TGObjectList& wanted);

/// How many levels of objects within objects a file can hold, the layer's own list included.
constexpr int kDeepestNesting = 200;

/// One level of objects within objects, held by whoever writes or reads a record that contains objects. The
/// constructor throws std::runtime_error deeper than any sensible drawing goes, so that a damaged one cannot
/// use up the stack.
class StObjectNesting
{
public:
    StObjectNesting();
    ~StObjectNesting();
    StObjectNesting(const StObjectNesting&) = delete;
    StObjectNesting& operator=(const StObjectNesting&) = delete;
};

void PutPoly(const TGPolygonRef& polygon, TGStreamBase& stream);
/// Throws std::runtime_error when the stream cannot hold as many points as it says.
TGPolygonRef GetPoly(TGStreamBase& stream);

void PutCollection(const TGCollection* collection, TGStreamBase& stream);
/// Null when there is none, or nothing in it.
std::shared_ptr<TGCollection> GetCollection(TGStreamBase& stream);
