using Engine;

namespace Game;

/// <summary>Lets the Tab key lead from the text field that has this component to the next one.</summary>
public sealed class PlayerBugReportSelectNext(TextField nextInputField) : Component
{
    /// <summary>Whether the player can type into the field as soon as it is shown.</summary>
    public bool selectOnEnable;

    bool wasTyping;             // in the last frame; the Tab key that led here must not lead on

    TextField MyInputField => (TextField)Object;

    protected override async void OnEnabled()
    {
        if (!selectOnEnable) return;

        await new Frames(1);
        if (IsRunning) MyInputField.StartTyping();
    }

    protected override void OnUpdate()
    {
        if (wasTyping && MyInputField.IsTyping && Keyboard.WentDown(Key.Tab)) nextInputField.StartTyping();
        wasTyping = MyInputField.IsTyping;
    }
}
