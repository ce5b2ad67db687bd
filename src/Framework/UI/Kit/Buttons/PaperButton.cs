using Engine;

namespace Framework;

/// <summary>
/// Base class of the game's buttons: adds keyboard and gamepad navigation, and hover and press sounds.
/// </summary>
public abstract class PaperButton : Button
{
    // No cancel behaviour of its own: cancelling leaves a group, not a single button.
    protected PaperButton(string name = "") : base(name) => Add(new NavigatableElement { cancelBehavior = null });

    protected virtual string PressSound => "sound_Press";

    protected override void OnStateChanged() => UISounds.PlayHover(State);

    protected override void Submit()
    {
        UISounds.Play(PressSound);
        base.Submit();
    }
}
