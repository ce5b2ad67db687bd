/*
 * Generates assets, a script and conditions in memory, and times the engine on each. Assets and
 * dialogues are measured once and cold, so their figures include what only a first run costs. The
 * conditions are set up beforehand and then refreshed many times, with no allocation expected.
 */
using Engine;
using Framework;

namespace Benchmarks;

/// <summary>Measures loading assets, compiling dialogue scripts and re-evaluating conditions.</summary>
static class ContentBenchmarks
{
    public static void Run()
    {
        MeasureAssets();
        MeasureDialogues();
        MeasureConditions();
    }

    static void MeasureAssets()
    {
        Figure.MeasureOnce("5,000 assets read, cold", 250, () =>
        {
            var loader = new ContentLoader(GameDefinition.Current.Assemblies);
            loader.Load([.. Enumerable.Range(0, 50).Select(File)]);
            CMSManager.BuildCMSTree(loader.Assets.Values);
        });
    }

    static void MeasureDialogues()
    {
        // The first timed lambda fills this in and the second reads it, so the two measurements
        // cannot change places. The null! is needed because the compiler does not count an
        // assignment inside a lambda.
        DialogueRegistry registry = null!;
        Figure.MeasureOnce("commands and functions for scripts found, cold", 50,
            () => registry = new(GameDefinition.Current.Assemblies));

        string script = string.Concat(Enumerable.Range(0, 40).Select(Node));
        Figure.MeasureOnce("40 dialogues of 10 lines compiled, cold", 100,
            () => DialogueCompiler.Compile([("a.txt", script)], registry));
    }

    static void MeasureConditions()
    {
        GameSave.Instance = new();
        _ = GameState.Instance;
        // Waits for the setup to finish, so that no conditional below is set up while it still
        // runs.
        CMSManager.SetupCMSAtoms().Wait();

        Condition[] parts =
        [
            new ScheduleCondition
            {
                schedule = new() { weekdays = [Date.WeekdayEnum.Monday], seasons = [Date.SeasonEnum.Summer] },
            },
            new OrCondition
            {
                _conditions =
                [
                    new ScriptableToggle(),
                    new IntCompareCondition { variableName = "Pears", compareType = CompareType.Smaller },
                ],
            },
            new ObjectOccuredCondition
            {
                occurenceReference =
                    new() { _asset = new ScriptableEvent { name = "event_Bell" }, occurrenceAction = "Occured" },
                Not = true,
            },
            new DynamicFloatCondition { a = new SumDynamicFloat { dynamicFloats = [new WeekdayWeekendFloat(), 1] } },
            new EvaluationDayOffset { offset = 1, condition = new RandomCondition { probability = 1 } },
        ];
        var conditionals = Enumerable.Range(0, 2000).Select(_ => new Conditional { condition = parts }).ToArray();
        foreach (var conditional in conditionals) conditional.Setup();
        // Each call marks all 2,000 conditionals again before the refresh; otherwise only the
        // first call would find changed ones.
        Figure.MeasurePerCall("2,000 changed conditions re-evaluated", 500, () =>
        {
            foreach (var conditional in conditionals) conditional.SetDirty();
            DirtyTrackedValue.RefreshAll();
        }, calls: 100, bytes: 0);
    }

    /// <summary>Returns the name and text of an asset file with 100 assets that refer to other files.</summary>
    static (string, string) File(int number)
    {
        // Every pair ends with a comma, the last one too, so the loader has to accept a comma
        // before the closing bracket.
        return ($"{number:00}.json", $"[{string.Concat(Enumerable.Range(0, 50).Select(Pair))}]");

        // File 0 refers to file 49 and file 24 to file 25. As 49 is odd, no file refers to itself,
        // and the first half names toggles that come later in the list.
        string Pair(int i) => $$"""
            { "kind": "ScriptableToggle", "name": "toggle_{{number}}_{{i}}", "logOccurrence": true,
              "notToggles": ["toggle_{{49 - number}}_{{i}}"] },
            { "kind": "ScriptableConditionContainer", "name": "condition_{{number}}_{{i}}", "condition":
                [ true, { "kind": "OrCondition", "_conditions": [ false,
                    { "kind": "EvaluationDayRange", "min": 1, "max": 3, "comparison": "All", "condition": true }
                ] } ] },
            """;
    }

    /// <summary>
    /// The braces around 200 + 14 stand in a plain string, so they reach the script as an
    /// expression for the dialogue compiler. Every node names Pim_0, which exists because numbering
    /// starts at 0. The empty last line ends the text with a line break; without it, the next
    /// node's header would join the last option.
    /// </summary>
    static string Node(int number) => $"""
        node Pim_{number}
        if 1 + 1 > 3 -> Pim_0
        {string.Concat(Enumerable.Repeat("Pim: It is {200 + 14} steps to the Harbour. 213 if you are brave!\n", 8))}
        * Hop.
            Pim: Now back!
        * Hold her hat.

        """;
}
