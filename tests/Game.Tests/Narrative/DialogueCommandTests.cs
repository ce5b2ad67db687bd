using System.Reflection;
using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the commands and functions that dialogue scripts can call, and the writers' page about them.</summary>
public sealed partial class DialogueCommandTests
{
    static readonly Assembly game = typeof(DialogueCommands).Assembly;

    [Fact]
    public void The_writers_page_shows_every_command_and_function_with_arguments_that_it_takes()
    {
        string page = ContentFiles.Read("dialogues", "COMMANDS.md").Single().Text;
        string[] examples =
        [
            .. page.Split('\n')
                .Where(static line => line.StartsWith("| `", StringComparison.Ordinal))
                .SelectMany(static row => ExamplePattern().Matches(row.Split(" | ")[0]))
                .Select(static match => match.Groups[1].Value),
        ];

        var shown = examples.Select(static example => example.Split(' ', '(')[0]);
        Assert.Equal(GetNames(), shown.Order(StringComparer.Ordinal));

        var lines = examples.Select(static example => example.Contains('(') ? $": {{{example}}}" : example);
        DialogueCompiler.Compile([("COMMANDS.md", $"node Page\n{string.Join('\n', lines)}")], new(game));
    }

    static IEnumerable<string> GetNames() => game.GetTypes()
        .SelectMany(static type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(static method => method.IsDefined(typeof(DialogueCommandAttribute))
            || method.IsDefined(typeof(DialogueFunctionAttribute)))
        .Select(static method => method.Name)
        .Order(StringComparer.Ordinal);

    [GeneratedRegex("`(.*?)`")]
    private static partial Regex ExamplePattern();
}
