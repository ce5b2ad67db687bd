using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>The two arrows that turn to the shop's other bookcases, and the number of the page that is shown.</summary>
public sealed class ShelfPager : UIObject
{
    // From the middle of the screen to the page number at the foot of the bookcases, and to the arrows at their sides,
    // whose button prompts stay above the answers.
    const float PageY = -400, ArrowX = 436, ArrowY = -330;

    readonly Label pageNumber = new NameText { FontSize = 24, WordWrap = false };
    ShelvesView? pages;

    public ShelfPager() : base("ShelfPager")
    {
        Anchor = Anchors.Fill;
        Add(new Tag(pageNumber) { Offset = new(0, PageY) });
        Add(new RoundButton("previous")
        {
            Offset = new(-ArrowX, ArrowY), OnSubmit = () => Turn(pages!.MovePrevious), Hotkey = new(ScrollLeft),
        });

        var next = Add(new RoundButton("next")
        {
            Offset = new(ArrowX, ArrowY), OnSubmit = () => Turn(pages!.MoveNext), Hotkey = new(ScrollRight),
        });
        next.Add(new HotkeySubmitBehaviour(ScrollRightAlt));
    }

    /// <summary>Shows the arrows for some pages. They are hidden for null, and if there is only one page.</summary>
    public void Show(ShelvesView? view)
    {
        pages = view;
        Active = view is { IsMoreThanOneShelfAvailable: true };
        if (Active) ShowPageNumber();
    }

    void Turn(Action move)
    {
        move();
        ShowPageNumber();
        UISounds.Play("sound_PageTurn");
    }

    void ShowPageNumber() =>
        pageNumber.Text = Text.Key("Advice_Page").With("$Page", pages!.Index + 1).With("$Total", pages.shelves.Count);
}
