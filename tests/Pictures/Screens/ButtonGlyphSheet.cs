/*
 * Lays out the glyphs in labelled rows on one page: a row for each set of gamepad marks, then one
 * each for touch, mouse and keyboard. The constructor fills the page through AddRow, which uses
 * the count in rows to place each row below the last. Render adds the sheet to the world and takes
 * its picture once its images are loaded.
 */
using Engine;
using Framework;
using static Engine.Text;

namespace Game.Tests;

/// <summary>A page with all the glyphs that stand for keys, buttons and gestures in texts.</summary>
sealed class ButtonGlyphSheet : Canvas
{
    const float RowHeight = 108, FirstRow = 40;

    /// <summary>
    /// The same elements in the same order for each set of marks, so that the rows can be compared
    /// glyph by glyph.
    /// </summary>
    static readonly GamepadElement[] padElements =
    [
        GamepadElement.South, GamepadElement.East, GamepadElement.West, GamepadElement.North,
        GamepadElement.LeftShoulder, GamepadElement.RightShoulder, GamepadElement.LeftTrigger,
        GamepadElement.RightTrigger, GamepadElement.Back, GamepadElement.Start, GamepadElement.LeftStick,
        GamepadElement.RightStick, GamepadElement.LeftStickButton, GamepadElement.RightStickButton, GamepadElement.DPad,
    ];

    readonly Panel page = new() { Size = new(1840, 1004) };
    /// <summary>
    /// Counts the rows added so far, and so gives the position of the next one.
    /// </summary>
    int rows;

    ButtonGlyphSheet() : base("Glyphs")
    {
        Order = 1000;
        Add(new Modal());
        Add(new Image("desk") { Anchor = Anchors.Fill, Fit = Fit.Cover });
        Add(new ScreenSheet("Sheet") { Children = [page] });
        foreach (var marks in Enum.GetValues<GamepadMarks>())
            AddRow($"{marks}", padElements.Select(element => InputIconManager.GetRichText(marks, element)));

        foreach (var kind in (ControllerKind[])[ControllerKind.Touch, ControllerKind.Mouse, ControllerKind.Keyboard])
        {
            // Gamepad rows come from the fixed list above, but these come from the bindings that
            // the game's actions really have, so a new binding shows up by itself.
            var bindings = from action in InputPlayer.Instance!.Actions
                           from binding in action.Bindings
                           where binding.Map.Controller == kind
                           select InputIconManager.GetRichText(binding);
            // Several actions can share a key, whose glyph would otherwise appear more than once.
            AddRow($"{kind}", bindings.Distinct());
        }
    }

    public static void Render(Album album)
    {
        var sheet = World.Add(new ButtonGlyphSheet());
        // The picture has to wait for this, or glyphs could be missing from it.
        var loading = PicturePreloader.Preload(sheet);
        album.Game.Until(() => loading.IsCompleted);
        album.Take("Glyphs", after: 1);
    }

    void AddRow(string name, IEnumerable<string> glyphs)
    {
        // Offsets from the top left go down as y falls: the first three rows start at -40, -148
        // and -256. The increment comes after the use, so the first row has index 0.
        float y = -FirstRow - rows++ * RowHeight;
        page.Add(new NameText(Plain(name)) { Anchor = Anchors.TopLeft, Offset = new(40, y - 14) });
        page.Add(new Label(Plain(string.Join(" ", glyphs)))
        {
            FontSize = 34, Anchor = Anchors.TopLeft, Offset = new(290, y), Width = 1500,
        });
    }
}
