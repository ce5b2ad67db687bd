using Engine;

namespace Game;

/// <summary>All buttons of the game sound like paper and card, and every device can reach them.</summary>
public abstract class PaperButton : Button
{
    protected PaperButton(string name = "") : base(name) => Add(new NavigatableElement { cancelBehavior = null });       // going back leaves a group, not a button

    protected virtual string PressSound => "sound_Press";

    protected override void OnStateChanged()
    {
        if (State == ControlState.Hover) InterfaceSounds.Play(ControllerManager.IsUsingPointer ? "sound_Hover" : "sound_Focus");
    }

    protected override void Submit()
    {
        InterfaceSounds.Play(PressSound);
        base.Submit();
    }
}
