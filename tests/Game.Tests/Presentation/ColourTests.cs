/*
 * Checks that colour slots pass their colours on to painted models, subscribers, dynamic colours
 * and listener components, and that an override can be set and taken back. The constructor builds
 * the content, starts ColorManager and applies the mood "noon", since tests find slots by name and
 * compare colours of the palette. Several tests then change a slot through the shared ColorManager
 * and look at what has followed. Dynamic colours are checked both as plain values, from the table
 * Mixtures, and as sources that notify.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests colour slots and dynamic colours.</summary>
public class ColourTests : GameTest
{
    static readonly Colour blue = "#0000FF";

    public ColourTests()
    {
        // Waits until the tree is complete, because Slot finds its assets there by name.
        CMSManager.BuildCMSTree().Wait();
        ColorManager.InitAsync();
        ModelLibrary.Moods.CreateMood("noon").Apply();
    }

    static SlotReference Slot(string name) => CMSManager.Get<SlotReference>(name);
    /// <summary>
    /// Goes from the paint's name to its index and from there to the palette, which holds red,
    /// green and blue as a vector.
    /// </summary>
    static Vector3 PaletteColourOf(string paint) => PaintPalette.Get(ModelLibrary.Moods.PaintIndexOf(paint));

    [Fact]
    public void A_slot_override_recolours_its_paints_until_it_is_removed()
    {
        var walls = Slot("slot_Paint1");
        var original = PaletteColourOf("walls");
        int calls = 0;
        ColorManager.Subscribe(walls, () => calls++);
        ColorManager.SetColor(walls, blue);
        // Pure blue is (0, 0, 1) in the palette, which is UnitZ.
        Assert.Equal((Vector3.UnitZ, blue), (PaletteColourOf("walls"), ColorManager.GetColor(walls)));
        // A new mood must neither replace the override nor notify: the number of calls is still 1
        // below.
        ModelLibrary.Moods.CreateMood("dusk").Apply();
        Assert.Equal(Vector3.UnitZ, PaletteColourOf("walls"));
        // Removing takes the colour that was set, so that one owner cannot remove the override of
        // another. A difference of 0.001 in red is already another colour, while 0.000001 below
        // still counts as the same.
        ColorManager.RemoveColor(walls, blue with { R = 0.001f });         // not the colour that was set
        Assert.Equal((Vector3.UnitZ, 1), (PaletteColourOf("walls"), calls));
        ColorManager.RemoveColor(walls, blue with { R = 0.000001f });
        // The mood is "dusk" by now, yet the walls return to the colour read at noon. The removal
        // is the second notification.
        Assert.Equal((original, 2), (PaletteColourOf("walls"), calls));
        // Magenta is the answer for a missing slot, as the next line shows, so any other colour
        // means that this slot was found.
        Assert.NotEqual("#FF00FF", ColorManager.GetColor(walls));
        Assert.Equal("#FF00FF", ColorManager.GetColor(null));
    }

    [Theory]
    [InlineData(0, 1, "#C8553D")]
    [InlineData(10, 2, "#E3A23B")]
    [InlineData(10, 0, "#E58F86")]
    public void The_ribbon_in_the_book_has_the_colour_of_the_season(int day, int season, string colour)
    {
        // The season changes after the colours were set up, so the slot has to follow the calendar
        // and not keep its first colour.
        Date.Today.SetDate(new(day, season, 1));
        Assert.True(ColorManager.IsSame(colour, ColorManager.GetColor(Slot("slot_Ribbon"))));
    }

    [Fact]
    public void A_dynamic_colour_notifies_once_when_a_source_colour_changes()
    {
        var roofColour = new ColorSlotColor { _slotReference = Slot("slot_Paint2") };
        DynamicColor mixed = new BlendedColor { a = roofColour, b = Colour.White, factor = 0.5f };
        var received = new List<Colour>();
        var holder = mixed.Setup(received.Add);
        ColorManager.SetColor(Slot("slot_Paint2"), Colour.Black);
        ColorManager.SetColor(Slot("slot_Paint2"), Colour.Black);
        // Passes pending changes on before the results are checked.
        DirtyTrackedValue.RefreshAll();
        Assert.Equal(new Colour(0.5f, 0.5f, 0.5f), received[^1]);
        // One value comes from Setup and one from the change to black. Setting black a second time
        // changes nothing and adds none.
        Assert.Equal(2, received.Count);
        holder.Dispose();
    }

    [Fact]
    public void A_change_is_announced_by_name_by_slot_and_once_to_each_subscriber()
    {
        // Slots are found regardless of upper and lower case: this name yields "slot_Paint2".
        Assert.True(ColorManager.instance!.TryGetSlot("SLOT_PAINT2", out var roof));
        var received = new List<string>();
        Action subscriber = () => received.Add("own");
        ColorManager.Subscribe(roof, subscriber);
        ColorManager.Subscribe(roof, () => received.Add("later"));
        // Subscribing the same action again neither adds a call nor moves it behind "later", as
        // the order expected below shows.
        ColorManager.Subscribe(roof, subscriber);
        ColorManager.onColorChangedSlot += slot => received.Add(slot == roof ? "slot" : "another");
        ColorManager.onColorChanged += received.Add;
        ColorManager.SetColor(roof, blue);
        Assert.Equal(["slot_Paint2", "slot", "own", "later"], received);
        // A slot without a key is logged and announced to nobody, so the list keeps its four
        // entries.
        Assert.Contains("is not a key", CaptureLog(static () => ColorManager.SetColor(new SlotReference(), blue)));
        Assert.Equal(4, received.Count);
    }

    [Fact]
    public void The_loaded_manager_tells_an_unknown_slot_from_a_magenta_one()
    {
        var manager = ColorManager.instance!;
        manager.SetColorLocal(Slot("slot_Paint2"), Colour.Magenta);
        // The slot really is magenta here. Had it not been found, the fallback blue would have
        // come back.
        Assert.Equal(Colour.Magenta, manager.GetColorLocal(Slot("slot_Paint2"), blue));
        Assert.True(manager.TryGetColorLocal(Slot("slot_Paint2"), out _));

        Assert.Null(manager.GetColorLocal(null));
        Assert.Equal(blue, manager.GetColorLocal(new SlotReference(), blue));
        // An unknown slot gives magenta too, so the colour alone does not tell the two cases
        // apart. The returned bool does.
        Assert.False(manager.TryGetColorLocal(new SlotReference(), out var colour));
        Assert.Equal(Colour.Magenta, colour);
    }

    /// <summary>
    /// Pairs of a dynamic colour and the value it must compute. Entries without properties pin down
    /// the defaults. A factor of 1.7 is limited to 1 and gives b alone, and an alpha of 0 blended
    /// with red's alpha of 1 gives 0.5.
    /// </summary>
    public static TheoryData<DynamicColor, Colour> Mixtures => new()
    {
        { new BlendedColor { a = Colour.Red, b = blue, factor = 1.7f }, blue },
        { new BlendedColor(), new(0.5f, 0.5f, 0) },
        { new AdjustedColor(), Colour.Red },
        { new ConditionalColor(), new(0, 1, 0) },
        { new CombinedColor(), Colour.Black },
        {
            new CombinedColor
            {
                // Subtracted channel by channel: 1 - 0.5 = 0.5, 1 - 0.25 = 0.75 and 1 - 1 = 0.
                colors = [Colour.White, new Colour(0.5f, 0.25f, 1, 0.5f)], combination = MathOperation.Subtract,
            },
            new(0.5f, 0.75f, 0, 0.5f)
        },
        { new AlphaBlendColor { a = Colour.Red, alpha = 0f }, Colour.Red with { A = 0.5f } },
        {
            new AdjustedColor
            {
                // Hue is a fraction of a full turn. Red is at 0, and a third of a turn back wraps
                // round to 2/3, which is blue. In the entry after this one the offset is not
                // enabled, so the source passes unchanged.
                colorSource = Colour.Red with { A = 0.4f }, hslOffset = new() { enabled = true, hueOffset = -1 / 3f },
            },
            blue
        },
        {
            new AdjustedColor { colorSource = Colour.Red with { A = 0.4f }, hslOffset = new() { hueOffset = 0.5f } },
            Colour.Red with { A = 0.4f }
        },
        { new ConditionalColor { conditional = false, falseColor = blue }, blue },
        {
            new RandomPaletteColor
            {
                // With a single colour in the palette each seed must pick it. The smallest int has
                // no positive counterpart, so it would expose an index that turns negative or
                // overflows.
                colorPaletteAsset = new() { _colors = [new() { _color = blue }] }, seedOffset = int.MinValue,
            },
            blue
        },
    };

    [Theory]
    [MemberData(nameof(Mixtures), DisableDiscoveryEnumeration = true)]
    public void Each_kind_of_dynamic_colour_computes_its_value(DynamicColor mixture, Colour expected) =>
        Assert.True(ColorManager.IsSame(expected, mixture.current), $"{mixture.current}");

    [Fact]
    public void Listeners_follow_their_own_slot_only_while_enabled()
    {
        // The low alpha shows later that a listener replaces the colour of a sprite but keeps its
        // transparency.
        var sprite = new SpriteRenderer { Colour = Colour.White with { A = 0.3f } };
        var painter = new PainterlyObject();
        ColorManager.SetColor(Slot("slot_Paint2"), Colour.Red);
        var owner = World.Add(new SceneObject { Components = [sprite, painter] });
        const string AnySlot = """ { "kind": "SlotReference", "name": "slot_Any" }, """;
        // Both are attached while disabled, so that they can be given another slot before they
        // first listen.
        BaseColorListener[] listeners =
        [
            WrittenComponents.Attach<ColorListener>(
                owner, """ "Enabled": false, "_slotReference": "slot_Any" """, AnySlot),
            WrittenComponents.Attach<SpriteColorListener>(owner, """
                "Enabled": false, "_slotReference": "slot_Any", "adjust": { "enabled": true, "hueOffset": 0.5 }
                """, AnySlot),
        ];
        foreach (var listener in listeners)
        {
            listener._slotReference = Slot("slot_Paint2");
            listener.Enabled = true;
        }
        // Half a turn of hue takes red to cyan, (0, 1, 1), and the sprite keeps its alpha of 0.3.
        Assert.Equal((Colour.Red, new Colour(0, 1, 1, 0.3f)), (painter.baseColor.color, sprite.Colour));
        ColorManager.SetColor(Slot("slot_Paint2"), blue);
        // Another slot turns black, which must not reach the listeners.
        ColorManager.SetColor(Slot("slot_Paint1"), Colour.Black);
        owner.Active = false;
        ColorManager.SetColor(Slot("slot_Paint2"), Colour.Black);
        // Still blue: the last change to black came when the owner was inactive.
        Assert.Equal(blue, painter.baseColor.color);
    }

    [Fact]
    public void A_listener_can_colour_the_components_of_other_objects()
    {
        // Neither of these belongs to the object created below. The listeners reach them through
        // their properties, although the object has a PainterlyObject of its own.
        var sprite = new SpriteRenderer();
        var painter = new PainterlyObject();
        var roof = Slot("slot_Paint2");
        World.Add(new SceneObject
        {
            Components =
            [
                new PainterlyObject(), new ColorListener { _slotReference = roof, painterlyObject = painter },
                new SpriteColorListener { _slotReference = roof, spriteRenderer = sprite },
            ],
        });
        ColorManager.SetColor(roof, blue);
        Assert.Equal((blue, blue), (painter.baseColor.color, sprite.Colour));
    }

    [Fact]
    public void A_genre_colour_warns_if_it_cannot_follow_the_settings()
    {
        // The precondition of the test: without a settings manager, Setup has to warn instead of
        // throwing and still return something that can be disposed.
        Assert.Null(SettingsManager.Instance);
        Assert.Contains("Could not subscribe", CaptureLog(static () => new GenreColor().Setup(null).Dispose()));
    }
}
