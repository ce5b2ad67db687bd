using Framework;

namespace Game;

/// <summary>
/// Condition that holds once all of the running day's visitors have come and have left the shop, and nobody speaks.
/// </summary>
public sealed class VisitorsFinishedCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryLateUpdate];

    protected override bool EvaluateNonNegated(Date date) =>
        Location.Current?.VisitorSpawnerInstance is { IsFinished: true } && !DialogManager.IsDialogRunning;
}
