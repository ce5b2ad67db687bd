using SkiaSharp;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests drawing sprites in the world.</summary>
public class SpriteTests : DrawingTest
{
    [Fact]
    public void A_sprite_stands_upright_and_its_transparent_texels_show_the_background()
    {
        using var bitmap = new SKBitmap(2, 2, SKColorType.Rgba8888, SKAlphaType.Premul);
        bitmap.SetPixel(0, 0, SKColors.Red);            // top left
        Spawn(WallRenderer(), new(0, 0, 2), scale: 4);
        Spawn(new SpriteRenderer { Texture = new(bitmap), AmbientStrength = 0 });

        var upper = ColourAt(-0.3f, 0.8f);
        var lower = ColourAt(-0.3f, 0.2f);

        Assert.True(upper is { R: > 0.5f, G: < 0.3f }, $"{upper}");
        Assert.True(lower is { R: > 0.5f, G: > 0.5f }, $"{lower}");
    }
}
