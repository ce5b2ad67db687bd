using Engine;
using Xunit;

namespace Game.Tests;

public class ContentTests : GameTest
{
    [Fact]
    public void The_font_lies_beside_the_program() =>
        Assert.True(File.Exists(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans-Medium.ttf")));

    static string Page(string name) => File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "assets", name));

    [Theory]
    [InlineData("README.md")]
    [InlineData("CONDITIONS.md")]
    public void The_examples_that_designers_read_can_be_loaded(string name)
    {
        var loader = new ContentLoader(typeof(CMSManager).Assembly);
        loader.Load([(name, Page(name).Split("```")[1]["json".Length..])]);
        Assert.NotEmpty(loader.Assets);
    }

    [Theory]
    [InlineData(typeof(Condition), "## Conditions")]
    [InlineData(typeof(DynamicFloat), "## Values")]
    [InlineData(typeof(DynamicColor), "## Colours")]
    public void Designers_find_every_kind_with_all_its_members(Type family, string chapter)
    {
        string[] rows = [.. Page("CONDITIONS.md").Split(chapter)[1].Split("\n## ")[0].Split('\n').Where(static line => line.StartsWith("| `", StringComparison.Ordinal))];
        var kinds = new Kinds(family.Assembly).InFamily(family);
        Assert.All(kinds, kind =>
        {
            string row = rows.FirstOrDefault(row => row.Split('|')[1].Contains($"`{kind.Key}`")) ?? throw new KeyNotFoundException($"{kind.Key} is missing on the page");
            foreach (var member in kind.Value.GetFields().Where(field => field.DeclaringType == kind.Value && !field.IsStatic)) Assert.Contains(member.Name, row);
        });
        Assert.Equal(kinds.Count, rows.Sum(static row => row.Split('|')[1].Count(static letter => letter == '`') / 2));
    }

    [Fact]
    public async Task All_content_of_the_game_can_be_loaded_and_set_up()
    {
        await CMSManager.BuildCMSTree();
        CMSManager.SetupCMSAtoms();
        Assert.True(CMSManager.AreAtomsSetup);
    }

    [Fact]
    public void All_dialogues_can_be_played_and_translated()
    {
        var project = DialogueCompiler.Compile(ContentFiles.Read("dialogues", "*.txt"), new(typeof(CMSManager).Assembly));
        Assert.All(project.NodeNames.SelectMany(project.LineIds), id => Assert.True(LineIds.IsValid(id), id));     // "--add-line-ids" gives them
    }
}
