using System.Numerics;

namespace Engine;

/// <summary>
/// A text input field with selection and clipboard support. Typing starts on a click or submit. It ends on Enter, on
/// Escape (which restores the old text), or when the field is deselected, deactivated or blocked by a modal layer.
/// </summary>
public class TextField : ValueControl<string>, IDragHandler, ISubmitHandler
{
    const float DoubleClickSeconds = 0.4f;

    readonly KeyboardListener keyboardListener;
    readonly UIObject viewport;
    string textBeforeTyping = "";
    double lastClickTime;

    public TextField(string name = "") : base(name)
    {
        SetValue("", notify: false);

        keyboardListener = new KeyboardListener(this) { Enabled = false };
        Add(keyboardListener);

        Editor = new TextEditor { Anchor = Anchors.Left, WordWrap = false };
        viewport = Add(new UIObject { Anchor = Anchors.Fill, ClipsChildren = true, Children = [Editor] });
    }

    /// <summary>The label that shows the field's text, caret and selection. Set colours and font size on it.</summary>
    public TextEditor Editor { get; }

    /// <summary>An element that is shown only while the text field is empty.</summary>
    public UIObject? Placeholder { get; set => SetAndRefresh(ref field, value); }

    /// <summary>The space between the text field's border and its text, in canvas units.</summary>
    public Edges Padding
    {
        set
        {
            viewport.Size = -value.TotalSize;
            viewport.Offset = new Vector2(value.Left - value.Right, value.Bottom - value.Top) / 2;
        }
    }

    public int MaxLength { get; set; } = int.MaxValue;

    /// <summary>Whether the text wraps and Enter inserts a line break instead of ending the input.</summary>
    public bool IsMultiline
    {
        get => Editor.WordWrap;
        init
        {
            Editor.WordWrap = value;
            Editor.Anchor = value ? Anchors.StretchTop : Anchors.Left;
        }
    }

    public bool IsTyping => keyboardListener.Enabled;
    public Action? OnStartTyping { get; set; }

    /// <summary>Called with the field's final text when typing ends, whether confirmed or cancelled.</summary>
    public Action<string>? OnEndTyping { get; set; }

    /// <summary>Gives the text field the keyboard and selects all of its text.</summary>
    public void StartTyping()
    {
        if (IsTyping || !IsInteractable || !IsActiveInWorld) return;

        textBeforeTyping = Value;
        Editor.ShowsCaret = true;
        keyboardListener.Enabled = true;
        Editor.Select(0, Value.Length);

        PointerEvents.Select(this);
        Keyboard.StartTyping();
        OnStartTyping?.Invoke();
    }

    /// <summary>Ends typing, keeps the text and hands the keyboard back to the game.</summary>
    public void StopTyping()
    {
        if (!IsTyping) return;

        Editor.ShowsCaret = false;
        keyboardListener.Enabled = false;
        Editor.SetCaret(Editor.Caret);

        Keyboard.StopTyping();
        if (PointerEvents.Selected == this) PointerEvents.Select(null);
        if (!IsDestroyed) OnEndTyping?.Invoke(Value);
    }

    protected override string Constrain(string value) => value.Length > MaxLength ? value[..MaxLength] : value;

    protected override void OnValueChanged()
    {
        if (Editor is null) return;         // the constructor sets the first value before it creates the editor

        Editor.Value = Value;
        Editor.SetCaret(Editor.Caret);
        Placeholder?.Active = Value.Length == 0;
    }

    protected override void OnPointerDown(PointerEvent e)
    {
        bool isDoubleClick = IsTyping && Clock.UnscaledTime - lastClickTime < DoubleClickSeconds;
        lastClickTime = Clock.UnscaledTime;
        StartTyping();

        int index = IndexUnderPointer(e);
        if (isDoubleClick) Editor.Select(FindWordBoundary(index + 1, -1), FindWordBoundary(index, 1));
        else Editor.SetCaret(index);
    }

    protected override void OnDeselected()
    {
        if (PointerEvents.Selected != this) StopTyping();
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (IsTyping) Editor.Select(Editor.SelectionAnchor, IndexUnderPointer(e));
    }

    void ISubmitHandler.OnSubmit() => StartTyping();

    int IndexUnderPointer(PointerEvent e) => Editor.IndexAt(Editor.ScreenToLocal(e.Position));

    void HandleKeys()
    {
        if (Keyboard.IsControlHeld) HandleShortcuts();

        if (Pressed(Key.Left)) MoveCaret(NextCaretStop(-1));
        if (Pressed(Key.Right)) MoveCaret(NextCaretStop(1));
        if (Pressed(Key.Up)) MoveCaret(Editor.IndexOnOtherLine(-1));
        if (Pressed(Key.Down)) MoveCaret(Editor.IndexOnOtherLine(1));
        if (Pressed(Key.Home)) MoveCaret(0);
        if (Pressed(Key.End)) MoveCaret(Value.Length);

        if (Pressed(Key.Backspace)) Delete(-1);
        if (Pressed(Key.Delete)) Delete(1);

        bool isEscape = Pressed(Key.Escape);
        bool isEnter = Pressed(Key.Enter) || Pressed(Key.KeypadEnter);
        if (isEscape) Value = textBeforeTyping;
        if (isEnter && IsMultiline) ReplaceSelection("\n");
        if (isEscape || (isEnter && !IsMultiline)) StopTyping();

        static bool Pressed(Key key) => Keyboard.WentDownOrRepeats(key);
    }

    void HandleShortcuts()
    {
        if (Pressed("A")) Editor.Select(0, Value.Length);
        if (Pressed("C") || Pressed("X")) Device.Clipboard = Value[Editor.Selection.Start..Editor.Selection.End];
        if (Pressed("X")) ReplaceSelection("");
        if (Pressed("V")) ReplaceSelection(Device.Clipboard);

        // Shortcuts go by the letter on the key, whose position depends on the keyboard layout.
        static bool Pressed(string letter)
        {
            for (var key = Key.A; key <= Key.Slash; key++)
            {
                if (Keyboard.WentDownOrRepeats(key) && Keyboard.NameOf(key) == letter) return true;
            }
            return false;
        }
    }

    /// <summary>Moves the caret to a character index, extending the selection while Shift is held.</summary>
    void MoveCaret(int index) => Editor.Select(Keyboard.IsShiftHeld ? Editor.SelectionAnchor : index, index);

    /// <summary>Returns the index one character away from the caret, or one word away while Control is held.</summary>
    int NextCaretStop(int direction) => Keyboard.IsControlHeld
        ? FindWordBoundary(Editor.Caret, direction)
        : Math.Clamp(Editor.Caret + direction, 0, Value.Length);

    /// <summary>Deletes the selected text or, without a selection, the character or word next to the caret.</summary>
    void Delete(int direction)
    {
        if (Editor.Caret == Editor.SelectionAnchor) Editor.Select(Editor.Caret, NextCaretStop(direction));
        ReplaceSelection("");
    }

    /// <summary>Inserts text in place of the selection, dropping characters that are illegal or do not fit.</summary>
    void ReplaceSelection(string text)
    {
        text = string.Concat(text.Where(IsAllowed));
        var (start, end) = Editor.Selection;
        int freeLength = MaxLength - (Value.Length - (end - start));
        if (text.Length > freeLength) text = text[..freeLength];

        Value = Value[..start] + text + Value[end..];
        Editor.SetCaret(start + text.Length);
    }

    bool IsAllowed(char character) =>
        character == '\n' ? IsMultiline : !char.IsControl(character) && !char.IsSurrogate(character);

    /// <summary>Returns the nearest word start before an index (direction -1) or word end after it (1).</summary>
    int FindWordBoundary(int index, int direction)
    {
        index += direction;
        while (index > 0 && index < Value.Length && !IsBoundary(index)) index += direction;
        return Math.Clamp(index, 0, Value.Length);

        bool IsBoundary(int i) => direction < 0 ? IsInWord(i) && !IsInWord(i - 1) : IsInWord(i - 1) && !IsInWord(i);
        bool IsInWord(int i) => char.IsLetterOrDigit(Value[i]);
    }

    /// <summary>Feeds keyboard input to a text field. Enabled only while the player types in that field.</summary>
    sealed class KeyboardListener(TextField textField) : Component
    {
        long openedInFrame;         // keys of this frame opened the field and must not edit it

        protected override void OnEnabled()
        {
            openedInFrame = Clock.Frame;
            Keyboard.OnText += textField.ReplaceSelection;
        }

        protected internal override void OnUpdate()
        {
            if (ModalStack.IsBlocked(textField)) textField.StopTyping();
            else if (Clock.Frame > openedInFrame) textField.HandleKeys();
        }

        protected override void OnDisabled()
        {
            Keyboard.OnText -= textField.ReplaceSelection;
            textField.StopTyping();
        }
    }
}
