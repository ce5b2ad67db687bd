using Xunit;

namespace Engine.Tests;

/// <summary>Tests which name is suggested for a misspelled one.</summary>
public class SpellingTests
{
    [Theory]
    [InlineData("Adda", "ada Ada", "Ada")]
    [InlineData("ADDA", "Pim Ada", "Ada")]
    [InlineData("Aad", "Odd Ada", "Ada")]
    [InlineData("Whistle", "Pim_Whistles Ada_Whistle", "Ada_Whistle")]
    [InlineData("Pim", "Odile Isolde", null)]
    public void The_nearest_name_is_suggested(string written, string names, string? expected) =>
        Assert.Equal(
            expected is null ? "" : $": did you mean '{expected}'?",
            Spelling.Suggest(written, names.Split(' ')));
}
