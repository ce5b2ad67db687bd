using System.Text.Json.Nodes;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Year;

/// <summary>
/// Notes which dialogues and pop-up cards a game shows to its player for the first time. Whoever ends the game in the
/// middle may see some of them twice.
/// </summary>
sealed class ReadingDiary
{
    readonly HashSet<string> seen = [];
    readonly List<string> news = [];

    public ReadingDiary(GameHost game) => game.OnFrame += Observe;

    /// <summary>Whether a pop-up card is open.</summary>
    public static bool IsCardOpen => CMSManager.Get<ScriptableToggle>("toggle_PopUps").on;

    /// <summary>Returns what was new since the last call, in the order in which it was shown.</summary>
    public JsonArray TakeNews()
    {
        var entry = new JsonArray([.. news.Select(static line => (JsonNode)line)]);
        news.Clear();
        return entry;
    }

    void Observe()
    {
        if (!GameInitializerManaged.initialized) return;

        if (DialogManager.IsDialogRunning && DialogManager.Instance!.currentDialogSnippet is { } snippet)
            Note(snippet.nodeName);
        if (!IsCardOpen) return;

        foreach (var window in World.GetAll<LocalUIManager>(activeOnly: true))
        {
            if (window is IPopUpDisplay && !window.IsLeaving) Note($"{window.Name}: {GetText(window)}");
        }
    }

    void Note(string line)
    {
        if (seen.Add(line)) news.Add(line);
    }

    static string GetText(UIObject window) =>
        string.Join(' ', window.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText));
}
