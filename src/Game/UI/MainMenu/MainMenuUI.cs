/*
 * Builds the main menu page once, in the constructor, and afterwards only refills it. Setup
 * subscribes to changes of the saves and of the language, and either one runs Refresh, which hands
 * each slot its save and rewrites the delete question. The slots open that question through the
 * Ask callback they are given.
 */
using Engine;

namespace Game;

/// <summary>The first page: three runs to choose from, and the way out. Beside it, the shop.</summary>
public sealed class MainMenuUI : LocalUIManager
{
    const float SlotsFrom = 227, SlotDistance = 176;        // from the top of the page

    readonly SaveSlotDisplay[] saveSlotDisplays;
    readonly SaveSlotConfirm saveSlotConfirm = new();

    public MainMenuUI() : base("MainMenu")
    {
        // Ids count from 1 and offsets go down as negative numbers: slot 1 lies at -227, slot 2 at
        // -403, slot 3 at -579.
        saveSlotDisplays = [.. Enumerable.Range(1, SaveManager.SAVE_COUNT).Select(id => new SaveSlotDisplay(id, saveSlotConfirm.Ask) { Anchor = Anchors.TopLeft, Offset = new(0, -SlotsFrom - SlotDistance * (id - 1)) })];
        Add(new Image("menu-frame") { Anchor = Anchors.Fill, Fit = Fit.Cover, CatchesPointer = false });
        Add(new UIObject
        {
            Anchor = Anchors.Left, Offset = new(88, 20), Size = new(692, 940),
            Children =
            [
                new CardTitle(Program.Name, 108) { Anchor = Anchors.TopLeft },
                new BodyText("Menu_Subtitle") { Anchor = Anchors.TopLeft, Offset = new(0, -150), FontSize = 32, Colour = Tone.Cream },
                .. saveSlotDisplays,
                new TextButton("Menu_Quit") { Anchor = Anchors.TopLeft, Offset = new(0, -762), OnSubmit = GameInitializerManaged.SaveAndQuit },
                new Legend { Anchor = Anchors.BottomLeft },
            ],
        });
        Add(saveSlotConfirm);
    }

    protected override void Setup()
    {
        SaveManager.onAvailableSavesChanged += Refresh;
        LocalizationManager.onLanguageChanged += Refresh;
        // The events only report later changes, so the first filling is done here.
        Refresh();
    }

    protected override void Dispose()
    {
        SaveManager.onAvailableSavesChanged -= Refresh;
        LocalizationManager.onLanguageChanged -= Refresh;
    }

    void Refresh()
    {
        // A slot without a save gets null and turns into the empty page.
        foreach (var display in saveSlotDisplays) display.Show(SaveManager.GetSave(display.SaveID));
        saveSlotConfirm.Refresh();
    }
}
