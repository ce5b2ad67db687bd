using Engine;

namespace Framework;

/// <summary>A dynamic number that is the axis of an input action, from -1 to 1.</summary>
public sealed class InputAxis : DynamicFloat
{
    public required PlayerAction action;

    float reportedAxis;

    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryUpdate.When(PollAxis)];

    float Axis => InputPlayer.Instance?[action.Id].Axis ?? 0;

    protected override float Calculate(Date date) => Axis;

    /// <summary>Returns whether the input axis has changed since its watchers were last notified.</summary>
    bool PollAxis()
    {
        if (Axis.IsNearly(reportedAxis)) return false;

        reportedAxis = Axis;
        return true;
    }
}
