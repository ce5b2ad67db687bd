/*
 * Swaps a deletion question in for another UI object and deletes the chosen save if the player
 * agrees. Open stores the save, fills in the description and fades from one object to the other;
 * both answers go through Close, which reverses the fade. Delete depends on Open having set the
 * save first.
 */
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
                new TextButton(Text.Key("Cancel")) { OnSubmit = Close, Navigatable = { InteractionInfo = new() } },
                new TextButton(Text.Key("Delete")) { Icon = "delete", OnSubmit = Delete, Navigatable = { InteractionInfo = new() } },
            ],
        };
        Add(new ConfirmationDialog(Text.Key("Menu_Delete_Title"), Close, description, answers));
    }

    public void Open(GameSave run)
    {
        save = run;
        description.Text = Text.Key("Menu_Delete_Description")
            .With("$Date", run.currentDate)
            .With("$Time", Text.Timestamp(run.SavedAt));
        InterfaceSounds.Play("sound_Popup");
        inPlaceOf.FadeOut(UIMotion.FoldSeconds);
        this.FadeIn(UIMotion.UnfoldSeconds);
    }

    async void Delete()
    {
        // Taken before the await, since another Open could replace the field while the deletion is
        // running.
        int id = save!.id;
        Close();
        // A failed deletion only shows an alert. After a successful one the game is reloaded only
        // if the deleted run is the loaded one: with run 2 loaded, deleting run 3 reloads nothing.
        if (!await SaveManager.DeleteSave(id)) await SaveManager.ShowAlert("Error_Delete", "Close");
        else if (id == GameSave.Instance!.id) GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
    }

    void Close()
    {
        this.FadeOut(UIMotion.FoldSeconds);
        inPlaceOf.FadeIn(UIMotion.UnfoldSeconds);
    }
}
