using Engine;

namespace Framework;

/// <summary>
/// A component that refreshes its label whenever a condition changes by which the label's text was chosen. Without it
/// the label keeps its wording until it gets another text or the language changes.
/// </summary>
public class LocalizedConditionalTextComponent : Component
{
    Conditional[] conditions = [];

    /// <summary>Shows the wording that the conditions choose now.</summary>
    public virtual void Refresh() => ((Label)Object).Refresh();

    protected override void OnEnabled()
    {
        conditions = ((Label)Object).Text is LocalizedText text ? [.. text.Conditions.Select(Watch)] : [];

        Conditional Watch(Conditional condition)
        {
            var watched = condition.CopyForHolder();
            watched.Setup(_ => Refresh());
            return watched;
        }
    }

    protected override void OnDisabled()
    {
        foreach (var condition in conditions) condition.Dispose();
    }
}
