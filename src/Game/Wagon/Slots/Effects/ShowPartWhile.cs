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

    /// <summary>The part that is shown while the condition holds.</summary>
    public required ModelName whileTrue;

    /// <summary>The part that is shown while the condition does not hold.</summary>
    public required ModelName otherwise;

    public void PlacedOrPreviewedAt(SceneObject model, SlotReference slot)
    {
        model.Add(new GenericConditionListener(conditional.CopyForHolder()) { onValueChanged = Show });

        void Show(bool holds)
        {
            model.Find(otherwise.Name)?.Active = !holds;
            model.Find(whileTrue.Name)?.Active = holds;
            ModelBatcher.ReportChange(model);
        }
    }
}
