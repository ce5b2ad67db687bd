using Engine;
using Framework;

namespace Game;

/// <summary>
/// The place of a clue on the page of its case: the picture once it is found, and a question mark before.
/// </summary>
sealed class CluePlace : PaperButton
{
    readonly Image picture;
    readonly Panel question = new()
    {
        Kind = PanelKind.Inset, Anchor = Anchors.Fill, Size = new(-22, -20), IsHitTarget = false,
        Children = [new NumberText(Text.Plain("?")) { FontSize = 96, Colour = UIColours.Kraft }],
    };

    /// <param name="focused">Called when the found clue gets the focus.</param>
    public CluePlace(Clue clue, Action<Clue> focused) : base(clue.name)
    {
        Clue = clue;
        Size = new(264, 198);
        Add(question);
        picture = Add(new Image(clue.GetSprite()) { Anchor = Anchors.Fill, IsHitTarget = false });
        this.Navigatable.onSelected += () => focused(clue);
    }

    public Clue Clue { get; }

    /// <summary>Shows whether the clue has been found. Until then it cannot get the focus.</summary>
    public void Refresh()
    {
        picture.Active = Clue.Found;
        question.Active = !Clue.Found;
        this.Navigatable.IsNavigatable = Clue.Found;
    }
}
