using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the large UI leaves no text too small to read, wherever it stands.</summary>
public sealed class LargeTextTests : GameTest
{
    readonly Canvas canvas = World.Add(new Canvas { ReferenceResolution = new(1600, 900) });

    [Fact]
    public async Task Small_letters_grow_in_the_large_UI_and_more_so_on_what_it_shrinks()
    {
        await CMSManager.BuildCMSTree();
        await SettingsManager.InitAsync();
        LargeText.Setup();
        Label onCanvas = Create(), onSheet = Create(), onPage = Create(), small = Create("<size=50%>small</size> text");
        canvas.Add(onCanvas);
        canvas.Add(small);
        canvas.Add(new ScreenSheet("sheet") { Children = [onSheet] });
        canvas.Add(new UIObject { Components = [new LargeUIScale(0.5f)], Children = [onPage] });
        Play(0.1f);
        Assert.Equal((20, 17, 20, 10), GetHeights());       // the sheet is wider than the canvas

        SettingID.UpscaleUI.TrySetValue(true);
        Play(0.1f);
        Assert.Equal((26, 26, 26, 26), GetHeights());

        SettingID.UpscaleUI.TrySetValue(false);
        Play(0.1f);
        Assert.Equal((20, 17, 20, 10), GetHeights());

        (int, int, int, int) GetHeights() => (Measure(onCanvas), Measure(onSheet), Measure(onPage), Measure(small));
    }

    [Fact]
    public void An_optional_text_is_left_out_rather_than_cut()
    {
        var text = canvas.Add(new Label(Text.Plain("It ticks, but only on Thursdays.")) { Size = new(200, 100) });
        Assert.False(text.IsLeftOut);

        text.Height = 40;
        Assert.False(text.IsLeftOut);
        text.IsOptional = true;
        Assert.True(text.IsLeftOut);
    }

    static Label Create(string text = "text") => new(Text.Plain(text)) { FontSize = 20 };

    /// <summary>Returns the size of a label's first letter on the canvas.</summary>
    static int Measure(Label label)
    {
        float unit = (label.LocalToCanvas(Vector2.UnitY) - label.LocalToCanvas(default)).Length();
        return (int)MathF.Round(label.ShownLayout.Glyphs[0].Size * unit);
    }
}
