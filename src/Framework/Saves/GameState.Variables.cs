using Engine;

namespace Framework;

// The named variables of dialogue scripts, conditions and effects. A flag is stored as an integer: the day on which it
// was set, or -1 for false. Every integer above 0 therefore reads as true.
public sealed partial class GameState
{
    static readonly Dictionary<string, List<Action>> subscribedActions = [];

    /// <summary>Raised after every change of a game state variable, with the variable's name.</summary>
    public static event Action<string>? onKeywordChanged;

    public static bool Contains(string key) => ContainsInt(key) || ContainsString(key);
    public static bool ContainsInt(string key) => Instance.intDictionary.ContainsKey(key);
    public static bool ContainsString(string key) => Instance.stringDictionary.ContainsKey(key);

    public static int GetInt(string key, int fallback = 0) => Instance.intDictionary.GetValueOrDefault(key, fallback);

    /// <summary>Reads a number variable of the run. Returns false if it is not set, or if no run is loaded.</summary>
    public static bool TryGetIntSave(string key, out int value)
    {
        value = 0;
        return IsSetup && Instance.intDictionary.TryGetValue(key, out value);
    }

    public static bool GetBool(string key, bool fallback = false)
    {
        WarnIfAmbiguous(key, ContainsString(key));
        return Instance.intDictionary.TryGetValue(key, out int value) ? value > 0 : fallback;
    }

    public static string GetString(string key, string fallback = "")
    {
        WarnIfAmbiguous(key, ContainsInt(key));
        return Instance.stringDictionary.GetValueOrDefault(key, fallback);
    }

    public static void SetInt(string key, int value)
    {
        WarnIfAmbiguous(key, ContainsString(key));
        if (Instance.intDictionary.TryGetValue(key, out int before) && before == value) return;

        Instance.intDictionary[key] = value;
        NotifyChanged(key);
    }

    public static void AddToInt(string key, int delta)
    {
        WarnIfAmbiguous(key, ContainsString(key));
        Instance.intDictionary[key] = unchecked(GetInt(key) + delta);
        NotifyChanged(key);
    }

    public static void SetBool(string key, bool value) => SetInt(key, value ? Date.Today.TotalDays : -1);

    /// <summary>Sets a text variable of the run. An empty text removes the variable.</summary>
    public static void SetString(string key, string value)
    {
        if (key == "") return;

        WarnIfAmbiguous(key, ContainsInt(key));
        if (Instance.stringDictionary.GetValueOrDefault(key) == value) return;

        if (value == "") Instance.stringDictionary.Remove(key);
        else Instance.stringDictionary[key] = value;
        NotifyChanged(key);
    }

    /// <summary>
    /// Subscribes an action to the changes of a game state variable and to the loading of a run. Subscribing the same
    /// action twice has no further effect.
    /// </summary>
    public static void SubscribeAction(string key, Action action)
    {
        if (!subscribedActions.TryGetValue(key, out var actions)) subscribedActions[key] = [action];
        else if (!actions.Contains(action)) actions.Add(action);
    }

    public static void UnSubscribeAction(string key, Action action)
    {
        if (!subscribedActions.TryGetValue(key, out var actions)) return;

        actions.Remove(action);
        if (actions.Count == 0) subscribedActions.Remove(key);
    }

    static void NotifyChanged(string key)
    {
        onKeywordChanged.InvokeSafely(key, key);
        InvokeAction(key);
    }

    /// <summary>Calls the actions subscribed to a variable, the latest subscriber first.</summary>
    static void InvokeAction(string key)
    {
        if (!subscribedActions.TryGetValue(key, out var actions)) return;

        foreach (var action in Enumerable.Reverse(actions).ToArray()) action.InvokeSafely(key);
    }

    static void WarnIfAmbiguous(string key, bool isInOtherTable)
    {
        if (!isInOtherTable) return;

        Log.Warning($"[GameState] The key {key} is stored in the String and the Int Dictionary. "
            + "This might be game breaking.");
    }
}
