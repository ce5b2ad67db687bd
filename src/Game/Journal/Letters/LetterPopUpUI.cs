using Framework;

namespace Game;

/// <summary>The pop-up in which a letter unfolds when it comes, or is opened again.</summary>
public sealed class LetterPopUpUI : StoryPopUpDisplay<Letter>
{
    const float LargeUIWidth = 960;

    readonly LetterSheet sheet;

    public LetterPopUpUI() : this(new LetterSheet()) { }

    LetterPopUpUI(LetterSheet sheet) : base("LetterPopUp", sheet)
    {
        this.sheet = sheet;
        sheet.Add(ObjectAdjuster.ForMobileUI(new SetRectWidth(LargeUIWidth)));
    }

    protected override string Sound => "sound_Newspaper";

    protected override void Setup() => Letter.OnLetterOpened += QueueElement;
    protected override void Dispose() => Letter.OnLetterOpened -= QueueElement;

    protected override void ApplyElement(Letter letter) => sheet.Show(letter);
}
