/*
 * Plays each dialogue whose node name begins with Evening_ and compares its speakers with the
 * spots in the model of the matching scene object. The Listener takes the place of the runner's
 * views, notes who speaks and finishes each line at once, so that a dialogue ends without input.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the people who talk to each other before the closed shop are there to do so.</summary>
public sealed class EveningTests : VisitorDayTest
{
    [Fact]
    public void Whoever_speaks_in_the_evening_has_come()
    {
        Arrive("Park");
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear");
        var listener = new Listener();
        var runner = DialogManager.Instance!.dialogueRunner;
        runner.Views = [listener];

        const string Prefix = "Evening_";
        var scripts = DialogueScripts.Project;
        string[] nodes = [.. scripts.NodeNames.Where(static node => node.StartsWith(Prefix, StringComparison.Ordinal))];
        Assert.NotEmpty(nodes);
        foreach (string node in nodes)
        {
            // One listener serves all nodes, so names from the previous dialogue would otherwise
            // count here.
            listener.Speakers.Clear();
            runner.StartDialogue(node);
            Host.Until(() => !runner.IsDialogueRunning);

            var people = CMSManager.Get<SceneObjectContentAtom>($"sceneObject_{node[Prefix.Length..]}");
            var spots = ModelLibrary.Recipes.GetPlacements(people.model.Name, "spot", mood)
                .Select(static spot => spot.Name);
            var speakers = listener.Speakers.Select(static name => $"evening-{name.ToLowerInvariant()}");
            // Both sides are sorted, so order does not matter. A speaker Isolde needs exactly one
            // spot evening-isolde, however many lines she has.
            Assert.Equal(speakers.Order(), spots.Order());
        }
    }

    sealed class Listener : DialogueView
    {
        public HashSet<string> Speakers { get; } = [];

        public override void RunLine(LocalizedLine line, Action finished)
        {
            Speakers.Add(line.CharacterName);
            finished();
        }
    }
}
