/*
 * Asks whether a run should be deleted and carries it out. Ask stores the run, writes the text and
 * fades the dialog in; both buttons close it, and Delete then works on the stored run.
 */
using Engine;

namespace Game;

/// <summary>Asks before a run is deleted for ever.</summary>
public sealed class SaveSlotConfirm : UIObject
{
    readonly BodyText description = new() { Width = 640 };
    /// <summary>
    /// Null until the first Ask. Closing keeps it, because Delete closes the dialog before it reads
    /// the id.
    /// </summary>
    GameSave? save;

    public SaveSlotConfirm() : base("Confirm")
    {
        (Anchor, CatchesPointer, Active) = (Anchors.Fill, true, false);
        Add(new QuestionCard("Menu_Delete_Title", Close, description,
            new Row
            {
                Spacing = 16, Align = Anchors.Right,
                Children = [new TextButton("Cancel") { OnSubmit = Close }, new TextButton("Delete") { Icon = "delete", OnSubmit = Delete }],
            }));
    }

    public void Ask(GameSave run)
    {
        save = run;
        Refresh();
        InterfaceSounds.Play("sound_Popup");
        this.FadeIn(Motion.PopUp);
    }

    public void Refresh()
    {
        if (save is null) return;
        description.Text = "Menu_Delete_Description".Localize(new StaticReplacementPair("$Date", $"{save.currentDate}"), new StaticReplacementPair("$Played", save.secondsPlayed.ToHourSecondsString()));
    }

    async void Delete()
    {
        Close();
        // Deleting the run that is loaded also reloads the game into the main menu; deleting
        // another leaves the game running.
        if (!await SaveManager.DeleteSave(save!.id)) await SaveManager.Tell("Error_Delete", "Close");
        else if (save.id == GameSave.Instance!.id) GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
    }

    void Close() => this.FadeOut(Motion.FoldAway);
}
