using Engine;
using Framework;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>The corner button that opens the journal over the current screen.</summary>
public sealed class JournalButton : CornerButton
{
    public JournalButton(bool hasWord = false)
        : base("Journal", "journal", hasWord ? Text.Key("Corner_Journal") : null, "condition_HasJournal")
    {
        OnSubmit = Open;
        AddPrompt(Inspect);
        Add(new HotkeyListener(this));
    }

    protected override int CountNew() => UIManager.GetScreen<JournalUIManager>().CountNew();

    static void Open() => UIManager.GetScreen<JournalUIManager>().Open();

    /// <summary>
    /// Opens the journal by key and gamepad. Unlike a usual hotkey it also works where the button takes no focus.
    /// </summary>
    sealed class HotkeyListener(JournalButton button) : Component
    {
        static InputAction Key => InputPlayer.Instance![Inspect];

        protected override void OnEnabled() => Key.Subscribe(ButtonJustPressed, OnPressed);
        protected override void OnDisabled() => Key.Unsubscribe(ButtonJustPressed, OnPressed);

        void OnPressed(InputEvent e)
        {
            if (!button.IsLeaving && ModalStack.AcceptsInput(button)) Open();
        }
    }
}
