using System.Text.RegularExpressions;
using Engine;
using Xunit;

namespace Game.Tests;

public class ModelLibraryTests
{
    [Theory]
    [InlineData("Harbour")]
    [InlineData("MarketSquare")]
    [InlineData("Park")]
    [InlineData("map")]
    [InlineData("stocking")]
    [InlineData("advice")]
    public void Places_can_be_built_in_every_mood(string place)
    {
        foreach (string season in new[] { "spring", "summer", "autumn", "winter" })
        {
            var mood = ModelLibrary.Moods.CreateMood("noon", season, season == "winter" ? "snow" : "rain");
            var model = ModelLibrary.Recipes.Build(place, mood);
            Assert.True(model.Instances[BookVerbs.InstanceKind].Count > 50);
            Assert.All(model.Mesh.Vertices, vertex => Assert.Equal(1, vertex.Normal.Length(), 0.001f));
            foreach (var who in ModelLibrary.Recipes.BuildInhabitants(place, mood)) Assert.True(who.Model.Mesh.TriangleCount > 1000);
        }
    }

    [Theory]
    [InlineData("books teal .8 when winter", "'teal' is no genre: there are crime, drama, fact, fantasy, classic, kids, travel")]
    [InlineData("use shop bookcase b=wood when winter", "'wood' is no genre: there are crime, drama, fact, fantasy, classic, kids, travel")]
    [InlineData("word ink \"Sign_Boks\"", "there is no text called 'Sign_Boks': did you mean 'Sign_Books'?")]
    [InlineData("word ink \"Mondy\"", "there is no text called 'Mondy': did you mean 'Monday'?")]
    [InlineData("who ada pose idle whim browse", "there is no reaction called 'browse'")]
    [InlineData("who ada pose idle at 1 0 0 along 0 0 0 2 0 0", "'at' is where to stay a while, so it must be one of the points of 'along'")]
    public void A_mistake_stops_the_start_and_not_the_first_day_on_which_it_shows(string line, string problem) => Assert.StartsWith($"new.txt(2): {problem}",
        Assert.Throws<ContentError>(() => ModelLibrary.LoadRecipes([.. ContentFiles.Read("models", "*.txt"), ("new.txt", $"model new\n{line}")])).Message);

    [Fact]
    public void Every_value_in_the_table_of_moods_is_read_by_somebody()
    {
        string[] readByCode = ["_WeatherDensity", "_WeatherSpeed"];
        var shaders = ContentFiles.Read("shaders", "*").Concat(ContentFiles.Read("../engine/shaders", "*"));
        var uniforms = shaders.SelectMany(static shader => Find(shader.Text, @"(?<=^uniform [^;]*)\b_\w+"));
        Assert.Empty(Find(ContentFiles.Read("tables", "moods.txt").First().Text, @"(?<=^\s*)_\w+").Except([.. uniforms, .. readByCode]));

        static IEnumerable<string> Find(string text, string pattern) => Regex.Matches(text, pattern, RegexOptions.Multiline).Select(static match => match.Value);
    }

    [Fact]
    public void The_shelf_that_is_explained_to_designers_can_be_built_and_stands_in_a_place()
    {
        string page = ContentFiles.Read("models", "README.md").First().Text;
        var examples = page.Split('\n').Where(static line => line.StartsWith("    ", StringComparison.Ordinal));
        var recipes = ModelLibrary.LoadRecipes([.. ContentFiles.Read("models", "*.txt"), ("README.md", string.Join('\n', [.. examples, "model Yard", "use Park", "use shelf at 2 0 -1 turn 12"]))]);
        var noon = ModelLibrary.Moods.CreateMood("noon");
        Assert.True(BooksIn("shelf wood=teal") > 5);
        Assert.True(BooksIn("Yard") > BooksIn("Park") + 5);

        int BooksIn(string recipe) => recipes.Build(recipe, noon).Instances[BookVerbs.InstanceKind].Count;
    }
}
