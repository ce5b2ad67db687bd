using Xunit;

namespace Engine.Tests;

public class DisplayFontTests
{
    static readonly DisplayFont alphabet = new("""
        <svg xmlns="http://www.w3.org/2000/svg">
        <path id="A" data-w="50" data-gap="-6:VW 12:T" d="M0 0H50V100H0Z"/>
        <path id="V" data-w="40" d="M0 0H40V100H0Z"/>
        <path id="Ä" data-w="50" data-like="A" d="M0 -30H50V100H0Z"/>
        <path id="’" data-w="10" d="M0 0H10V20H0Z"/>
        </svg>
        """);

    [Theory]
    [InlineData("AV", 84)]
    [InlineData("ÄV", 84)]          // an accent does not change the spacing
    [InlineData("VA", 96)]
    [InlineData("VÄ", 96)]
    [InlineData("V A ", 134)]       // a space at the end is not seen
    [InlineData("V'", 56)]
    public void Letters_are_spaced_in_pairs(string text, float width)
    {
        var letters = alphabet.CreateOutlines(text, jitter: 0, out float measured);
        Assert.Equal(width, measured);
        Assert.Equal(width, letters[^1].Bounds.Right);
        Assert.Equal(0, letters[0].Bounds.Bottom);
    }

    [Fact]
    public void A_line_that_lacks_a_letter_is_known_before_it_is_laid() => Assert.Equal((true, false), (alphabet.HasAllGlyphs("A'V A"), alphabet.HasAllGlyphs("AЖ")));
}
