using Engine;
using Framework;

namespace Game;

/// <summary>
/// The screen on which the player changes the settings. What is changed is stored at once, unless it still waits for
/// its confirmation.
/// </summary>
public sealed class SettingsScreen : OverlayScreen
{
    readonly SettingsSheet sheet;

    public SettingsScreen() : base("Settings")
    {
        sheet = new(Close);
        Add(new NavigatableGroup { resetLastOnDisable = true, moveBehavior = null, onCancel = new(Cancel) });
        Add(new Saver());
        Add(new Desk());
        Add(sheet);
        Add(new SettingDialogs());
    }

    /// <summary>
    /// Rasterizes the screen's letters and pictures ahead of time. Call it when the player can open the settings next.
    /// </summary>
    public Task Prepare()
    {
        sheet.FitOnCanvas();
        return PicturePreloader.Preload(this);
    }

    public override void Close()
    {
        if (!IsOpen) return;

        base.Close();
        _ = SettingsManager.Instance!.Save();
    }

    protected override void OnHidden()
    {
        SettingConfirmationManager.Instance?.TryCancel();
        SettingsConfirmBeforeChangeManager.Instance?.TryCancel();
        _ = SettingsManager.Instance!.Save();
    }

    /// <summary>Goes one step back: out of the colour editor, or else out of the settings.</summary>
    void Cancel()
    {
        if (!sheet.TryCancelColour()) Close();
    }

    /// <summary>
    /// Stores changed settings soon after the change. Waits for the player's answer if one has to be confirmed.
    /// </summary>
    sealed class Saver : Component
    {
        const float DelaySeconds = 0.5f;

        float secondsSinceChange;

        protected override void OnUpdate()
        {
            bool isConfirmed = SettingConfirmationManager.Instance is not { IsPending: true };
            bool canSave = SettingsManager.SettingsChanged && isConfirmed;
            secondsSinceChange = canSave ? secondsSinceChange + Clock.UnscaledDelta : 0;
            if (secondsSinceChange > DelaySeconds) _ = SettingsManager.Instance!.Save();
        }
    }
}
