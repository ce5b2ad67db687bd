using Engine;

namespace Game;

/// <summary>The first page: three runs to choose from, and the way out. Beside it, the shop.</summary>
public sealed class MainMenuUI : LocalUIManager
{
    readonly SaveSlotDisplay[] saveSlotDisplays;
    readonly SaveSlotConfirm saveSlotConfirm = new();

    public MainMenuUI() : base("MainMenu")
    {
        saveSlotDisplays = [.. Enumerable.Range(1, SaveManager.SAVE_COUNT).Select(id => new SaveSlotDisplay(id, saveSlotConfirm.Ask))];
        Add(new Image("menu-frame") { Anchor = Anchors.Fill, Fit = Fit.Cover, CatchesPointer = false });
        Add(new Column
        {
            Anchor = Anchors.Left, Offset = new(88, 0), Size = new(692, Auto), Spacing = 24, Align = Anchors.TopLeft,
            Children =
            [
                new CardTitle(Program.Name),
                new Label("Menu_Subtitle") { FontSize = 30, Colour = Tone.Cream },
                .. saveSlotDisplays,
                new TextButton("Menu_Quit") { OnSubmit = GameInitializerManaged.SaveAndQuit },
            ],
        });
        Add(saveSlotConfirm);
    }

    protected override void Setup()
    {
        SaveManager.onAvailableSavesChanged += Refresh;
        LocalizationManager.onLanguageChanged += Refresh;
        Refresh();
    }

    protected override void Dispose()
    {
        SaveManager.onAvailableSavesChanged -= Refresh;
        LocalizationManager.onLanguageChanged -= Refresh;
    }

    protected override void OnShown() => Refresh();

    void Refresh()
    {
        foreach (var display in saveSlotDisplays) display.Show(SaveManager.GetSave(display.SaveID));
    }
}
