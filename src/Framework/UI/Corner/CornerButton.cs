using Engine;

namespace Framework;

/// <summary>
/// A button in a screen's upper right corner that leads to another screen, with a count of what is new there. It is
/// absent until a condition holds, and then unfolds.
/// </summary>
public abstract class CornerButton : CardButton
{
    const float Margin = 28;
    const float RoundSize = 72;

    readonly NameText? word;

    /// <param name="word">The caption, or null for a round button with only the icon.</param>
    /// <param name="condition">The condition container that says from when on the player has the button.</param>
    protected CornerButton(string name, string icon, Text? word, string condition)
        : base(new Row { Align = Anchors.Centre, Spacing = 12 }, name)
    {
        Height = RoundSize;
        Content.Add(new Image($"icons/{icon}") { Size = new(42, 42) });
        if (word is not null) this.word = Content.Add(new NameText(word) { WordWrap = false });

        Add(new NewCounter(CountNew) { Pivot = new(0.6f, 0.6f) });

        var container = CMSManager.Get<ScriptableConditionContainer>(condition);
        Add(new UnfoldWhen(new ScriptableCondition { conditionContainer = container }));
    }

    /// <summary>Whether the button shows its caption, if it has one.</summary>
    public bool ShowsWord
    {
        get => word is { Active: true };
        set
        {
            word?.Active = value;
            RequestRedraw();
        }
    }

    protected override string FacePicture => ShowsWord ? "kit/button-secondary" : "kit/button-round-secondary";

    /// <summary>Returns how many things behind the button the player has not seen yet.</summary>
    protected abstract int CountNew();

    protected override float MeasureWidth() => ShowsWord ? base.MeasureWidth() + 2 * Margin : RoundSize;

    protected override ButtonPrompt AddPrompt(int action, bool hasRing = false) =>
        Content.Add(ButtonPrompt.CreateAtCorner(action, hasRing));
}
