#pragma once

#include "Tessagramdb/Edit/Gestures/TGStretchHandlerBase.h"
#include "Tessagramdb/Object/TGObject.h"

constexpr long kCopyDragCursor = 1;
constexpr long kDragCursor = 611;

/// Moves the selection, or a copy of it while Duplicating().
class TGDragHandler : public TGStretchHandlerBase
{
protected:
    void BeginSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;
};

class TGDragXTNLGroupHandler : public TGDragHandler
{
};

/// For objects with a text that can be moved separately: a drag that starts on the text moves only the text.
class TGDragTextHandler : public TGDragHandler
{
protected:
    virtual bool BeginsOnText() const = 0;
    virtual TGPoint TextOffset() const = 0;
    /// Returns a copy of the target with the text at its new position.
    TGObject CreateModifiedObject() const override = 0;

    void BeginSession() override;
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

private:
    bool mDragsText = false;
};

/// The target is a dimension line, or the group whose first member it is. With Shift, the text slides along
/// the line.
class TGDragDimLineHandler : public TGDragTextHandler
{
protected:
    bool BeginsOnText() const override;
    TGPoint TextOffset() const override;
    TGObject CreateModifiedObject() const override;
};

class TGDragDimArcHandler : public TGDragDimLineHandler
{
};

/// Among groups, only leaders have such a text. With Shift, it moves horizontally or vertically.
class TGDragGroupHandler : public TGDragTextHandler
{
protected:
    bool BeginsOnText() const override;
    TGPoint TextOffset() const override;
    TGObject CreateModifiedObject() const override { return CreateModifiedLeaderObject(); }

private:
    TGObject CreateModifiedLeaderObject() const;
};

/// Moves a guide line, and deletes it if it is released outside the drawing or its window.
class TGDragGuidelineHandler : public TGDragHandler
{
protected:
    void Tracking() override;
    void Commit() override;
    TGRect CalcInvalidRect() override;
    void Draw(TGStrokeworks* env, TGRect dirty) override;

private:
    bool Valid() const;
    /// Returns an empty object if the guide line would be deleted.
    TGObject CreateModifiedObject() const override;
};

/// Whether the point lies in the text of a dimension line or arc, or of a group that starts with one.
bool InDimensionText(const TGObject& object, const TGPoint& point);
