#pragma once

#include "TessagramPro/Dialogs/ToolOptionsPane.h"
#include "TessagramProTools/Balloons/BalloonSetups.h"

// The balloon tool's controls in Tool Settings and in the popover. Both change gBalloon immediately.

class TGBalloonTextToolOptionsController : public ToolOptionsPane
{
public:
    static std::unique_ptr<QWidget> controller();
    TGBalloonTextToolOptionsController();

private:
    void FillFavorites(QMenu& menu);
};

/// Cancel restores the settings. Favorites are saved whenever they change.
class BalloonTxtDialog : public ToolOptionsPane
{
public:
    static std::unique_ptr<QWidget> controller();
    BalloonTxtDialog();
    ~BalloonTxtDialog() override;

private:
    void TextRows();
    void LookRows();
    void ColorRow();
    /// This row is on both pages, so the names of its controls begin with the page's prefix.
    void ClearanceRow(const QString& prefix);
    QWidget* ClearanceStepper();
    void StepClearance(int points);
    void SizeRows();
    void SampleRows();
    template <typename List, typename Setup>
    void FavoriteButtons(const QString& outlet, const QString& label, List& list, Setup& current,
                         long (List::*matching)(const Setup&) const, std::function<bool()> allowed);
    void Buttons();
    /// Uses gBalloon.SizeUnit.
    FormRow& PaperLength(const FormName& name, FWNumber points, double most);
    void Close();

    const BalloonRec mBefore = gBalloon;
    const bool mToolHadFavorites = gTheBalloonSetup != nullptr;
    BalloonSetups TheSetup;
    BalloonTextSetups TheTextSetup;
};
