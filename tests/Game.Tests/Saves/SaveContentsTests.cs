/*
 * `SaveContents.List` names what a save can hold, and these tests compare it with the recorded
 * list that lies beside the test program. A difference means that the version has to rise, since
 * its second number is what makes another version count as later. The last test runs
 * `RaiseVersion`, the step that does this, on a small project file of its own.
 */
using Framework;
using Xunit;

namespace Game.Tests;

public class SaveContentsTests : GameTest
{
    /// <summary>
    /// The content has to be loaded before anything is listed. A constructor cannot await, so it
    /// blocks until that is done.
    /// </summary>
    public SaveContentsTests() => CMSManager.BuildCMSTree().Wait();

    /// <summary>Holds the rule by which earlier versions of the game recognise a run that they would damage.</summary>
    [Fact]
    public void The_version_has_risen_since_saves_could_last_hold_anything_else()
    {
        string[] recorded = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, SaveContents.RecordName));
        // `Except` compares as sets, so only names that came or went count, not their order. A
        // field whose type changes appears twice, once with a plus and once with a minus, because
        // the type is part of the name.
        var added = SaveContents.List().Except(recorded).Select(static name => $"+ {name}");
        var removed = recorded.Except(SaveContents.List()).Select(static name => $"- {name}");

        string changes = string.Join('\n', added.Concat(removed));
        Assert.True(changes == "", $"""
            What a save can hold has changed:
            {changes}
            Run this, and commit what it writes: dotnet run --project src/Game -- --raise-version
            """);
    }

    [Theory]
    [InlineData("item_Ampersand")]
    [InlineData("Slots.ownedItems: Framework.LoadableList`1[Game.EquipableItem]")]
    [InlineData("PriceLock.lockedUntilDate: System.Int32")]
    [InlineData("Genre.Crime")]
    public void Things_fields_of_nested_objects_and_enumerations_are_listed(string name) =>
        Assert.Contains(name, SaveContents.List());

    /// <summary>
    /// The new number is based on the version of the running game and not on the 0.0.7 in the file:
    /// 0.4.2 would give 0.5.0. The second call finds the file raised already, returns false and
    /// leaves it, so several changes before a release cost one step.
    /// </summary>
    [Fact]
    public async Task A_change_raises_the_second_number_of_the_version_once()
    {
        string project = Path.Combine(PlayerFolder, "Game.csproj");
        File.WriteAllText(project, "<Version>0.0.7</Version>");

        Assert.True(await SaveContents.RaiseVersion(project));
        var own = Version.Parse(GameDefinition.Current.Version);
        string raised = $"<Version>{own.Major}.{own.Minor + 1}.0</Version>";
        Assert.Equal(raised, File.ReadAllText(project));

        Assert.False(await SaveContents.RaiseVersion(project));
        Assert.Equal(raised, File.ReadAllText(project));
    }
}
