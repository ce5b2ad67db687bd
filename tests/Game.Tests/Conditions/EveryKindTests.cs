using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Rules that every condition, value and colour kind of the game must keep, also those not yet written.
/// </summary>
public sealed class EveryKindTests : IDisposable
{
    // A holder of these deliberately differs from a fresh evaluation: it keeps its random draw or runs its own timer.
    static readonly Type[] kindsThatDifferWhenHeld =
        [typeof(RandomCondition), typeof(RandomRange), typeof(RandomPaletteColor), typeof(TimeSinceCondition)];

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(0.1f);
    readonly KindSamples samples = new();
    readonly List<string> errors = [];

    sealed record Watched(string Kind, FormulaHolder Holder, Func<bool> IsUpToDate);

    public void Dispose() => game.Dispose();

    [Fact]
    public void No_kind_changes_its_result_without_reporting_it()
    {
        Watched[] watched = [.. CreateAll().Where(IsExpectedToFollow).Select(Watch)];

        foreach (var (change, apply) in samples.Changes)
        {
            apply();
            for (int i = 0; i < 3; i++) Frame.Step(0.01f);

            var staleKinds = watched.Where(static one => !one.IsUpToDate()).Select(static one => one.Kind).Distinct();
            errors.AddRange(staleKinds.Select(kind => $"{kind} is stale after {change}"));
        }

        Assert.Empty(errors);

        static bool IsExpectedToFollow(Formula formula) => !kindsThatDifferWhenHeld.Contains(formula.GetType());
    }

    [Fact]
    public void No_kind_throws_or_logs_an_error_while_no_run_is_loaded()
    {
        Watched[] fromTheRun = [.. CreateAll().Select(Watch)];
        var run = GameSave.Instance;
        GameSave.Instance = null;
        Log.OnLine += CollectError;

        foreach (var formula in CreateAll())
        {
            (formula as Condition)?.Evaluate();
            var watched = Watch(formula);
            watched.IsUpToDate();
            watched.Holder.Dispose();
        }

        foreach (var watched in fromTheRun) watched.Holder.Dispose();

        GameSave.Instance = run;
        Assert.Empty(errors);

        void CollectError(LogLevel level, string line)
        {
            if (level >= LogLevel.Error) errors.Add(line);
        }
    }

    static Watched Watch(Formula formula)
    {
        string kind = formula.GetType().Name;
        switch (formula)
        {
            case Condition condition:
                var conditional = new Conditional { condition = condition };
                conditional.Setup();
                return new(kind, conditional, () => conditional.Evaluate() == conditional.EvaluateRecalculating());

            case DynamicFloat value:
                var number = value.Setup(null);
                return new(kind, number, () => value.GetPercentage(Date.Today).IsNearly(number));

            case DynamicColor value:
                var colour = value.Setup(null);
                return new(kind, colour, () => ColorManager.IsSame(value.GetColor(Date.Today), colour));

            default:
                throw new NotSupportedException($"{kind} belongs to a family that this test cannot watch yet");
        }
    }

    IEnumerable<Formula> CreateAll() => KindSamples.Kinds.SelectMany(samples.CreateVariants);
}
