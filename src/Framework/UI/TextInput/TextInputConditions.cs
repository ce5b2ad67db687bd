using Engine;

namespace Framework;

/// <summary>Condition that holds while the player is typing into any text field.</summary>
public sealed class IsEditingAnyInputFieldCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [InputFieldEditingExtension.EditingChanges];

    protected override bool EvaluateNonNegated(Date date) =>
        InputFieldEditingExtension.IsCurrentlyEditingAnyInputField;
}

/// <summary>Condition that holds while the player is typing into one text field.</summary>
public sealed class IsEditingThisInputFieldCondition : Condition
{
    public required SceneReference inputField;

    protected override IEnumerable<IUpdatable> Sources => [InputFieldEditingExtension.EditingChanges];

    protected override bool EvaluateNonNegated(Date date) =>
        InputFieldEditingExtension.Find(inputField.Name)?.IsCurrentlyEditingThisInputField == true;
}

/// <summary>A dynamic number that is the seconds since the player last typed into one text field.</summary>
public sealed class TimeSinceLastEditingThis : DynamicFloat
{
    public required SceneReference inputField;

    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryLateUpdate];

    protected override float Calculate(Date date) => InputFieldEditingExtension.Find(inputField.Name) is { } field
        ? (float)(Clock.UnscaledTime - field.lastTimeEditingThisText)
        : 0;
}
