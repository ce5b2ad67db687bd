using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Xunit;

namespace Game.Tests;

/// <summary>Holds that comments use the words of the glossary in docs/architecture.md.</summary>
public sealed partial class CommentTests
{
    [GeneratedRegex(@"(?<=^|\s)///?(.*)$", RegexOptions.Multiline)]
    static partial Regex Comment { get; }

    [Theory]
    [InlineData("run", "playthrough")]
    [InlineData("place", "location")]
    [InlineData("advice", "recommendation")]
    [InlineData("furnishing", "customization")]
    [InlineData("property", "gameplay stat")]
    [InlineData("condition", "game-state condition")]
    public void One_thing_has_one_word(string word, string rival)
    {
        var pattern = new Regex($@"\b{rival}s?\b");
        var files = from folder in (string[])["src/Framework", "src/Game", "tests"]
                    from file in Directory.GetFiles(GetProjectFolder() + folder, "*.cs", SearchOption.AllDirectories)
                    let comments = Comment.Matches(File.ReadAllText(file))
                    where pattern.IsMatch(string.Join(' ', comments.Select(static line => line.Groups[1].Value.Trim())))
                    select Path.GetFileName(file);
        Assert.True(!files.Any(), $"Write \"{word}\" instead of \"{rival}\" in {string.Join(", ", files)}.");
    }

    static string GetProjectFolder([CallerFilePath] string file = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, "../../"));
}
