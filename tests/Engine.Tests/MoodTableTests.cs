using Xunit;

namespace Engine.Tests;

/// <summary>Tests the validation of mood tables.</summary>
public class MoodTableTests
{
    const string Table = """
        paints
          grass #B9C27A
        always
          _Wind 1 0 1
        in noon
          _Tint #FFFFFF
        in night
          _Tint #7C8FBF *.8
        in rain
          _Wind *2

        """;

    [Theory]
    [InlineData("_Tnt *.9", "there is no '_Tnt' yet to multiply: did you mean '_Tint'?")]
    [InlineData("_Tnt #808080", "'_Tnt' is set neither under 'always' nor 'in noon': did you mean '_Tint'?")]
    [InlineData("_Tint .5 .5", "'_Tint' has 2 numbers here and 3 in moods.txt(6)")]
    [InlineData("_Tint *0,9", "'*0,9' is neither a number nor a colour like #C8553D")]
    [InlineData("_Tint #808080 *1 *1 *2", "a value can have only one factor")]
    [InlineData("_Wind 3 0 3", "'_Wind' is set twice in this section")]
    [InlineData("winter", "'winter' has no value, and sections begin with 'paints', 'always' or 'in' and a word")]
    [InlineData("in rain nihgt", "there is no section 'in nihgt' of its own: did you mean 'night'?")]
    public void A_mistake_names_its_line(string line, string problem)
    {
        var error = Assert.Throws<ContentError>(() => new MoodTable("moods.txt", Table + line, "noon", "night"));
        Assert.Equal($"moods.txt(11): {problem}", error.Message);
    }

    [Theory]
    [InlineData("in noon\n_Fog 1\nin night\n_Fog *2")]
    [InlineData("in noon\n_Fog 1\nin rain\n_Fog *2\nin night\n_Fog 3")]         // set too late for a rainy night
    public void A_factor_without_an_earlier_value_at_some_time_of_day_is_refused(string lines)
    {
        var error = Assert.Throws<ContentError>(() => new MoodTable("moods.txt", Table + lines, "noon", "night"));
        Assert.Equal("moods.txt(14): there is no '_Fog' yet to multiply 'in night'", error.Message);
    }
}
