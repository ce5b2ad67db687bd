using Xunit;

namespace Engine.Tests;

public class ValueTests : EngineTest
{
    static readonly Curve week = new([1, 10], [3, 20], [5, 20, 0, 0], [6, 0, -20, 0]);

    [Theory]
    [InlineData(-7, 10)]        // held before the first key
    [InlineData(2, 15)]         // straight between keys without slopes
    [InlineData(4, 20)]
    [InlineData(5.5f, 12.5f)]   // half of (20 + 0) and an eighth of the slope's 20
    [InlineData(99, 0)]
    public void A_curve_goes_through_its_keys(float time, float value) => Assert.Equal(value, week.Evaluate(time), 1e-4f);

    [Fact]
    public void A_curve_refuses_keys_out_of_order() => Assert.Throws<ArgumentException>(() => new Curve([1, 0], [0, 1]));

    [Fact]
    public void A_gradient_blends_between_neighbours_and_ends_flat()
    {
        Gradient sky = new Dictionary<float, Colour> { [0.5f] = "#FFFFFF", [0.25f] = "#000000" };
        Assert.Equal([Colour.Black, new(0.5f, 0.5f, 0.5f), Colour.White], new[] { 0, 0.375f, 1 }.Select(sky.Evaluate));
    }

    [Theory]
    [InlineData("#FF0000", 0, 1, 1)]
    [InlineData("#00FF00", 1 / 3f, 1, 1)]
    [InlineData("#FF00FF", 5 / 6f, 1, 1)]
    [InlineData("#404080", 2 / 3f, 0.5f, 128 / 255f)]
    [InlineData("#808080", 0, 0, 128 / 255f)]
    public void Colours_have_a_hue_and_keep_it(string text, float hue, float saturation, float value)
    {
        Colour colour = text;
        var hsv = colour.ToHsv();
        Assert.Equal(hue, hsv.Hue, 1e-4f);
        Assert.Equal(saturation, hsv.Saturation, 1e-2f);
        Assert.Equal(value, hsv.Value, 1e-4f);
        Assert.True((Colour.FromHsv(hsv.Hue, hsv.Saturation, hsv.Value).AsVector - colour.AsVector).Length() < 1e-5f);
    }

    [Fact]
    public void Half_bright_is_a_fifth_of_the_light()
    {
        var light = new Colour(0.5f, 0, 1, 0.5f).ToLinear();
        Assert.Equal(0.214f, light.R, 1e-3f);
        Assert.Equal(0.5f, Colour.FromLinear(light).R, 1e-5f);
        Assert.Equal(0.5f, light.A);
    }

    [Theory]
    [InlineData(1_000_000, 1_000_000.5f, true)]
    [InlineData(1, 1.00001f, false)]
    [InlineData(0, 1e-44f, true)]
    [InlineData(0, 1e-20f, false)]
    public void Numbers_are_nearly_equal_for_their_size(float a, float b, bool equal) => Assert.Equal(equal, a.IsNearly(b));

    [Fact]
    public void Chance_keeps_its_bounds()
    {
        Rng.Source = new Random(7);
        var dice = Enumerable.Range(0, 300).Select(_ => Rng.Int(1, 7)).ToHashSet();
        Assert.Equal([1, 2, 3, 4, 5, 6], dice.Order());
        Assert.All(Enumerable.Range(0, 300), _ => Assert.InRange(Rng.Float(2, 3), 2, 3));
        Assert.Equal(5, Rng.Int(5, 5));
    }
}
