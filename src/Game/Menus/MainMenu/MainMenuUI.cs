using Engine;
using Framework;

namespace Game;

/// <summary>
/// The main menu screen: the game's title, the save slots and a row of buttons, beside a view of the shop.
/// </summary>
public sealed class MainMenuUI : LocalUIManager
{
    const float PageWidth = 692;
    const float SlotsTop = 218;         // below the top of the page
    const float ButtonSpacing = 12, ButtonWidth = (PageWidth - ButtonSpacing) / 2, ButtonHeight = 64;

    readonly List<SaveSlotDisplay> saveSlotDisplays = [];

    public MainMenuUI() : base("MainMenu")
    {
        var buttons = new Column
        {
            Anchor = Anchors.TopLeft, Offset = new(0, -SlotsTop), Spacing = 14, Align = Anchors.TopLeft,
        };
        var saveSlotConfirm = new SaveSlotConfirm(buttons) { Anchor = Anchors.TopLeft, Offset = buttons.Offset };

        for (int id = 1; id <= SaveManager.SAVE_COUNT; id++)
            saveSlotDisplays.Add(buttons.Add(new SaveSlotDisplay(id, saveSlotConfirm.Open) { Width = PageWidth }));

        buttons.Add(new Grid
        {
            Columns = 2, CellSize = new(ButtonWidth, ButtonHeight), Spacing = ButtonSpacing,
            Children =
            [
                CreateButton("Menu_Settings", "settings", static () => UIManager.GetScreen<SettingsScreen>().Open()),
                CreateButton("Achievements_Title", "star", static () => GameAccount.Service.ShowAchievements()),
                CreateButton("Menu_Credits", "heart", static () => UIManager.GetScreen<CreditsScreen>().Open()),
                CreateButton("Menu_Quit", "", GameInitializerManaged.SaveAndQuit),
            ],
        });

        // Whoever reports a problem is asked for the version.
        buttons.Add(new UIObject("Report")
        {
            Size = new(PageWidth, ButtonHeight),
            Children =
            [
                CreateReportButton(),
                new Column
                {
                    Anchor = Anchors.Right, Align = Anchors.Right,
                    Children =
                    [
                        new UserNameDisplay { Colour = UIColours.Kraft },
                        new VersionDisplay { Colour = UIColours.Kraft },
                        new SharingDisplay(),
                    ],
                },
            ],
        });

        Add(new Image("menu-frame") { Anchor = Anchors.Fill, Fit = Fit.Stretch, IsHitTarget = false });
        Add(new UIObject
        {
            Anchor = Anchors.Left, Offset = new(88, 20), Size = new(PageWidth, 940),
            Components = [new LargeUIScale(0.84f)],
            Children =
            [
                new CardTitle(Text.Plain(GameDefinition.Current.Name), 108) { Anchor = Anchors.TopLeft },
                new BodyText(Text.Key("Menu_Subtitle"))
                {
                    Anchor = Anchors.TopLeft, Offset = new(0, -150), Colour = UIColours.Cream,
                    FontSize = 32, LargeFontSize = 36,
                },
                buttons,
                saveSlotConfirm,
                new Legend { Anchor = Anchors.BottomLeft, Offset = new(0, -50) },
            ],
        });
    }

    protected override void Setup()
    {
        SaveManager.onAvailableSavesChanged += ShowSaves;
        ShowSaves();
    }

    protected override void Dispose() => SaveManager.onAvailableSavesChanged -= ShowSaves;

    static TextButton CreateButton(string text, string icon, Action onSubmit) => new(Text.Key(text))
    {
        Icon = icon, IsCompact = true, OnSubmit = onSubmit,
        Navigatable =
        {
            InteractionInfo = new() { CancelVerb = Text.None },
            moveBehavior = new GetNextDirection { wrapAround = false },     // which would end on a delete button
        },
    };

    /// <summary>Creates the button for players whose run does not open, and who cannot reach the escape menu.</summary>
    static TextButton CreateReportButton()
    {
        var button = BugReportScreen.CreateButton(isCompact: true);
        button.Anchor = Anchors.Left;
        button.Size = new(ButtonWidth, ButtonHeight);
        button.Navigatable.InteractionInfo = new() { CancelVerb = Text.None };
        button.Navigatable.moveBehavior = new GetNextDirection { wrapAround = false };
        return button;
    }

    void ShowSaves()
    {
        var handedOver = SaveInitialization.HandedOverSave;
        foreach (var display in saveSlotDisplays)
            display.Show(display.SaveID == handedOver?.id ? handedOver : SaveManager.GetSave(display.SaveID));
    }
}
