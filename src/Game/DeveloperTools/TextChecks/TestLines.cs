using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Game;

/// <summary>Looks up single lines of the dialogue scripts, and shows them to translators.</summary>
public static partial class TestLines
{
    /// <summary>The occasions of the dialogues that the player sees in the dialogue box.</summary>
    public const DialogLayer thisLayer = DialogLayer.InShop | DialogLayer.ClickedByPlayer | DialogLayer.Cutscene;

    /// <summary>The dialogue scripts of the running game.</summary>
    public static DialogueProject Project => DialogManager.Instance!.dialogueRunner.Project;

    /// <summary>
    /// Returns a line in the current language. A line without a translation is returned as the script has it, and an
    /// unknown one without text.
    /// </summary>
    public static LocalizedLine GetLocalizedLine(string lineId)
    {
        bool isTranslated = LocalizationManager.TryGetValue(lineId, out var variants);
        return new(lineId, isTranslated ? variants![0] : Project.GetText(lineId), [], Project.GetTags(lineId));
    }

    /// <summary>Returns whether a line is spoken over the speaker's head, and not in the dialogue box.</summary>
    public static bool IsLocal(this LocalizedLine line) => line.Tags.Contains(LocalDialogView.LOCAL_TAG);

    /// <summary>
    /// Turns a copied text into the id of a line, such as "line:0a1b2c3d". Returns false and warns if it is none.
    /// </summary>
    public static bool TryCleanUpLineID(ref string text)
    {
        text = text.Replace("#", "").Replace(" ", "").Trim();
        if (!text.StartsWith("line:", StringComparison.Ordinal)) text = "line:" + text;

        bool isLineId = LineIdPattern().IsMatch(text);
        if (!isLineId) Log.Warning($"{text} is not a line ID");
        return isLineId;
    }

    /// <summary>
    /// Shows a line where it belongs: in the dialogue box until the player goes on, or over a head. A running dialogue
    /// would never end if its line were replaced, so nothing is shown then.
    /// </summary>
    public static void Show(LocalizedLine line)
    {
        if (line.IsLocal()) new LocalDialogLine(line).PlayInTestDialogBubble();
        else if (DialogManager.IsDialogRunning) Log.Warning("Dialog is already running, can't show another line");
        else UIManager.GetScreen<DialogBox>().View.RunLine(line, static () => { });
    }

    [GeneratedRegex("^line:[0-9a-fA-F]{6,8}$")]
    private static partial Regex LineIdPattern();
}
