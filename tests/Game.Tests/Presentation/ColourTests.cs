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
        Workshop.Moods.Mix("noon").Show();
    }

    static SlotReference Slot(string name) => CMSManager.Get<SlotReference>(name);
    static Vector3 InkOf(string paint) => Paints.Get(Workshop.Moods.NumberOf(paint));

    [Fact]
    public void A_pot_of_paint_inks_the_shop_until_it_is_taken_away()
    {
        var walls = Slot("slot_Walls");
        var (own, heard) = (InkOf("walls"), 0);
        ColorManager.Subscribe(walls, () => heard++);
        ColorManager.SetColor(walls, blue);
        Assert.Equal((Vector3.UnitZ, blue), (InkOf("walls"), ColorManager.GetColor(walls)));
        Workshop.Moods.Mix("dusk").Show();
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
        Settling.SettleAll();
        Assert.Equal(new Colour(0.5f, 0.5f, 0.5f), heard[^1]);
        Assert.Equal(2, heard.Count);
        holder.Dispose();
    }

    [Fact]
    public void A_thing_can_be_tinted_alone_and_what_is_added_to_it_wins()
    {
        MeshRenderer body = new(), lamp = new();
        var painter = new PainterlyObject();
        var thing = World.Add(new SceneObject { Components = [painter, body], Children = [new() { Components = [lamp, new PainterlyObject()] }] });
        painter.baseColor.value = blue;
        Frame.Step(0.02f);
        Assert.False(body.Values!.Has("_BaseColor"));          // not active yet
        painter.baseColor.active = true;
        Frame.Step(0.02f);
        Assert.Equal(blue, body.Values.GetColour("_BaseColor"));
        Assert.False(lamp.Values!.Has("_BaseColor"));          // it has its own
        thing.Add(new DynamicBaseColor { dynamicColor = new ColorSlotColor { _slotReference = Slot("slot_Awning") } });
        ColorManager.SetColor(Slot("slot_Awning"), Colour.Red);
        Frame.Step(0.02f);
        Frame.Step(0.02f);
        Assert.Equal(Colour.Red, body.Values.GetColour("_BaseColor"));
    }
}
