using Engine;
using Xunit;

namespace Game.Tests;

public class ContentTests : GameTest
{
    [Fact]
    public void The_font_lies_beside_the_program() =>
        Assert.True(File.Exists(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans-Medium.ttf")));

    [Fact]
    public void The_example_that_designers_read_can_be_loaded()
    {
        string page = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "assets", "README.md"));
        var loader = new ContentLoader(typeof(CMSManager).Assembly);
        loader.Load([("README.md", page.Split("```")[1]["json".Length..])]);
        Assert.Equal(5, ((BoostableProperty)loader.Assets["property_TravelCost"]).GetValueInt());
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
