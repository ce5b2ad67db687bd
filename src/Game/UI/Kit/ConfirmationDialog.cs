using Engine;

namespace Game;

/// <summary>A card that lies over a screen until it is answered. The focus stays on it, and going back gives the answer no.</summary>
public class ConfirmationDialog : Panel
{
    public ConfirmationDialog(Text title, Action cancel, params UIObject[] content)
    {
        Add(new Modal());
        Add(new NavigatableGroup { resetLastOnDisable = true, onCancel = new(cancel) });
        Add(new Unfolding());
        Add(new Column { Padding = new(48, 40), Spacing = 24, Align = Anchors.StretchTop, Children = [new Title(title, 40), .. content] });
    }

    sealed class Unfolding : Component
    {
        protected override void OnEnabled() => ((UIObject)Object).Unfold();
    }
}
