using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue commands about the dialogue itself: its box, the speaker's portrait, fades of the whole screen, and
/// scripted sequences of the scene's objects. Waits are in seconds of game time. The commands about any other subject
/// stand with that subject, in a class named after it, such as <see cref="MoneyCommands"/>. A parameter that takes a
/// name says of what, with a <see cref="NameAttribute"/>.
/// </summary>
public static class DialogueCommands
{
    /// <summary>The name of the toggle that keeps the player from acting, besides the dialogue box.</summary>
    const string BlockingToggle = "toggle_IsMainDialogBlocking True False";

    static DialogViewMain View => UIManager.GetScreen<DialogBox>().View;

    /// <summary>Chooses the emotion with which the speaker's portrait appears from the next line on.</summary>
    [DialogueCommand]
    public static void SetEmotion([EmotionName] string emotion) => CharacterPortrait.ScheduleEmotion(emotion);

    /// <summary>Has the dialogue choose the splice to play at its end anew, as the script has changed things.</summary>
    [DialogueCommand]
    public static void RefreshPost() => DialogManager.Instance?.TryRepollPostSplice();

    /// <summary>Hides the dialogue box until the next line.</summary>
    [DialogueCommand]
    public static void HideDialog() => View.Hide();

    /// <summary>Hides the dialogue box until the next line, and waits until it is gone.</summary>
    [DialogueCommand]
    public static IEnumerator HideDialogAwaited() => View.HideWithWait();

    /// <inheritdoc cref="HideDialogAwaited"/>
    [DialogueCommand]
    public static IEnumerator AwaitHideDialog() => View.HideWithWait();

    /// <summary>Hides the dialogue box until the next line, and waits.</summary>
    [DialogueCommand]
    public static IEnumerator HideDialogAndWait(float duration)
    {
        View.Hide();
        yield return new Seconds(duration);
    }

    /// <summary>
    /// Hides the HUD and the visitors' offers and keeps visitors from speaking, also while the dialogue box is hidden.
    /// The end of the dialogue undoes it.
    /// </summary>
    [DialogueCommand]
    public static void DisableInteraction() => EventCommands.SetToggle(BlockingToggle, true);

    /// <summary>Undoes <see cref="DisableInteraction"/>.</summary>
    [DialogueCommand]
    public static void EnableInteraction() => EventCommands.SetToggle(BlockingToggle, false);

    /// <summary>
    /// Hides the dialogue box and fades the screen to black. It clears at the latest when the dialogue is over.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator FadeOut()
    {
        yield return View.HideWithWait();

        DialogManager.onDialogComplete -= ClearScreen;
        DialogManager.onDialogComplete += ClearScreen;
        yield return UIManager.fadeToBlackPanel.FadeToBlackRoutine();
    }

    /// <summary>Fades the screen from black.</summary>
    [DialogueCommand]
    public static IEnumerator FadeIn()
    {
        DialogManager.onDialogComplete -= ClearScreen;
        yield return UIManager.fadeToBlackPanel.FadeFromBlackRoutine();
    }

    /// <summary>Fades the screen from black if <see cref="FadeOut"/> has left it so.</summary>
    public static void ClearScreen()
    {
        DialogManager.onDialogComplete -= ClearScreen;
        if (UIManager.fadeToBlackPanel.Active) UIManager.fadeToBlackPanel.StartFadeFromBlack();
    }

    /// <summary>Hides the dialogue box and starts the sequences of a name, without waiting for them.</summary>
    [DialogueCommand]
    public static void Emote([EmoteName] string name)
    {
        View.Hide();
        EmoteManager.TriggerEmoteInstant(name);
    }

    /// <summary>Hides the dialogue box and plays the sequences of a name to their end.</summary>
    [DialogueCommand]
    public static IEnumerator AwaitEmote([EmoteName] string name)
    {
        yield return View.HideWithWait();
        yield return EmoteManager.TriggerEmote(name);
    }

    [DialogueCommand]
    public static void StopEmote([EmoteName] string name) => EmoteManager.StopEmote(name);
}
