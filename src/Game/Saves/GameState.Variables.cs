using Engine;

namespace Game;

/// <summary>
/// What scripts, conditions and effects remember by name. A flag is a number too: the day it was set, or -1 when it is not,
/// so every number above 0 also reads as true.
/// </summary>
public sealed partial class GameState
{
    static readonly Dictionary<string, List<Action>> subscribedActions = [];

    /// <summary>After every change of a variable, with its name.</summary>
    public static event Action<string>? onKeywordChanged;

    public static bool Contains(string key) => ContainsInt(key) || ContainsString(key);
    public static bool ContainsInt(string key) => Instance.intDictionary.ContainsKey(key);
    public static bool ContainsString(string key) => Instance.stringDictionary.ContainsKey(key);

    public static int GetInt(string key, int otherwise = 0) => Instance.intDictionary.GetValueOrDefault(key, otherwise);

    public static bool GetBool(string key, bool otherwise = false)
    {
        WarnIf(ContainsString(key), key);
        return Instance.intDictionary.TryGetValue(key, out int value) ? value > 0 : otherwise;
    }

    public static string GetString(string key, string otherwise = "")
    {
        WarnIf(ContainsInt(key), key);
        return Instance.stringDictionary.GetValueOrDefault(key, otherwise);
    }

    public static void SetInt(string key, int value)
    {
        WarnIf(ContainsString(key), key);
        if (Instance.intDictionary.TryGetValue(key, out int before) && before == value) return;
        Instance.intDictionary[key] = value;
        Announce(key);
    }

    public static void AddToInt(string key, int delta)
    {
        WarnIf(ContainsString(key), key);
        Instance.intDictionary[key] = unchecked(GetInt(key) + delta);
        Announce(key);
    }

    public static void SetBool(string key, bool value) => SetInt(key, value ? Date.Today.TotalDays : -1);

    /// <summary>An empty text takes the variable away.</summary>
    public static void SetString(string key, string value)
    {
        if (key == "") return;
        WarnIf(ContainsInt(key), key);
        if (Instance.stringDictionary.GetValueOrDefault(key) == value) return;
        if (value == "") Instance.stringDictionary.Remove(key);
        else Instance.stringDictionary[key] = value;
        Announce(key);
    }

    /// <summary>Calls back when the variable changes, and when another run is loaded. A second subscription of the same changes nothing.</summary>
    public static void SubscribeAction(string key, Action action)
    {
        if (!subscribedActions.TryGetValue(key, out var actions)) subscribedActions[key] = actions = [];
        if (!actions.Contains(action)) actions.Add(action);
    }

    public static void UnSubscribeAction(string key, Action action)
    {
        if (subscribedActions.TryGetValue(key, out var actions) && actions.Remove(action) && actions.Count == 0) subscribedActions.Remove(key);
    }

    /// <summary>A variable as something to listen to.</summary>
    public static IUpdatable ObserveVariable(string key) => new Variable(key);

    static void Announce(string key)
    {
        onKeywordChanged.InvokeSafely(key, key);
        InvokeAction(key);
    }

    /// <summary>The last to subscribe is called first.</summary>
    static void InvokeAction(string key)
    {
        if (!subscribedActions.TryGetValue(key, out var actions)) return;
        foreach (var action in Enumerable.Reverse(actions).ToArray()) action.InvokeSafely(key);
    }

    static void WarnIf(bool isAmbiguous, string key)
    {
        if (isAmbiguous) Log.Warning($"[GameState] The key {key} is stored in the String and the Int Dictionary. This might be game breaking.");
    }

    sealed class Variable(string key) : IUpdatable
    {
        public void Setup(Action changed) => SubscribeAction(key, changed);
        public void Dispose(Action changed) => UnSubscribeAction(key, changed);
    }
}
