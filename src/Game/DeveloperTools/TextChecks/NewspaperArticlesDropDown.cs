using Engine;
using Framework;

namespace Game;

/// <summary>
/// Lets a list choose which article the newspaper prints: the one of its front page, or that of the column. The list
/// turns red, or yellow, while the texts do not fit on the page.
/// </summary>
/// <param name="variable">The variable of the run with the name of the article's node.</param>
public sealed class NewspaperArticlesDropDown(string variable, bool isMainNode) : Component
{
    const string None = "None";

    static readonly Colour tooLongMain = Colour.Red, tooLongSecond = new(1, 0.92156863f, 0.015686275f);

    string[] _options = [];

    public required Character character;

    /// <summary>Tells whether the texts are too long for the page.</summary>
    public required Func<bool> isOverflowing;

    DropDown Dropdown => (DropDown)Object;

    /// <summary>Chooses the next article, or after the last one the first.</summary>
    public void Advance() => Dropdown.Step(1);

    protected override void OnEnabled()
    {
        _options =
        [
            .. CMSManager.GetAtomsOfType<DialogSnippet>(character)
                .Select(static snippet => snippet.nodeName)
                .Prepend(None)
                .OrderDescending(LocalizationManager.NameOrder),
        ];
        Dropdown.Options = [.. _options.Select(Text.Verbatim)];

        int current = Array.IndexOf(_options, GameState.GetString(variable));
        if (current >= 0) Dropdown.SetValue(current, notify: false);
        Dropdown.OnChanged = index => SetNode(_options[index]);
    }

    protected override void OnUpdate()
    {
        bool isMeant = !LocaDebugLocalDialogWindow.IsOpen && Keyboard.IsHeld(Key.LeftShift) != isMainNode;
        if (isMeant && Keyboard.IsHeld(Key.LeftControl) && Keyboard.WentDown(Key.M)) Advance();

        Dropdown.GetInChildren<Panel>()!.Colour =
            !isOverflowing() ? Colour.White : isMainNode ? tooLongMain : tooLongSecond;
    }

    void SetNode(string nodeName)
    {
        if (nodeName == None) return;

        GameState.SetString(variable, nodeName);
        LocalizationManager.NotifyTextsChanged();
    }
}
