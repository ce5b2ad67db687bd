/*
 * Builds the menu page in the constructor: a column of save slots with a quit button, and a
 * confirmation that takes the column's place while it is open. Refresh passes each slot the save
 * for its ID, or null, once in Setup and again whenever SaveManager raises
 * onAvailableSavesChanged.
 */
using Engine;

namespace Game;

/// <summary>The first page: three runs to choose from, and the way out. Beside it, the shop.</summary>
public sealed class MainMenuUI : LocalUIManager
{
    const float Wide = 692, SlotsFrom = 227;        // from the top of the page

    readonly SaveSlotDisplay[] saveSlotDisplays;
    readonly SaveSlotConfirm saveSlotConfirm;

    public MainMenuUI() : base("MainMenu")
    {
        var choices = new Column { Anchor = Anchors.TopLeft, Offset = new(0, -SlotsFrom), Spacing = 24, Align = Anchors.TopLeft };
        // Built before the slots, because each slot's constructor takes its Open method as the
        // delete callback. It shares the column's anchor and offset, so the question appears where
        // the slots were.
        saveSlotConfirm = new(inPlaceOf: choices) { Anchor = Anchors.TopLeft, Offset = choices.Offset };
        saveSlotDisplays = [.. Enumerable.Range(1, SaveManager.SAVE_COUNT).Select(id => choices.Add(new SaveSlotDisplay(id, saveSlotConfirm.Open) { Width = Wide }))];
        choices.Add(new TextButton(Text.Key("Menu_Quit")) { OnSubmit = GameInitializerManaged.SaveAndQuit, Navigatable = { InteractionInfo = new() { CancelVerb = Text.None } } });
        Add(new Image("menu-frame") { Anchor = Anchors.Fill, Fit = Fit.Cover, IsHitTarget = false });
        Add(new UIObject
        {
            Anchor = Anchors.Left, Offset = new(88, 20), Size = new(Wide, 940),
            Children =
            [
                new CardTitle(Text.Plain(Program.Name), 108) { Anchor = Anchors.TopLeft },
                new BodyText(Text.Key("Menu_Subtitle")) { Anchor = Anchors.TopLeft, Offset = new(0, -150), FontSize = 32, Colour = UIColours.Cream },
                choices,
                saveSlotConfirm,
                new Legend { Anchor = Anchors.BottomLeft, Offset = new(0, 28) },
                new VersionDisplay { Anchor = Anchors.BottomLeft, Offset = new(0, -36), Colour = UIColours.Kraft },
            ],
        });
    }

    protected override void Setup()
    {
        // The event reports only later changes, so Refresh is also called directly to fill the new
        // slots. Dispose must remove this same handler, or the static event would go on refreshing
        // a discarded page.
        SaveManager.onAvailableSavesChanged += Refresh;
        Refresh();
    }

    protected override void Dispose()
    {
        SaveManager.onAvailableSavesChanged -= Refresh;
    }

    void Refresh()
    {
        foreach (var display in saveSlotDisplays) display.Show(SaveManager.GetSave(display.SaveID));
    }
}
