using Engine;

namespace Framework;

/// <summary>Condition that holds while the player is typing into any text field.</summary>
public sealed class IsEditingAnyInputFieldCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => InputFieldEditingExtension.OnChangedEditingAnyInputField += changed,
            static changed => InputFieldEditingExtension.OnChangedEditingAnyInputField -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        InputFieldEditingExtension.IsCurrentlyEditingAnyInputField;
}

/// <summary>Condition that holds while the player is typing into one text field. Only screens can name it.</summary>
public sealed class IsEditingThisInputFieldCondition(InputFieldEditingExtension? inputField) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => inputField is null
        ? []
        : [
            new ChangeSource(
                changed => inputField.OnChangedEditingThisInputField += changed,
                changed => inputField.OnChangedEditingThisInputField -= changed),
        ];

    protected override bool EvaluateNonNegated(Date date) => inputField?.IsCurrentlyEditingThisInputField == true;
}

/// <summary>
/// A dynamic number that is the seconds since the player last typed into one text field. Only screens can name it.
/// </summary>
public sealed class TimeSinceLastEditingThis(InputFieldEditingExtension? inputField) : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryLateUpdate];

    protected override float Calculate(Date date) =>
        inputField is null ? 0 : (float)(Clock.UnscaledTime - inputField.lastTimeEditingThisText);
}
