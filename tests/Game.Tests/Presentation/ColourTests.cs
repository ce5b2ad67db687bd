using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class ColourTests : GameTest
{
    static readonly Colour blue = "#0000FF";

    public ColourTests()
    {
        CMSManager.BuildCMSTree().Wait();
        ColorManager.InitAsync();
        ModelLibrary.Moods.CreateMood("noon").Apply();
    }

    static SlotReference Slot(string name) => CMSManager.Get<SlotReference>(name);
    static Vector3 InkOf(string paint) => PaintPalette.Get(ModelLibrary.Moods.PaintIndexOf(paint));

    [Fact]
    public void A_pot_of_paint_inks_the_shop_until_it_is_taken_away()
    {
        var walls = Slot("slot_Walls");
        var (own, heard) = (InkOf("walls"), 0);
        ColorManager.Subscribe(walls, () => heard++);
        ColorManager.SetColor(walls, blue);
        Assert.Equal((Vector3.UnitZ, blue), (InkOf("walls"), ColorManager.GetColor(walls)));
        ModelLibrary.Moods.CreateMood("dusk").Apply();
        Assert.Equal(Vector3.UnitZ, InkOf("walls"));
        ColorManager.RemoveColor(walls, blue with { R = 0.001f });         // somebody else's
        Assert.Equal((Vector3.UnitZ, 1), (InkOf("walls"), heard));
        ColorManager.RemoveColor(walls, blue with { R = 0.000001f });
        Assert.Equal((own, 2), (InkOf("walls"), heard));
        Assert.NotEqual("#FF00FF", ColorManager.GetColor(walls));
        Assert.Equal("#FF00FF", ColorManager.GetColor(null));
    }

    [Theory]
    [InlineData(0, 1, "#C8553D")]
    [InlineData(10, 2, "#E3A23B")]
    [InlineData(10, 0, "#E58F86")]
    public void The_ribbon_in_the_book_has_the_colour_of_the_season(int day, int season, string colour)
    {
        Date.Today.SetDate(new(day, season, 1));
        Assert.True(ColorManager.IsSame(colour, ColorManager.GetColor(Slot("slot_Ribbon"))));
    }

    [Fact]
    public void Colours_in_content_follow_what_they_are_made_of()
    {
        DynamicColor mixed = new BlendedColor { a = new ColorSlotColor { _slotReference = Slot("slot_Roof") }, b = Colour.White, factor = 0.5f };
        var heard = new List<Colour>();
        var holder = mixed.Setup(heard.Add);
        ColorManager.SetColor(Slot("slot_Roof"), Colour.Black);
        ColorManager.SetColor(Slot("slot_Roof"), Colour.Black);
        DirtyTrackedValue.RefreshAll();
        Assert.Equal(new Colour(0.5f, 0.5f, 0.5f), heard[^1]);
        Assert.Equal(2, heard.Count);
        holder.Dispose();
    }

    [Fact]
    public void A_change_is_told_by_name_by_slot_and_to_each_subscriber_once()
    {
        Assert.True(ColorManager.instance!.TryGetSlot("SLOT_ROOF", out var roof));
        var heard = new List<string>();
        Action own = () => heard.Add("own");
        ColorManager.Subscribe(roof, own);
        ColorManager.Subscribe(roof, own);
        ColorManager.onColorChangedSlot += slot => heard.Add(slot == roof ? "slot" : "another");
        ColorManager.onColorChanged += heard.Add;
        ColorManager.SetColor(roof, blue);
        Assert.Equal(["slot_Roof", "slot", "own"], heard);
        Assert.Contains("is not a key", CaptureLog(static () => ColorManager.SetColor(new SlotReference(), blue)));
        Assert.Equal(3, heard.Count);
    }

    public static TheoryData<DynamicColor, Colour> Mixtures => new()
    {
        { new BlendedColor { a = Colour.Red, b = blue, factor = 1.7f }, blue },
        { new CombinedColor(), Colour.Black },
        { new CombinedColor { colors = [Colour.White, new Colour(0.5f, 0.25f, 1, 0.5f)], combination = MathOperation.Subtract }, new(0.5f, 0.75f, 0, 0.5f) },
        { new AlphaBlendColor { a = Colour.Red, alpha = 0f }, Colour.Red with { A = 0.5f } },
        { new AdjustedColor { colorSource = Colour.Red with { A = 0.4f }, hslOffset = new() { enabled = true, hueOffset = -1 / 3f } }, blue },
        { new AdjustedColor { colorSource = Colour.Red with { A = 0.4f }, hslOffset = new() { hueOffset = 0.5f } }, Colour.Red with { A = 0.4f } },
        { new ConditionalColor { conditional = false, falseColor = blue }, blue },
        { new RandomPaletteColor { colorPaletteAsset = new() { _colors = [new() { _color = blue }] }, seedOffset = int.MinValue }, blue },
    };

    [Theory]
    [MemberData(nameof(Mixtures), DisableDiscoveryEnumeration = true)]
    public void Colours_are_mixed(DynamicColor mixture, Colour expected) => Assert.True(ColorManager.IsSame(expected, mixture.current), $"{mixture.current}");

    [Fact]
    public void Things_keep_to_the_colour_of_their_slot_while_they_listen()
    {
        var (sprite, painter) = (new SpriteRenderer { Colour = Colour.White with { A = 0.3f } }, new PainterlyObject());
        ColorManager.SetColor(Slot("slot_Roof"), Colour.Red);
        var thing = World.Add(new SceneObject
        {
            Components =
            [
                sprite, painter, new ColorListener { _slotReference = Slot("slot_Roof") },
                new SpriteColorListener { _slotReference = Slot("slot_Roof"), adjust = new() { enabled = true, hueOffset = 0.5f } },
            ],
        });
        Assert.Equal((Colour.Red, new Colour(0, 1, 1, 0.3f)), (painter.baseColor.color, sprite.Colour));
        ColorManager.SetColor(Slot("slot_Roof"), blue);
        ColorManager.SetColor(Slot("slot_Walls"), Colour.Black);
        thing.Active = false;
        ColorManager.SetColor(Slot("slot_Roof"), Colour.Black);
        Assert.Equal(blue, painter.baseColor.color);
    }
}
