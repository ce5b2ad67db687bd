using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Base class of furnishing tests: the real game on the furnishing screen, with a globe and a fern on the bookcases and
/// a teapot that stands nowhere.
/// </summary>
public abstract class FurnishingTest : IDisposable
{
    protected readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    protected readonly SimulatedGamepad gamepad = new();

    protected FurnishingTest()
    {
        game.GoTo(SceneLoader.MAP_SCENE);
        foreach (string name in (string[])["Globe", "Fern", "Teapot", "SeaChest", "Bench", "HarbourBlue"])
            GetItem(name).AddToOwnedSilent();
        GetItem("Globe").PlaceAt(GetSlot("Top1"));
        GetItem("Fern").PlaceAt(GetSlot("Top2"));
        game.GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.6f);
    }

    /// <summary>The name of the focused object, without its prefix.</summary>
    protected static string? Focus => WithoutPrefix(NavigatableBase.currentElement?.Object.Name ?? "");

    public void Dispose()
    {
        gamepad.Dispose();
        game.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static EquipableItem GetItem(string name) => CMSManager.Get<EquipableItem>($"item_{name}");
    protected static SlotReference GetSlot(string name) => CMSManager.Get<SlotReference>($"slot_{name}");

    protected static SlotDisplay GetDisplay(string slot) =>
        World.GetAll<SlotDisplay>().Single(display => display.slotReference == GetSlot(slot));

    /// <summary>Returns the middle of a slot on the screen, in pixels.</summary>
    protected static Vector2 PointAt(string slot) =>
        GetDisplay(slot).Object.Get<NavigatableElement>()!.GetViewportRect().Centre * Screen.Size;

    /// <summary>Spells what stands in some slots: "Globe Fern -".</summary>
    protected static string Spell(params string[] slots) => string.Join(' ', slots.Select(static slot =>
        GetSlot(slot).GetItem()?.name.Replace("item_", "", StringComparison.Ordinal) ?? "-"));

    protected static string WithoutPrefix(string name) => name[(name.IndexOf('_', StringComparison.Ordinal) + 1)..];

    /// <summary>Clicks the last answer to the question whether to delete a layout.</summary>
    protected void ConfirmDeletion() =>
        game.Click(game.WaitForRestingCentre(World.GetAll<ListRow>(activeOnly: true)[^1]));

    protected void Press(GamepadElement button) => game.Press(gamepad, button);
}
