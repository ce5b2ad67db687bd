using Engine;

namespace Game;

/// <summary>Asks before a run is deleted for ever.</summary>
public sealed class SaveSlotConfirm : UIObject
{
    readonly BodyText description = new() { Width = 596 };
    readonly UIObject inPlaceOf;
    GameSave? save;

    /// <param name="inPlaceOf">Is put away until the question has been answered.</param>
    public SaveSlotConfirm(UIObject inPlaceOf) : base("Confirm")
    {
        (this.inPlaceOf, Active) = (inPlaceOf, false);
        var answers = new Row
        {
            Spacing = 16, Align = Anchors.Left,         // away from the bins: a double click must not answer
            Children =
            [
                new TextButton("Cancel") { OnSubmit = Close, Navigatable = { InteractionInfo = new() } },
                new TextButton("Delete") { Icon = "delete", OnSubmit = Delete, Navigatable = { InteractionInfo = new() } },
            ],
        };
        Add(new ConfirmationDialog("Menu_Delete_Title", Close, description, answers));
    }

    public void Open(GameSave run)
    {
        save = run;
        Refresh();
        InterfaceSounds.Play("sound_Popup");
        inPlaceOf.FadeOut(UIMotion.FoldSeconds);
        this.FadeIn(UIMotion.UnfoldSeconds);
    }

    public void Refresh()
    {
        if (save is null) return;
        description.Text = "Menu_Delete_Description".Localize(new StaticReplacementPair("$Date", $"{save.currentDate}"), new StaticReplacementPair("$Time", save.SavedAt.ToString("g", LocalizationManager.cultureInfo)));
    }

    async void Delete()
    {
        int id = save!.id;
        Close();
        if (!await SaveManager.DeleteSave(id)) await SaveManager.ShowAlert("Error_Delete", "Close");
        else if (id == GameSave.Instance!.id) GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
    }

    void Close()
    {
        this.FadeOut(UIMotion.FoldSeconds);
        inPlaceOf.FadeIn(UIMotion.UnfoldSeconds);
    }
}
