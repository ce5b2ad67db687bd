using Engine;

namespace Framework;

/// <summary>A modal dialog: a paper panel with a title above a column of content, which unfolds when enabled.</summary>
public class ConfirmationDialog : Panel
{
    /// <param name="cancel">Called when the player presses the cancel button of their device.</param>
    public ConfirmationDialog(Text title, Action cancel, params UIObject[] content)
    {
        Add(new Modal());
        Add(new NavigatableGroup { resetLastOnDisable = true, onCancel = new(cancel) });
        Add(new UnfoldOnEnable());
        Add(new Column
        {
            Padding = new(48, 40), Spacing = 24, Align = Anchors.StretchTop,
            Children = [new Title(title, 40), .. content],
        });
    }

    /// <summary>Plays the unfold animation of its UI element each time that element is enabled.</summary>
    sealed class UnfoldOnEnable : Component
    {
        protected override void OnEnabled() => ((UIObject)Object).Unfold();
    }
}
