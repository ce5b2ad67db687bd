/*
 * Covers what saving requires of any persistent class, using two classes made for the purpose:
 * Marks, which is generic, and Diary, whose fields differ in whether they allow null. Objects come
 * into being through their Instance, are changed in a running game, written by Save and compared
 * after a second start on the same folder. One test instead inspects the classes of the game and
 * allows no new names among them.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what saving does for any class of persistent object.</summary>
public sealed class SaveableTests : SaveFolderTest
{
    /// <summary>
    /// Every type argument gives a separate singleton with its own entry in the save, named for
    /// example "Marks&lt;ScriptableToggle&gt;".
    /// </summary>
    sealed class Marks<T> : SaveableSingleton<Marks<T>> where T : Asset
    {
        public LoadableList<T> entries = new();
        public int count;
    }

    /// <summary>
    /// Only the values of plans may be null. The other fields are there to be given values that
    /// loading would refuse.
    /// </summary>
    sealed class Diary : SaveableSingleton<Diary>
    {
        public List<Date> days = [];
        public Dictionary<string, Date> visits = [];
        public Dictionary<string, Date?> plans = [];
        public Date.SeasonEnum favourite;
    }

    /// <summary>
    /// Another machine of the player may have an earlier version of the game, and that refuses a run with an object of a
    /// class that it does not know. It passes over new fields.
    /// </summary>
    [Fact]
    public void The_first_version_knows_every_class_of_persistent_objects()
    {
        string[] known =
        [
            "Newable`1", "Framework.Save.OccurrenceManager", "Gameplay.GameState",
            "Gameplay.InventorySystem.Inventory", "Gameplay.InventorySystem.Items.Slots",
            "Gameplay.Journal.ChallengeData", "Gameplay.Newspaper.PriceLockData", "Gameplay.Newspaper.ShopSystemData",
            "Gameplay.ShopPresetSystem.ShopPresetManager", "Gameplay.Statistics.StatisticsData",
        ];
        var classes = GameDefinition.Current.Assemblies.SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type.IsSubclassOf(typeof(Saveable)) && !type.IsAbstract);
        // The comparison goes one way: a new class fails the test, but a known one that no longer
        // exists does not.
        Assert.Empty(classes.Select(KindRegistry.NameOf).Except(known));
    }

    [Fact]
    public void A_generic_singleton_is_saved_once_for_each_type_argument()
    {
        using (var game = Start())
        {
            Marks<ScriptableToggle>.Instance.entries.Add(CMSManager.Get<ScriptableToggle>("toggle_PopUps"));
            Marks<ScriptableEvent>.Instance.count = 2;
            Save(game);
        }
        Assert.Contains("\"Marks<ScriptableToggle>\"", File.ReadAllText(MainFile));

        using var next = Start();
        var toggles = Marks<ScriptableToggle>.Instance;
        // The count is 0 here and 2 in the other singleton, so the two states have not been mixed.
        Assert.Equal(("toggle_PopUps", 0), (toggles.entries[0].name, toggles.count));
        Assert.Equal(2, Marks<ScriptableEvent>.Instance.count);

        next.Click("Slot_1").UntilIn("Map").Click("Escape").Click("Menu_To_Menu").UntilIn("MainMenu");
        // Passing through the map and back reloads the run, which gives a new singleton. Its list
        // still refers to the one shared asset, not to a copy.
        Assert.NotSame(toggles, Marks<ScriptableToggle>.Instance);
        Assert.Same(CMSManager.Get<ScriptableToggle>("toggle_PopUps"), Marks<ScriptableToggle>.Instance.entries[0]);
        Assert.Equal(2, Marks<ScriptableEvent>.Instance.count);
    }

    [Theory]
    [InlineData("a null that is allowed", true)]
    [InlineData("a null list", false)]
    [InlineData("a null in a dictionary", false)]
    [InlineData("an impossible date in a list", false)]
    [InlineData("an unknown enumeration value", false)]
    public void A_state_that_could_not_be_loaded_again_does_not_replace_the_last_save(string state, bool isSaved)
    {
        // Leaves a good save with 1 pear, to which a refused save must fall back.
        Play(1);
        using (var game = Start())
        {
            var diary = Diary.Instance;
            switch (state)
            {
                case "a null that is allowed": diary.plans["Pim"] = null; break;
                case "a null list": diary.days = null!; break;
                case "a null in a dictionary": diary.visits["Pim"] = null!; break;
                case "an impossible date in a list": diary.days.Add(new() { season = 4 }); break;
                default: diary.favourite = (Date.SeasonEnum)9; break;
            }

            Pears = 2;
            Save(game);
            Assert.Equal(!isSaved, Alert.IsOpen);
            // A refusal is put down to the game and offers no retry, as the same state would be
            // refused again.
            Assert.Equal((!isSaved, false), (IsShown("a mistake in the game"), IsShown("Try again")));
        }

        using var next = Start();
        // The next start shows 2 pears if the state was accepted and 1 if not, and in neither case
        // an alert.
        Assert.Equal((isSaved ? 2 : 1, false), (Pears, Alert.IsOpen));
    }
}
