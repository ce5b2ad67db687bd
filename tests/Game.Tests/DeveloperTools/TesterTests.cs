/*
 * Covers the stocking tester, which fills, empties and adds sound to the shelves, and the small
 * components that write a condition, a date, values and saved forms to the log. The base class
 * supplies the running game with its shelves and storage. Sounds are observed through
 * `CountedSilence`, and log output by noting the length of the log before the calls and reading
 * what came after.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that developers place in a scene while they work on it.</summary>
public sealed class TesterTests : StockingTest
{
    /// <summary>Plays nothing, and counts how often it was asked to.</summary>
    sealed class CountedSilence : IAudioClipProvider
    {
        public int Count;

        /// <summary>
        /// With false, clip may stay null: the attribute promises a clip just for true.
        /// </summary>
        public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip)
        {
            Count++;
            clip = null;
            return false;
        }
    }

    [Fact]
    public void The_shelves_can_be_filled_with_any_books_and_emptied_again()
    {
        StockingScreenTest.FillShelvesRandomly();
        Assert.DoesNotContain(GetLevel(), static position => !position.ShouldBeVisible);
        // Filling takes books out of storage, so less than the full stock of 30 is left of both
        // genres. Clear must bring back the exact numbers.
        Assert.True(InStorage(Genre.Crime) < 30 && InStorage(Genre.Kids) < 30);

        StockingScreenTest.Clear();
        Assert.DoesNotContain(GetLevel(), static position => position.ShouldBeVisible);
        Assert.Equal((30, 3, 30), (InStorage(Genre.Crime), InStorage(Genre.Drama), InStorage(Genre.Kids)));
    }

    [Fact]
    public void Books_that_are_placed_or_missing_sound_while_the_component_is_active()
    {
        var (success, fail) = (new CountedSilence(), new CountedSilence());
        var tester = World.Add(new SceneObject());
        var sounds = WrittenComponents.Attach<StockingScreenTest>(tester);
        sounds.success = new() { audioClipProvider = success };
        sounds.fail = new() { audioClipProvider = fail };

        game.Click("Drama");
        // Storage holds three Drama books, so the first three clicks place one each and the fourth
        // finds none left: three successes and one failure.
        for (int i = 0; i < 4; i++) game.Click(PointAt(i));
        Assert.Equal((3, 1), (success.Count, fail.Count));

        // Once the object is inactive, a further click must leave both counts as they were.
        tester.Active = false;
        game.Click("Kids").Click(PointAt(0));
        Assert.Equal((3, 1), (success.Count, fail.Count));
    }

    [Fact]
    public void Conditions_the_date_and_saved_forms_are_logged_on_request()
    {
        var lantern = World.Add(new SceneObject("Lantern"));
        var condition = WrittenComponents.Attach<ConditionTest>(lantern, """ "conditional": true """);
        var date = WrittenComponents.Attach<DialogTest>(lantern);
        var logger = WrittenComponents.Attach<DebugLogger>(lantern);

        int length = LogReceiver.GetLog().Length;
        condition.Evaluate();
        date.Test();
        DebugLogger.Print("A line");
        logger.PrintObject();
        // PrintValue follows a path of member names from the object. The lantern has no parent and
        // is its own root, so the first path gives the 7 letters of "Lantern", and the second ends
        // at a missing parent and prints "nothing".
        logger.PrintValue("Root.Name.Length");
        logger.PrintValue("Parent.Name");
        SettingTester.TestSaving();

        string log = TestLog.GetLinesSince(length);
        string[] expected =
        [
            "True", $"{Date.Today}", "A line", "Lantern", "Root.Name.Length: 7", "Parent.Name: nothing",
            "1.2", """{"r":0,"g":0,"b":0,"a":1}""", """{"x":1,"y":1}""",
        ];
        // Each text must occur somewhere in the new lines. Their order is not checked.
        Assert.All(expected, line => Assert.Contains(line, log, StringComparison.Ordinal));
    }
}
