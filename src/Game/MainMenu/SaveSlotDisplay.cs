/*
 * Shows one save slot as a card with two overlapping faces, one for a saved run and one for a
 * blank page. The constructor builds both faces, and Show switches between them and fills in the
 * texts, so it has to be called again whenever the slot's save changes. Submitting the card starts
 * the run, while the bin button and the card's variable action both pass the save to the callback
 * given at construction.
 */
using Engine;

namespace Game;

/// <summary>One of the runs that can be played, or a blank page for a new one.</summary>
public sealed class SaveSlotDisplay : UIObject
{
    /// <summary>
    /// The bookmark covers 22 to 92 from the left edge, so text that starts at 108 keeps 16 clear
    /// of it.
    /// </summary>
    const float TextStart = 108, TextEnd = 28;

    readonly Image season = new() { Size = new(42, 42) };
    readonly Title currentDate = new() { MinFontSize = 26 };
    readonly BodyText totalTimePlayed = new() { FontSize = 26 };
    readonly SmallText lastPlayed = new() { FontSize = 24 };
    readonly Image plus = new() { Anchor = Anchors.Left, Offset = new(32, 0), Size = new(50, 50) };
    readonly Title blankTitle = new(Text.Key("Menu_New_Title"));
    readonly SmallText blankDescription = new();
    readonly UIObject run, blank;
    readonly Card card;
    readonly RoundButton delete;

    /// <param name="ask">Called with the run that the player wants to delete.</param>
    public SaveSlotDisplay(int saveID, Action<GameSave> ask)
    {
        (SaveID, Height) = (saveID, 152);
        run = new UIObject
        {
            Anchor = Anchors.Fill,
            Children =
            [
                new Image("kit/bookmark") { Anchor = Anchors.TopLeft, Offset = new(22, 10), Size = new(70, 144) },
                new Image("kit/roundel") { Anchor = Anchors.TopLeft, Offset = new(27, -12), Children = [season] },
                Texts(currentDate, totalTimePlayed, lastPlayed),
            ],
        };
        blank = new UIObject { Anchor = Anchors.Fill, Children = [plus, Texts(blankTitle, blankDescription)] };
        card = Add(new Card($"Slot_{saveID}", run, blank) { Anchor = Anchors.Fill, OnSubmit = StartGame });
        delete = Add(new RoundButton("delete", name: $"Delete_{saveID}") { Anchor = Anchors.BottomRight, Offset = new(-24, 21), OnSubmit = Delete });
        delete.Navigatable.InteractionInfo = new() { SubmitVerb = Text.Key("Delete"), CancelVerb = Text.None };
        card.Navigatable.onVariableAction.onTriggered = Delete;

        // Looks the save up when triggered, because the slot is built before it is given a save
        // and may show another one later.
        void Delete() => ask(SaveManager.GetSave(saveID)!);
    }

    public int SaveID { get; }

    bool IsCurrent => SaveID == GameSave.Instance!.id;

    public void Show(GameSave? save)
    {
        // Both ways to reach Delete are switched together with the run's face, since Delete needs
        // a save to exist in this slot.
        run.Active = delete.Active = card.Navigatable.onVariableAction.Active = save is not null;
        blank.Active = save is null;
        blankDescription.Text = Text.Key(SaveManager.HasBrokenSave(SaveID) ? "Menu_New_Broken" : "Menu_New_Description");
        card.Navigatable.Priority = IsCurrent ? -1 : 0;         // a gamepad begins there
        card.Navigatable.InteractionInfo = new()
        {
            SubmitVerb = Text.Key("Open"),
            CancelVerb = Text.None,
            VariableActionVerb = save is null ? Text.None : Text.Key("Delete"),
        };
        // Must come before the early return, so that a slot which has just received a save also
        // loses its highlight. With no saves at all, only the slot with the loaded run's ID is
        // highlighted.
        Invite(IsCurrent && !SaveManager.HasAnySave);
        if (save is null) return;
        // The picture's name comes from the enum member in lower case: a member called Winter
        // would need "icons/season-winter".
        season.Picture = $"icons/season-{save.currentDate.SeasonAsEnum.ToString().ToLowerInvariant()}";
        currentDate.Text = Text.Date(save.currentDate);
        totalTimePlayed.Text = Text.Key("Menu_Slot_Played")
            .With(save.currentDate.ReplacementPairs)
            .With("$Time", () => save.secondsPlayed.ToHourSecondsString());
        lastPlayed.Text = Text.Key("Menu_Slot_Opened").With("$Time", Text.Timestamp(save.SavedAt));
    }

    /// <summary>Who has never played finds one page bound in red cloth.</summary>
    void Invite(bool isFirst)
    {
        card.IsPrimary = isFirst;
        plus.Picture = isFirst ? "icons/plain/add" : "icons/add";
        (blankTitle.Colour, blankDescription.Colour) = isFirst ? (UIColours.Cream, UIColours.Cream) : (UIColours.Ink, UIColours.SoftInk);
    }

    /// <summary>Another run than the present one needs a new start.</summary>
    void StartGame()
    {
        // The loaded run already has its state in memory, so its start scene can be opened without
        // a reload.
        if (IsCurrent)
        {
            SceneLoader.LoadScene(GameSave.Instance!.startScene);
            return;
        }
        // Set before the reload is requested, so that the chosen ID is in place once the restart
        // begins.
        SaveInitialization.SaveSlotToLoadID = SaveID;
        GameResetter.ReloadGame("");
    }

    static Column Texts(params UIObject[] lines) => new() { Anchor = Anchors.Fill, Padding = new(TextStart, 0, TextEnd, 0), Spacing = 2, Align = Anchors.StretchHorizontal, Children = lines };

    sealed class Card(string name, params UIObject[] content) : CardButton(new UIObject { Anchor = Anchors.Fill, Children = content }, name)
    {
        // FacePicture is computed from this value, so a change has to request a redraw or the card
        // could keep its old face.
        public bool IsPrimary { get; set { field = value; RequestRedraw(); } }

        protected override string FacePicture => IsPrimary ? "kit/button-primary" : "kit/button-secondary";
    }
}
