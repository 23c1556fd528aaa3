#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGObjectSpec.h"

#include <memory>

class TGDB;
class TGLayer;
class TGObject;

/// The numeric edit bar's model: shows the values of what is drawn or selected, and takes typed ones. This
/// base shows nothing.
class EditHandler
{
public:
    explicit EditHandler(TGPtr<TGDB> db) : mDB(db) {}
    virtual ~EditHandler() = default;

    /// Back to idle: no object, no locks.
    virtual void Reset() { mObject.Reset(); }
    virtual void Reset(const TGObject& /*object*/, std::shared_ptr<TGLayer> /*layer*/) {}
    virtual void Reset(const TGObjectSpec& object, std::shared_ptr<TGLayer> /*layer*/) { mObject = object; }

    const TGObjectSpec& Target() const { return mObject; }
    void SetScale(double scale) { mScale = scale; }

protected:
    TGPtr<TGDB> mDB;
    TGObjectSpec mObject;
    double mScale = 1;
};

/// Makes the handler that edits a drawing's selected object.
std::shared_ptr<EditHandler> MakeDefaultEditHandler(TGPtr<TGDB> db);

/// Shows the object in the edit bar; FindAndSetEditObj takes the one that is selected, if there is only one.
void SetEditObj(TGPtr<TGDB> db, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer);
void FindAndSetEditObj(TGPtr<TGDB> db);
