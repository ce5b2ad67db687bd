using Engine;
using Framework;

namespace Game;

/// <summary>
/// One save slot in the main menu: a button that shows the run's date and play time, or offers a new game, and a button
/// that deletes the run.
/// </summary>
public sealed class SaveSlotDisplay : UIObject
{
    const float TextLeftPadding = 108, TextRightPadding = 28;

    // Shown for a slot with a save.
    readonly UIObject saveContent;
    readonly Image seasonIcon = new() { Size = new(42, 42) };
    readonly Title currentDate = new() { MinFontSize = 26 };
    readonly BodyText totalTimePlayed = new() { FontSize = 26 };
    readonly SmallText lastPlayed = new() { FontSize = 24 };
    readonly RoundButton deleteButton;

    // Shown for an empty slot.
    readonly UIObject emptyContent;
    readonly Image plusIcon = new() { Anchor = Anchors.Left, Offset = new(32, 0), Size = new(50, 50) };
    readonly Title emptyTitle = new(Text.Key("Menu_New_Title"));
    readonly SmallText emptyDescription = new();

    readonly SlotButton slotButton;
    GameSave? shownSave;

    /// <param name="onDeleteRequested">Called with the save that the player wants to delete.</param>
    public SaveSlotDisplay(int saveID, Action<GameSave> onDeleteRequested)
    {
        SaveID = saveID;
        Height = 152;

        saveContent = new UIObject
        {
            Anchor = Anchors.Fill,
            Children =
            [
                new Image("kit/bookmark") { Anchor = Anchors.TopLeft, Offset = new(22, 10), Size = new(70, 144) },
                new Image("kit/roundel") { Anchor = Anchors.TopLeft, Offset = new(27, -12), Children = [seasonIcon] },
                CreateTextColumn(currentDate, totalTimePlayed, lastPlayed),
            ],
        };
        emptyContent = new UIObject
        {
            Anchor = Anchors.Fill, Children = [plusIcon, CreateTextColumn(emptyTitle, emptyDescription)],
        };

        slotButton = Add(new SlotButton($"Slot_{saveID}", saveContent, emptyContent)
        {
            Anchor = Anchors.Fill, OnSubmit = StartGame,
        });
        slotButton.Navigatable.onVariableAction.onTriggered = RequestDelete;

        deleteButton = Add(new RoundButton("delete", name: $"Delete_{saveID}")
        {
            Anchor = Anchors.BottomRight, Offset = new(-24, 21), OnSubmit = RequestDelete,
        });
        deleteButton.Navigatable.InteractionInfo = new() { SubmitVerb = Text.Key("Delete"), CancelVerb = Text.None };

        void RequestDelete() => onDeleteRequested(shownSave!);
    }

    public int SaveID { get; }

    bool IsLoaded => SaveID == GameSave.Instance!.id;

    /// <summary>Shows a save in this slot's button, or the offer of a new game for null.</summary>
    public void Show(GameSave? save)
    {
        shownSave = save;
        bool hasSave = save is not null;
        slotButton.Navigatable.onVariableAction.Active = hasSave;
        deleteButton.Active = hasSave;
        saveContent.Active = hasSave;
        emptyContent.Active = !hasSave;

        slotButton.Navigatable.Priority = IsLoaded ? -1 : 0;        // the focus starts on the loaded run
        slotButton.Navigatable.InteractionInfo = new()
        {
            SubmitVerb = Text.Key("Open"),
            CancelVerb = Text.None,
            VariableActionVerb = hasSave ? Text.Key("Delete") : Text.None,
        };

        // A player without any save is pointed to one slot.
        SetPrimary(IsLoaded && !SaveManager.HasAnySave);

        if (save is null) ShowEmptySlot();
        else ShowSave(save);
    }

    static Column CreateTextColumn(params UIObject[] lines) => new()
    {
        Anchor = Anchors.Fill, Align = Anchors.StretchHorizontal, Spacing = 2,
        Padding = new(TextLeftPadding, 0, TextRightPadding, 0),
        Children = lines,
    };

    void ShowEmptySlot()
    {
        // In a folder that cannot be entered, even a file that does not exist looks unreadable.
        if (SaveManager.HasUnlistedFolder) emptyDescription.Text = Text.Key("Menu_New_Unknown");
        else if (SaveManager.HasBrokenSave(SaveID)) emptyDescription.Text = Text.Key("Menu_New_Broken");
        else emptyDescription.Text = Text.Key("Menu_New_Description");
    }

    void ShowSave(GameSave save)
    {
        seasonIcon.Picture = $"icons/season-{save.currentDate.SeasonAsEnum.ToLowerName()}";
        currentDate.Text = Text.Date(save.currentDate);
        totalTimePlayed.Text = Text.Key("Menu_Slot_Played")
            .With(save.currentDate.ReplacementPairs)
            .With("$Time", () => save.secondsPlayed.ToHourSecondsString());
        lastPlayed.Text = save.IsFromLaterVersion
            ? Text.Key("Menu_Slot_Later")
            : Text.Key("Menu_Slot_Opened").With("$Time", Text.Timestamp(save.LastEdited));
        lastPlayed.Active = save.lastEdited != 0;       // a premade or damaged save may not know its time
    }

    void SetPrimary(bool isPrimary)
    {
        slotButton.IsPrimary = isPrimary;
        plusIcon.Picture = isPrimary ? "icons/plain/add" : "icons/add";
        emptyTitle.Colour = isPrimary ? UIColours.Cream : UIColours.Ink;
        emptyDescription.Colour = isPrimary ? UIColours.Cream : UIColours.SoftInk;
    }

    /// <summary>
    /// Starts playing the game in this save slot. If another save is loaded, the game restarts to load this one. A run
    /// that needs a later version of the game is not opened, and the player is told.
    /// </summary>
    void StartGame()
    {
        if (SaveManager.NeedsLaterVersion(SaveID))
        {
            SaveAlerts.Show(SaveManager.GetLoadWarning(SaveID)!);
            return;
        }

        if (IsLoaded)
        {
            SceneLoader.LoadScene(GameSave.Instance!.startScene);
            return;
        }

        SaveInitialization.SaveSlotToLoadID = SaveID;
        GameResetter.ReloadGame("");
    }

    /// <summary>The large card button that fills a save slot and starts its run.</summary>
    sealed class SlotButton(string name, params UIObject[] content)
        : CardButton(new UIObject { Anchor = Anchors.Fill, Children = content }, name)
    {
        public bool IsPrimary { get; set => SetAndRedraw(ref field, value); }

        protected override string FacePicture => IsPrimary ? "kit/button-primary" : "kit/button-secondary";
    }
}
