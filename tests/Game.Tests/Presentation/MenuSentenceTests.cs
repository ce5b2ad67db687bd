using Engine;
using Framework;
using SkiaSharp;
using Xunit;
using static System.FormattableString;

namespace Game.Tests;

/// <summary>
/// Tests the sentence that each place has printed on its page, below the wagon, behind the main menu.
/// </summary>
public class MenuSentenceTests : GameTest
{
    const float TexelsPerMetre = 20;
    const float RibbonRight = 0.63f;                        // metres from the gutter to the far edge of the ribbon
    const float FrameLeft = 0.46f, FrameRight = 0.975f;     // what the menu leaves free of the screen's width

    public MenuSentenceTests() => CMSManager.BuildCMSTree().Wait();

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_sentence_fits_between_the_ribbon_and_the_edge_of_the_menu(string language)
    {
        SetLanguage(language);
        Assert.All(GameScenes.Places, AssertSentenceFits);
    }

    static void AssertSentenceFits(string place)
    {
        var shot = ModelLibrary.Recipes.GetShots(place).First(static shot => shot.Name == "menu");
        var view = World.Add(Diorama.CreateCamera(shot)).Get<Camera>()!.Viewpoint;
        var title = ModelLibrary.Recipes.GetLines(place, "title").Single(static line => line.Has("middle"));

        var (left, right) = FindInk(title, view);
        Assert.True(right < 0 || left > RibbonRight, $"it reaches from {left} to {right} m");

        var screen = GroundProjection.FromView(view);
        foreach (float end in new[] { left, right })
        {
            float x = screen.ToTexel(new(end, -title[1] / 100)).X / view.PixelSize.X;
            Assert.InRange(x, FrameLeft, FrameRight);
        }
    }

    /// <summary>Paints a title on an empty page, and returns where it begins and ends, in metres.</summary>
    static (float Left, float Right) FindInk(Clause title, in Viewpoint reader)
    {
        string numbers = string.Join(' ', title.Numbers.Select(static number => Invariant($"{number}")));
        string lines = $"page 20 10 paper\ntitle ink \"{title.Text}\" {numbers} middle";
        var recipes = ModelLibrary.LoadRecipes([("test", $"model empty\n{lines}")]);
        var painting = recipes.PaintGround("empty", ModelLibrary.Moods.CreateMood("noon"), reader);
        using var page = painting.Rasterize(GroundProjection.FromAbove(painting.Bounds, TexelsPerMetre));

        var paper = page.GetPixel(0, 0);
        var columns = Enumerable.Range(0, page.Width).Where(x => HasInk(page, x, paper)).ToList();
        return (ToMetres(columns[0]), ToMetres(columns[^1] + 1));

        float ToMetres(int column) => column / TexelsPerMetre + painting.Bounds.Min.X;
    }

    static bool HasInk(SKBitmap page, int column, SKColor paper) =>
        Enumerable.Range(0, page.Height).Any(row => page.GetPixel(column, row) != paper);
}
