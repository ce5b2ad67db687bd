using Framework;

namespace Game;

/// <summary>A condition that holds when the game knows a service to which it can send bug reports.</summary>
public sealed class CanSendBugReports : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => ReportSettings.Problem is ReportFailure.None;
}
