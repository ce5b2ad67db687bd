/*
 * Loads the model recipes, alone or with one extra file, and checks that they build and that
 * mistakes in them are reported. Some tests read the content files as plain text instead, to
 * compare the mood table with the shaders or to try out the examples of the readme.
 * LoadWithExtraFile appends the extra text to the game's own recipes, so it can use their models
 * and its file name turns up in errors.
 */
using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the game's model recipes and mood table.</summary>
public class ModelLibraryTests : GameTest
{
    [Theory]
    [InlineData("Harbour")]
    [InlineData("MarketSquare")]
    [InlineData("Park")]
    [InlineData("map", false)]
    [InlineData("stocking", false)]
    [InlineData("advice", false)]
    public void Places_can_be_built_in_every_mood(string place, bool hasBooks = true)
    {
        foreach (string season in new[] { "spring", "summer", "autumn", "winter" })
        {
            var mood = ModelLibrary.Moods.CreateMood("noon", season, season == "winter" ? "snow" : "rain");
            var model = ModelLibrary.Recipes.Build(place, mood);
            // A model without books has no entry for them, and comparing null with 50 gives false,
            // which is what hasBooks = false expects.
            Assert.Equal(hasBooks, model.Instances.GetValueOrDefault(BookVerbs.InstanceKind)?.Count > 50);
            Assert.All(model.Mesh.Vertices, vertex => Assert.Equal(1, vertex.Normal.Length(), 0.001f));
            foreach (var inhabitant in ModelLibrary.Recipes.BuildInhabitants(place, mood))
                Assert.True(inhabitant.Model.Mesh.TriangleCount > 1000);
        }
    }

    [Theory]
    [InlineData(
        "books teal .8 when winter",
        "'teal' is not a genre: there are crime, drama, fact, fantasy, classic, kids, travel")]
    [InlineData(
        "use shop bookcase b=wood when winter",
        "'wood' is not a genre: there are crime, drama, fact, fantasy, classic, kids, travel")]
    [InlineData("word ink \"Sign_Boks\"", "there is no text called 'Sign_Boks': did you mean 'Sign_Books'?")]
    [InlineData("word ink \"Mondy\"", "there is no text called 'Mondy': did you mean 'Monday'?")]
    [InlineData("who ada pose idle whim browse", "there is no reaction called 'browse'")]
    [InlineData(
        "who ada pose idle at 1 0 0 along 0 0 0 2 0 0",
        "'at' is where the person pauses, so it must be one of the points of 'along'")]
    public void A_mistake_is_reported_at_load_time_whatever_the_season(string line, string problem)
    {
        var error = Assert.Throws<ContentError>(() => LoadWithExtraFile("new.txt", $"model new\n{line}"));
        Assert.StartsWith($"new.txt(2): {problem}", error.Message);
    }

    [Fact]
    public void Every_uniform_in_the_mood_table_is_read_by_a_shader_or_by_code()
    {
        string[] readByCode = ["_WeatherDensity", "_WeatherSpeed"];
        var shaders = ContentFiles.Read("shaders", "*").Concat(ContentFiles.Read("../engine/shaders", "*"));
        // The lookbehind accepts any underscored name between uniform and the semicolon, so
        // "uniform float _A, _B;" yields both names.
        var uniforms = shaders.SelectMany(static shader => Find(shader.Text, @"(?<=^uniform [^;]*)\b_\w+"));
        // In the table a name counts when it is the first thing on its line.
        var values = Find(ContentFiles.Read("tables", "moods.txt").First().Text, @"(?<=^\s*)_\w+");
        Assert.Empty(values.Except([.. uniforms, .. readByCode]));

        static IEnumerable<string> Find(string text, string pattern) =>
            Regex.Matches(text, pattern, RegexOptions.Multiline).Select(static match => match.Value);
    }

    [Fact]
    public void The_example_shelf_of_the_readme_builds_and_can_be_used_in_a_place()
    {
        string page = ContentFiles.Read("models", "README.md").First().Text;
        // Lines indented by four spaces are the code blocks of the readme.
        var examples = page.Split('\n').Where(static line => line.StartsWith("    ", StringComparison.Ordinal));
        string[] yard = ["model Yard", "use Park", "use shelf at 2 0 -1 turn 12"];
        var recipes = LoadWithExtraFile("README.md", string.Join('\n', [.. examples, .. yard]));
        var noon = ModelLibrary.Moods.CreateMood("noon");
        Assert.True(BooksIn("shelf wood=teal") > 5);
        // The yard is the park plus one shelf, so the surplus of books must come from the shelf.
        Assert.True(BooksIn("Yard") > BooksIn("Park") + 5);

        int BooksIn(string recipe) => recipes.Build(recipe, noon).Instances[BookVerbs.InstanceKind].Count;
    }

    static ModelRecipes LoadWithExtraFile(string file, string text) =>
        ModelLibrary.LoadRecipes([.. ContentFiles.Read("models", "*.txt"), (file, text)]);
}
