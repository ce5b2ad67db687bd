/*
 * Times one cold load of generated assets, then the repeated re-evaluation of 2,000 conditionals
 * that were marked dirty. The save, the state and the atoms are set up between the two, before any
 * conditional exists.
 */
using Engine;
using Game;

namespace Benchmarks;

static class Content
{
    public static void Run()
    {
        Figure.Once("5,000 assets read, cold", () =>
        {
            var loader = new ContentLoader(typeof(CMSManager).Assembly);
            loader.Load([.. Enumerable.Range(0, 50).Select(File)]);
            CMSManager.BuildCMSTree(loader.Assets.Values);
        });
        GameSave.Instance = new();
        _ = GameState.Instance;
        CMSManager.SetupCMSAtoms();
        Condition[] parts = [true, new OrCondition { _conditions = [false, true] }, true];
        // All conditionals share the one array of parts. Their setup runs before the timing
        // starts, so the figure leaves it out.
        var conditionals = Enumerable.Range(0, 2000).Select(_ => new Conditional { condition = parts }).ToArray();
        foreach (var conditional in conditionals) conditional.Setup();
        Figure.PerCall("2,000 changed conditions answered anew", () =>
        {
            foreach (var conditional in conditionals) conditional.SetDirty();
            Settling.SettleAll();
        }, calls: 100);
    }

    /// <summary>A hundred assets that refer to each other.</summary>
    static (string, string) File(int number)
    {
        // 50 pairs make the hundred assets, and 50 such files make the 5,000.
        return ($"{number:00}.json", $"[{string.Concat(Enumerable.Range(0, 50).Select(Pair))}]");

        // Toggle 7 of file 3 names toggle 7 of file 46, and the reverse, so references run both
        // ways between files.
        string Pair(int i) => $$"""
            { "kind": "ScriptableToggle", "name": "toggle_{{number}}_{{i}}", "logOccurrence": true, "notToggles": ["toggle_{{49 - number}}_{{i}}"] },
            { "kind": "ScriptableConditionContainer", "name": "condition_{{number}}_{{i}}", "condition":
                [ true, { "kind": "OrCondition", "_conditions": [ false, { "kind": "EvaluationDayRange", "min": 1, "max": 3, "comparison": "All", "condition": true } ] } ] },
            """;
    }
}
