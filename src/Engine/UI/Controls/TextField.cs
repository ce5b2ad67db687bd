using System.Numerics;

namespace Engine;

/// <summary>
/// A text that the player writes. Typing begins with a click, or <see cref="StartTyping"/>, and ends with Enter, with
/// Escape, which takes everything back, or when something else is selected or the field goes.
/// </summary>
public class TextField : ValueControl<string>, IDragHandler, ISubmitHandler
{
    const float DoubleClick = 0.4f;

    /// <summary>Reads the keyboard, but only while someone types.</summary>
    sealed class Typist(TextField field) : Component
    {
        long firstFrame;                // its keys are those that opened the field

        protected override void OnEnabled()
        {
            firstFrame = Clock.Frame;
            Keyboard.OnText += field.Insert;
        }

        protected internal override void OnUpdate()
        {
            if (Clock.Frame > firstFrame) field.ReadKeys();
        }

        protected override void OnDisabled()
        {
            Keyboard.OnText -= field.Insert;
            field.StopTyping();
        }
    }

    readonly Typist typist;
    readonly UIObject view;
    string before = "";
    double lastPress;

    public TextField(string name = "") : base(name)
    {
        SetValue("", notify: false);
        Add(typist = new Typist(this) { Enabled = false });
        view = Add(new UIObject { Anchor = Anchors.Fill, ClipsChildren = true, Children = [Editor = new TextEditor { Anchor = Anchors.Left, WordWrap = false }] });
    }

    /// <summary>The text as it looks: set its colours and size.</summary>
    public TextEditor Editor { get; }

    /// <summary>Shown as long as nothing is written.</summary>
    public UIObject? Placeholder { get; set { field = value; OnValueChanged(); } }

    public Edges Padding { set => (view.Size, view.Offset) = (-value.TotalSize, new Vector2(value.Left - value.Right, value.Bottom - value.Top) / 2); }
    public int MaxLength { get; set; } = int.MaxValue;

    /// <summary>Enter begins a new line.</summary>
    public bool IsMultiline
    {
        get => Editor.WordWrap;
        init => (Editor.WordWrap, Editor.Anchor) = (value, value ? Anchors.StretchTop : Anchors.Left);
    }

    public bool IsTyping => typist.Enabled;
    public Action? OnStartTyping { get; set; }

    /// <summary>With the text as it stays.</summary>
    public Action<string>? OnEndTyping { get; set; }

    public void StartTyping()
    {
        if (IsTyping || !IsInteractable || !IsActiveInWorld) return;
        before = Value;
        typist.Enabled = Editor.ShowsCaret = true;
        Editor.Select(0, Value.Length);
        PointerEvents.Select(this);
        Keyboard.StartTyping();
        OnStartTyping?.Invoke();
    }

    public void StopTyping()
    {
        if (!IsTyping) return;
        typist.Enabled = Editor.ShowsCaret = false;
        Editor.Select(Editor.Caret, Editor.Caret);
        Keyboard.StopTyping();
        if (PointerEvents.Selected == this) PointerEvents.Select(null);
        if (!IsDestroyed) OnEndTyping?.Invoke(Value);
    }

    protected override string Constrain(string wanted) => wanted.Length > MaxLength ? wanted[..MaxLength] : wanted;

    protected override void OnValueChanged()
    {
        if (Editor is null) return;
        Editor.Text = Value;
        Editor.Select(Editor.Caret, Editor.Caret);
        if (Placeholder is not null) Placeholder.Active = Value.Length == 0;
    }

    protected override void OnPointerDown(PointerEvent e)
    {
        bool isSecond = IsTyping && Clock.UnscaledTime - lastPress < DoubleClick;
        lastPress = Clock.UnscaledTime;
        StartTyping();
        int place = Editor.IndexAt(Editor.ScreenToLocal(e.Position));
        if (isSecond) Editor.Select(WordEnd(place + 1, -1), WordEnd(place, 1));
        else Editor.Select(place, place);
    }

    protected override void OnDeselected()
    {
        if (PointerEvents.Selected != this) StopTyping();
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (IsTyping) Editor.Select(Editor.SelectionAnchor, Editor.IndexAt(Editor.ScreenToLocal(e.Position)));
    }

    void ISubmitHandler.OnSubmit() => StartTyping();

    void ReadKeys()
    {
        if (Keyboard.IsControlHeld) ReadCommands();
        if (Pressed(Key.Left)) Move(Keyboard.IsControlHeld ? WordEnd(Editor.Caret, -1) : Editor.Caret - 1);
        if (Pressed(Key.Right)) Move(Keyboard.IsControlHeld ? WordEnd(Editor.Caret, 1) : Editor.Caret + 1);
        if (Pressed(Key.Up)) Move(Editor.IndexOnOtherLine(-1));
        if (Pressed(Key.Down)) Move(Editor.IndexOnOtherLine(1));
        if (Pressed(Key.Home)) Move(0);
        if (Pressed(Key.End)) Move(Value.Length);
        if (Pressed(Key.Backspace)) Remove(-1);
        if (Pressed(Key.Delete)) Remove(1);
        if (Pressed(Key.Escape)) Value = before;
        bool isEnter = Pressed(Key.Enter) || Pressed(Key.KeypadEnter);
        if (isEnter && IsMultiline) Insert("\n");
        if (isEnter && !IsMultiline || Pressed(Key.Escape)) StopTyping();

        static bool Pressed(Key key) => Keyboard.WentDownOrRepeats(key);
    }

    void ReadCommands()
    {
        if (Pressed("A")) Editor.Select(0, Value.Length);
        if (Pressed("C") || Pressed("X")) Device.Clipboard = Value[Editor.Selection.Start..Editor.Selection.End];
        if (Pressed("X")) Insert("");
        if (Pressed("V")) Insert(Device.Clipboard);

        // letters lie elsewhere on other keyboards
        static bool Pressed(string letter)
        {
            for (var key = Key.A; key <= Key.Slash; key++)
                if (Keyboard.WentDownOrRepeats(key) && Keyboard.NameOf(key) == letter) return true;
            return false;
        }
    }

    void Move(int place)
    {
        place = Math.Clamp(place, 0, Value.Length);
        Editor.Select(Keyboard.IsShiftHeld ? Editor.SelectionAnchor : place, place);
    }

    void Remove(int direction)
    {
        if (Editor.Caret == Editor.SelectionAnchor)
            Editor.Select(Editor.Caret, Keyboard.IsControlHeld ? WordEnd(Editor.Caret, direction) : Math.Clamp(Editor.Caret + direction, 0, Value.Length));
        Insert("");
    }

    /// <summary>Takes the place of what is marked.</summary>
    void Insert(string written)
    {
        written = string.Concat(written.Where(letter => letter == '\n' ? IsMultiline : !char.IsControl(letter) && !char.IsSurrogate(letter)));
        var (start, end) = Editor.Selection;
        int room = MaxLength - (Value.Length - (end - start));
        if (written.Length > room) written = written[..room];
        Value = Value[..start] + written + Value[end..];
        Editor.Select(start + written.Length, start + written.Length);
    }

    /// <summary>The beginning of the word before a place, or the end of the one behind it.</summary>
    int WordEnd(int place, int direction)
    {
        do place += direction;
        while (place > 0 && place < Value.Length && !(IsLetter(place) == direction < 0 && IsLetter(place - 1) == direction > 0));
        return Math.Clamp(place, 0, Value.Length);

        bool IsLetter(int index) => char.IsLetterOrDigit(Value[index]);
    }
}
