/*
 * Shows one save slot as a card with two layers, the details of a run or an invitation to begin
 * one. Show picks the layer from the save it is given and fills in the details. Submitting the
 * card continues the loaded run at once, or reloads the game with this slot's id. The delete
 * button only passes the run to the callback.
 */
using Engine;

namespace Game;

/// <summary>One of the runs that can be played, or an empty page for a new one.</summary>
public sealed class SaveSlotDisplay : UIObject
{
    readonly Title currentDate = new();
    readonly SmallText lastPlayed = new(), totalTimePlayed = new();
    /// <summary>
    /// Both fill the same card, so just one of them may be active at a time; Show sees to that.
    /// </summary>
    readonly UIObject run, blank;
    readonly Image season = new() { Size = new(42, 42) };
    readonly RoundButton delete;

    /// <param name="ask">Called with the run that the player wants to delete.</param>
    public SaveSlotDisplay(int saveID, Action<GameSave> ask)
    {
        (SaveID, Size) = (saveID, new(692, 152));
        run = new UIObject
        {
            Anchor = Anchors.Fill,
            Children =
            [
                new Image("kit/bookmark") { Anchor = Anchors.TopLeft, Offset = new(30, 8), Size = new(60, 124), Children = [new Image("kit/roundel") { Children = [season] }] },
                new Column
                {
                    Anchor = Anchors.Fill, Padding = new(108, 24, 100, 18), Spacing = 6, Align = Anchors.Left,
                    Children = [currentDate, Detail("calendar", lastPlayed), Detail("clock", totalTimePlayed)],
                },
            ],
        };
        // The right padding is 32 here against 100 for a run, as the delete button is hidden while
        // this layer shows.
        blank = new UIObject
        {
            Anchor = Anchors.Fill,
            Children =
            [
                new Image("icons/add") { Anchor = Anchors.Left, Offset = new(34, 0), Size = new(48, 48) },
                new Column
                {
                    Anchor = Anchors.Fill, Padding = new(108, 0, 32, 0), Spacing = 8, Align = Anchors.Left,
                    Children = [new Title("Menu_New_Title"), new SmallText("Menu_New_Description")],
                },
            ],
        };
        Add(new Card($"Slot_{saveID}", run, blank) { Anchor = Anchors.Fill, OnSubmit = StartGame });
        // The save is looked up at the press, not when the button is built. It must exist by then,
        // which holds because Show hides the button for an empty slot.
        delete = Add(new RoundButton("delete", name: $"Delete_{saveID}") { Anchor = Anchors.Right, Offset = new(-20, 3), OnSubmit = () => ask(SaveManager.GetSave(saveID)!) });
    }

    public int SaveID { get; }

    public void Show(GameSave? save)
    {
        run.Active = delete.Active = save is not null;
        blank.Active = save is null;
        if (save is null) return;
        // The picture's name comes from the enum value in lower case, so a value called Winter
        // would need icons/season-winter.
        season.Picture = $"icons/season-{save.currentDate.SeasonAsEnum.ToString().ToLowerInvariant()}";
        currentDate.Text = $"{save.currentDate}";
        // Formatted here as plain text in the current culture, so a change of language needs
        // another Show.
        lastPlayed.Text = save.SavedAt.ToString("g", LocalizationManager.cultureInfo);
        totalTimePlayed.Text = save.secondsPlayed.ToHourSecondsString();
    }

    /// <summary>Another run than the present one needs a new start.</summary>
    void StartGame()
    {
        if (SaveID == GameSave.Instance!.id)
        {
            SceneLoader.LoadScene(GameSave.Instance.startScene);
            return;
        }
        // The id must be set before the reload begins, since ReloadGame is not told which slot is
        // meant.
        SaveInitialization.SaveSlotToLoadID = SaveID;
        GameResetter.ReloadGame("");
    }

    static Row Detail(string icon, Label text) => new() { Spacing = 12, Align = Anchors.Left, Children = [new Image("icons/" + icon) { Size = new(32, 32) }, text] };

    sealed class Card : CardButton
    {
        public Card(string name, params UIObject[] content) : base(new UIObject { Anchor = Anchors.Fill, Children = content }, name) { }

        protected override string Face => "kit/button-secondary";
    }
}
