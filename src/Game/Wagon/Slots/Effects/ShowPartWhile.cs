using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows one part of an item's model in place of another while a condition holds, such as a plant with a ribbon for a
/// plain one.
/// </summary>
public sealed class ShowPartWhile : ILocalSlotEffect
{
    public required Conditional conditional;

    /// <summary>The name of the part that is shown while the condition holds.</summary>
    [PartName] public required string whileTrue;

    /// <summary>The name of the part that is shown while the condition does not hold.</summary>
    [PartName] public required string otherwise;

    public void PlacedOrPreviewedAt(SceneObject model, SlotReference slot)
    {
        model.Add(new GenericConditionListener(conditional.CopyForHolder()) { onValueChanged = Show });

        void Show(bool holds)
        {
            model.Find(otherwise)?.Active = !holds;
            model.Find(whileTrue)?.Active = holds;
            ModelBatcher.ReportChange(model);
        }
    }
}
