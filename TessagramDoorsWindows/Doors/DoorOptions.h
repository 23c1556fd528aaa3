#pragma once

#include "TessagramDoorsWindows/Doors/DoorFavorites.h"
#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"

class DoorView;

/// The options of the door tool. Every control changes gDoorSet immediately. The sizes that are offered match
/// the active drawing's system of measurement.
class TGDoorToolOptionsControllerBase : public WallOptionsPane
{
protected:
    using WallOptionsPane::WallOptionsPane;

    // Rows for both Tool Settings and the popover.
    FormRow& TypeRow(const QString& label);
    FormRow& LeavesRow(const QString& label);
    FormRow& WidthRow();
    FormRow& AngleRow(const QString& label);
    /// A field with a menu of standard sizes.
    FormRow& SizeRow(const FWName& name, const QString& tip, double& size,
                     std::function<BaseFavoriteWidths()> favorites);

    bool IsMetric() const;
    FavoriteDoorWidths TheWidths() const;
    FavoriteDoorThicks TheThicks() const;
    void DidRefresh() override;

private:
    void UpdateNbrDoorsBtns();
};

/// Shown in Tool Settings: what changes from one door to the next.
class TGDoorToolOptionsController : public TGDoorToolOptionsControllerBase
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<TGDoorToolOptionsController>(); }
    TGDoorToolOptionsController();
};

/// Shown in the popover: all options, with a sample.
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
