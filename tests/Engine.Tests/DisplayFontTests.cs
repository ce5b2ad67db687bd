using System.Xml.Linq;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests the kerning and character coverage of the display font.</summary>
public class DisplayFontTests
{
    static readonly DisplayFont font = new(XElement.Parse("""
        <svg xmlns="http://www.w3.org/2000/svg">
        <path id="A" data-w="50" data-gap="-6:VW 12:T" d="M0 0H50V100H0Z"/>
        <path id="V" data-w="40" d="M0 0H40V100H0Z"/>
        <path id="Ä" data-w="50" data-like="A" d="M0 -30H50V100H0Z"/>
        <path id="’" data-w="10" d="M0 0H10V20H0Z"/>
        </svg>
        """));

    [Theory]
    [InlineData("AV", 84)]
    [InlineData("ÄV", 84)]          // an accent does not change the spacing
    [InlineData("VA", 96)]
    [InlineData("VÄ", 96)]
    [InlineData("V A ", 134)]       // a trailing space adds no width
    [InlineData("V'", 56)]
    public void Letters_are_kerned_by_pair(string text, float width)
    {
        var letters = font.CreateOutlines(text, jitter: 0, out float measured);
        Assert.Equal(width, measured);
        Assert.Equal(width, letters[^1].Bounds.Right);
        Assert.Equal(0, letters[0].Bounds.Bottom);
    }

    [Theory]
    [InlineData("V\u00A0A", 134)]                        // as with a plain space
    [InlineData("V\u00ADA", 96)]                         // a soft hyphen takes no room
    [InlineData("AЖ", 116)]                              // a box, as wide as a letter
    public void A_character_without_an_outline_never_stops_a_sign(string text, float width)
    {
        font.CreateOutlines(text, jitter: 0, out float measured);
        Assert.Equal(width, measured);
    }

    [Fact]
    public void A_text_with_a_missing_glyph_is_detected_before_layout() =>
        Assert.Equal((true, false), (font.HasAllGlyphs("A'V A"), font.HasAllGlyphs("AЖ")));
}
