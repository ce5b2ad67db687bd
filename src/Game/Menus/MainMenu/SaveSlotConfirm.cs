using Engine;
using Framework;

namespace Game;

/// <summary>The main menu's confirmation dialog for deleting a save.</summary>
public sealed class SaveSlotConfirm : UIObject
{
    readonly BodyText description = new() { Width = 596 };
    readonly UIObject replacedElement;
    int slotID;

    /// <param name="replacedElement">The element that is faded out while the dialog is open.</param>
    public SaveSlotConfirm(UIObject replacedElement) : base("Confirm")
    {
        this.replacedElement = replacedElement;
        Active = false;

        // On the left, away from the slots' delete buttons, so that a double click cannot confirm.
        var answers = new Row
        {
            Spacing = 16, Align = Anchors.Left,
            Children =
            [
                new TextButton(Text.Key("Cancel")) { OnSubmit = Close, Navigatable = { InteractionInfo = new() } },
                new TextButton(Text.Key("Delete"))
                {
                    Icon = "delete", OnSubmit = Delete, Navigatable = { InteractionInfo = new() },
                    Hotkey = new(InputActionIds.Inspect) { holdButton = true },
                },
            ],
        };
        Add(new ConfirmationDialog(Text.Key("Menu_Delete_Title"), Close, description, answers));
    }

    /// <summary>Opens the dialog that asks whether to delete a save.</summary>
    public void Open(GameSave save)
    {
        slotID = save.id;
        description.Text = Text.Key("Menu_Delete_Description")
            .With("$Date", save.currentDate)
            .With("$Time", Text.Timestamp(save.LastEdited));

        UISounds.Play("sound_Popup");
        replacedElement.FadeOut(UIMotion.FoldSeconds);
        this.FadeIn(UIMotion.UnfoldSeconds);
    }

    /// <summary>Deletes the save or reports the failure. Deleting the loaded run restarts the game.</summary>
    async void Delete()
    {
        int id = slotID;            // the dialog may be opened for another slot meanwhile
        Close();
        UISounds.Play("sound_Crumple");
        if (!await SaveManager.DeleteSave(id)) SaveAlerts.Show(Text.Key("Error_Delete"));
        else if (id == GameSave.Instance!.id) GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
    }

    void Close()
    {
        this.FadeOut(UIMotion.FoldSeconds);
        replacedElement.FadeIn(UIMotion.UnfoldSeconds);
    }
}
