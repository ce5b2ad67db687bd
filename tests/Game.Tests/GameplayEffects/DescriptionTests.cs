using System.Text.RegularExpressions;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Checks the put-together descriptions of all things, days and good causes for what proofreaders overlook.
/// </summary>
public sealed partial class DescriptionTests
{
    // Unknown texts and tokens, doubled or trailing blanks, signs, headings without an effect, needless blank lines.
    [GeneratedRegex(@"\$\w|[<>^]|  | $|^ |:(?=\n\n|\z)|[+%]{2}|\+\d|\n\n\n|\n\z", RegexOptions.Multiline)]
    static partial Regex Blemishes { get; }

    [Theory]
    [InlineData("en", false, "15% better")]
    [InlineData("en", true, "a good deal better")]
    [InlineData("de", false, "15\u00A0% besser")]
    [InlineData("de", true, "deutlich besser")]
    public void Every_description_is_free_of_gaps_and_leftovers(string language, bool hidesPercentages, string sample)
    {
        using var game = new GameHost(systemLanguage: language).UntilIn(SceneLoader.MAIN_MENU_SCENE);
        SettingID.HideEffectPercentages.TrySetValue(hidesPercentages);

        string[] descriptions = [.. DescriptionSheet.DescribeAll()];

        Assert.Contains(descriptions, text => text.Contains(sample));
        Assert.All(descriptions, text => Assert.DoesNotMatch(Blemishes, text));
    }
}
