using Engine;
using Framework;

namespace Game;

/// <summary>
/// Lays clues above the dialogue box for as long as a line asks about them. The line's tags name them, such as
/// <c>#clue_Sign</c>.
/// </summary>
public sealed class DialogueClues : ScreenSheet
{
    const float Left = 440, Bottom = 330;       // clear of the portrait and of the speaker's name
    const float CardWidth = 410, Margin = 16;

    readonly Row cards = new()
    {
        Anchor = Anchors.BottomLeft, Offset = new(Left, Bottom), Spacing = 20, Align = Anchors.StretchLeft,
        Active = false,
    };

    public DialogueClues() : base("DialogueClues")
    {
        Anchor = Anchors.Bottom;
        BlocksPointer = false;
        Add(cards);
        Add(new View(this));
    }

    static Panel CreateCard(Clue clue)
    {
        float width = CardWidth - 2 * Margin;
        var picture = new Image(clue.GetSprite())
        {
            Size = CluesPage.LargePicture * (width / CluesPage.LargePicture.X), IsHitTarget = false,
        };
        return new(clue.name)
        {
            Width = CardWidth,
            Children =
            [
                new Column
                {
                    Anchor = Anchors.Fill, Padding = new(Margin), Spacing = 8, Align = Anchors.StretchTop,
                    Children = [picture, new BodyText(clue.description) { FontSize = 25 }],
                },
            ],
        };
    }

    void Show(Clue[] clues)
    {
        if (clues.Length == 0)
        {
            if (cards is { Active: true, IsLeaving: false }) cards.Fold();
            return;
        }

        Tween.FinishAll(cards);
        foreach (var card in cards.Children.ToArray()) card.Destroy();
        foreach (var clue in clues) cards.Add(CreateCard(clue));
        cards.Unfold();
    }

    /// <summary>Follows the lines of the story's dialogues.</summary>
    sealed class View(DialogueClues sheet) : DialogueView
    {
        readonly ScriptableToggle isBoxOpen = CMSManager.Get<ScriptableToggle>("toggle_IsDialogBoxOpen");

        public override void RunLine(LocalizedLine line, Action finished)
        {
            sheet.Show([.. CMSManager.GetAtomsOfType<Clue>().Where(clue => line.Tags.Contains(clue.name))]);
            finished();
        }

        public override void DialogueComplete() => Clear();

        protected override void OnStarted()
        {
            DialogManager.Instance!.SubscribeToRunner(this);
            isBoxOpen.onOff += Clear;
        }

        protected override void OnDestroyed()
        {
            DialogManager.Instance?.UnsubscribeFromRunner(this);
            isBoxOpen.onOff -= Clear;
        }

        void Clear() => sheet.Show([]);
    }
}
