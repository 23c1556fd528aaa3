#pragma once

#include "TessagramPro/Dialogs/ToolOptionsPane.h"
#include "TessagramProTools/Balloons/BalloonSetups.h"

// The strip and the popover of the balloon tool. Both change gBalloon at once.

class TGBalloonTextToolOptionsController : public ToolOptionsPane
{
public:
    static std::unique_ptr<QWidget> controller();
    TGBalloonTextToolOptionsController();

private:
    void FillFavorites(QMenu& menu);
};

/// Cancel puts the settings back. Favourites are saved whenever they change.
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
    /// It stands on both pages, so its outlets begin with the page's prefix.
    void ClearanceRow(const QString& prefix);
    QWidget* ClearanceStepper();
    void StepClearance(int points);
    void SizeRows();
    void SampleRows();
    template <typename List, typename Setup>
    void FavoriteButtons(const QString& outlet, const QString& label, List& list, Setup& current,
                         long (List::*matching)(const Setup&) const, std::function<bool()> allowed);
    void Buttons();
    /// In the size unit.
    FormRow& PaperLength(const FormName& name, FWNumber points, double most);
    void Close();

    const BalloonRec mBefore = gBalloon;
    const bool mToolHadFavorites = gTheBalloonSetup != nullptr;
    BalloonSetups TheSetup;
    BalloonTextSetups TheTextSetup;
};
