namespace Game;

/// <summary>The occasions on which a dialogue can be played.</summary>
[Flags]
public enum DialogLayer { InShop = 1, ClickedByPlayer = 2, Background = 4, UIOnly = 8, Cutscene = 16 }

/// <summary>The part of the day and the occasion for which a dialogue is chosen.</summary>
public record struct DialogContext(AppearTime appearTime, DialogLayer dialogLayer)
{
    public AppearTime appearTime = appearTime;
    public DialogLayer dialogLayer = dialogLayer;

    /// <summary>The context of dialogues that are texts on a screen, such as a page of the journal.</summary>
    public static DialogContext CreateUIContext() => new(AppearTime.Any, DialogLayer.UIOnly);

    public static DialogContext FromCurrentTime(DialogLayer layer) => new(AppearTimeUtility.GetCurrentTime(), layer);
}
