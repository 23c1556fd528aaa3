#pragma once

#include "TessagramDoorsWindows/Doors/DoorFavorites.h"
#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"

class DoorView;

/// The options of the door tool. Every control writes straight into gDoorSet, and the sizes that are offered
/// are those of the active drawing's system of measure.
class TGDoorToolOptionsControllerBase : public WallOptionsPane
{
protected:
    using WallOptionsPane::WallOptionsPane;

    // The rows that strip and popover have both.
    FormRow& TypeRow(const QString& label);
    FormRow& LeavesRow(const QString& label);
    FormRow& WidthRow();
    FormRow& AngleRow(const QString& label);
    /// A field, and a menu of standard sizes.
    FormRow& SizeRow(const FWName& name, const QString& tip, double& size,
                     std::function<BaseFavoriteWidths()> favorites);

    bool IsMetric() const;
    FavoriteDoorWidths TheWidths() const;
    FavoriteDoorThicks TheThicks() const;
    void DidRefresh() override;

private:
    void UpdateNbrDoorsBtns();
};

/// In the strip: what changes from one door to the next.
class TGDoorToolOptionsController : public TGDoorToolOptionsControllerBase
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<TGDoorToolOptionsController>(); }
    TGDoorToolOptionsController();
};

/// In the popover: everything, with a sample.
class TGDoorToolXOptionsController : public TGDoorToolOptionsControllerBase
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<TGDoorToolXOptionsController>(); }
    explicit TGDoorToolXOptionsController(bool showRemember = true);

private:
    void LeafRows();
    void FrameRows();
    void ResetButton(const char* outlet, double& length, double millimetres, double inches);
    FavoriteStrip* NewStrip(const QString& outlet, const QString& title, double& size);
    void DidRefresh() override;

    DoorView* mSampleBox;
    FavoriteStrip* mWidths;
    FavoriteStrip* mThicks;
};

/// Edits gDoorOptions.
class DoorOptionsDialog : public SmartLayerDialog
{
public:
    DoorOptionsDialog();
    void DoRunDoorOptionsDialog() { RunDialog(); }
};
