using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests curves, gradients, colour conversions and random numbers.</summary>
public class MathsTests : EngineTest
{
    static readonly Curve curve = new([1, 10], [3, 20], [5, 20, 0, 0], [6, 0, -20, 0]);

    [Theory]
    [InlineData(-7, 10)]        // clamped before the first key
    [InlineData(2, 15)]         // linear between keys without tangents
    [InlineData(4, 20)]
    [InlineData(5.5f, 12.5f)]   // the mean of 20 and 0, plus an eighth of the tangent's 20
    [InlineData(99, 0)]
    public void A_curve_interpolates_between_its_keys(float time, float value) =>
        Assert.Equal(value, curve.Evaluate(time), 1e-4f);

    [Fact]
    public void A_curve_refuses_keys_out_of_order() =>
        Assert.Throws<ArgumentException>(() => new Curve([1, 0], [0, 1]));

    [Fact]
    public void A_gradient_blends_between_its_stops_and_is_clamped_at_the_ends()
    {
        Gradient sky = new Dictionary<float, Colour> { [0.5f] = "#FFFFFF", [0.25f] = "#000000" };
        var samples = new[] { 0, 0.375f, 1 }.Select(sky.Evaluate);
        Assert.Equal([Colour.Black, new(0.5f, 0.5f, 0.5f), Colour.White], samples);
    }

    [Theory]
    [InlineData("#FF0000", 0, 1, 1)]
    [InlineData("#00FF00", 1 / 3f, 1, 1)]
    [InlineData("#FF00FF", 5 / 6f, 1, 1)]
    [InlineData("#404080", 2 / 3f, 0.5f, 128 / 255f)]
    [InlineData("#808080", 0, 0, 128 / 255f)]
    public void Colours_convert_to_HSV_and_back(string text, float hue, float saturation, float value)
    {
        Colour colour = text;
        var hsv = colour.ToHsv();
        Assert.Equal(hue, hsv.Hue, 1e-4f);
        Assert.Equal(saturation, hsv.Saturation, 1e-2f);
        Assert.Equal(value, hsv.Value, 1e-4f);
        Assert.True((Colour.FromHsv(hsv.Hue, hsv.Saturation, hsv.Value).AsVector - colour.AsVector).Length() < 1e-5f);
    }

    [Fact]
    public void Colours_convert_to_linear_space_without_changing_alpha()
    {
        var linear = new Colour(0.5f, 0, 1, 0.5f).ToLinear();
        Assert.Equal(0.214f, linear.R, 1e-3f);
        Assert.Equal(0.5f, linear.A);
    }

    [Theory]
    [InlineData(1_000_000, 1_000_000.5f, true)]
    [InlineData(1, 1.00001f, false)]
    [InlineData(0, 1e-44f, true)]
    [InlineData(0, 1e-20f, false)]
    public void Approximate_equality_uses_a_relative_tolerance(float a, float b, bool equal) =>
        Assert.Equal(equal, a.IsNearly(b));

    [Fact]
    public void Random_numbers_stay_within_their_limits()
    {
        Rng.Source = new Random(7);
        var dice = Enumerable.Range(0, 300).Select(_ => Rng.Int(1, 7)).ToHashSet();
        Assert.Equal([1, 2, 3, 4, 5, 6], dice.Order());
        Assert.All(Enumerable.Range(0, 300), _ => Assert.InRange(Rng.Float(2, 3), 2, 3));
        Assert.Equal(5, Rng.Int(5, 5));
    }

    [Theory]
    [InlineData(0, 0, 5, 2, 3, 0)]
    [InlineData(-1, 0, 0, 0, 3, 4)]
    [InlineData(0, 0, 0, 2, 3, 4)]
    public void A_vector_is_flattened_along_an_axis(float axisX, float axisY, float axisZ, float x, float y, float z)
    {
        var vector = new Vector3(2, 3, 4);
        Assert.Equal(new(x, y, z), vector.Flatten(new(axisX, axisY, axisZ)));
        Assert.Equal(vector.Flatten(Vector3.UnitY), vector.FlattenY());
    }

    [Fact]
    public void A_vector_between_0_and_1_may_lie_on_the_edge()
    {
        Assert.True(new Vector2(1, 0).IsBetween01());
        Assert.False(new Vector2(1.0001f, 0.5f).IsBetween01());
    }

    [Fact]
    public void A_vector_has_only_the_channels_of_its_dimensions()
    {
        var channels = Enum.GetValues<VectorChannel>();
        Assert.Equal([2, 3, 4], channels.Select(static channel => new Vector3(2, 3, 4).Get(channel)));
        Assert.Equal([2, 3, 0], channels.Select(static channel => new Vector2(2, 3).Get(channel)));
    }

    [Fact]
    public void A_bounding_box_contains_its_surface()
    {
        var box = Bounds.Empty.Including(new Vector3(1, 2, 3)).Including(new Vector3(4, 0, 3));
        Assert.True(box.Contains(new(4, 2, 3)));
        Assert.False(box.Contains(new(2, 1, 3.1f)));
    }
}
