using Engine;

namespace Game;

/// <summary>
/// One run of the game: a header, and its lasting objects, one of each kind. As a document it holds their texts; when it is
/// played it holds the objects themselves.
/// </summary>
public sealed class GameSave
{
    /// <summary>Below that of the player's files.</summary>
    public const string SaveDirectory = "Saves";

    const float LongestFrame = 1;           // the machine was asleep, nobody played
    static readonly Lazy<KindRegistry> kinds = new(static () => new(typeof(GameSave).Assembly));

    // The document, in the order in which it is written.
    public int id = 1;
    [FormerName("_saveDict")] public Dictionary<string, string> _saveStringDict = [];     // the text of each object, by its name
    public Dictionary<string, string> _typeDict = [];           // and its kind
    public string gameVersion = "";
    public long lastEdited;
    public Date currentDate = Date.StartDate;
    public int secondsPlayed;
    public string startScene = SceneLoader.STOCKING_SCREEN_SCENE;

    readonly Dictionary<Type, Saveable> objects = [];
    Saveable[] captured = [];               // copies of them that are no text yet
    double secondsPlayedExactly;
    GameSave? staged;                       // the latest moment that was to be saved
    Task<int>? question;

    /// <summary>The run that is being played.</summary>
    public static GameSave? Instance { get; set; }

    /// <summary>The next start takes this one, whatever lies on the disk.</summary>
    [field: CarriedOver("it is handed to the next start")] public static GameSave? ReloadGameSave { get; set; }

    /// <summary>Where it was read.</summary>
    public string FilePath { get; set; } = "UNKNOWN";

    public DateTime SavedAt => DateTime.FromBinary(lastEdited);
    public bool IsFromDemo => gameVersion.Contains("Demo", StringComparison.Ordinal);

    /// <summary>The file of a slot.</summary>
    public static string ToSaveFile(int id) => $"{SaveDirectory}/ReleaseSave{(id == 1 ? "" : id)}.save";

    public bool Contains<T>() where T : Saveable => objects.ContainsKey(typeof(T));

    public T GetOrAddSavable<T>() where T : Saveable, new()
    {
        if (objects.TryGetValue(typeof(T), out var found)) return (T)found;
        var added = new T();
        objects[typeof(T)] = added;
        added.OnPreLoad();
        added.OnPostLoad();
        return added;
    }

    /// <summary>The run as it is at this moment, in a copy that nobody plays: turning it into text can take its time on another thread.</summary>
    public GameSave Capture()
    {
        var now = DateTime.Now > SavedAt ? DateTime.Now : SavedAt.AddTicks(1);      // the newest save is played, also after the clock was set back
        (gameVersion, lastEdited, currentDate, secondsPlayed) = (Program.Version, now.ToBinary(), Date.Today, (int)secondsPlayedExactly);
        var copy = Snapshot.Of(this);
        copy.captured = [.. objects.Values.Select(Copy)];
        return copy;
    }

    /// <summary>Of a run that is being played: as it was read.</summary>
    public string ToText() => SaveJson.Write(captured.Length > 0 ? WithObjects(captured) : this, pretty: true);

    /// <summary>The same document with these objects in it.</summary>
    public GameSave WithObjects(IEnumerable<Saveable> saveables)
    {
        _saveStringDict = saveables.ToDictionary(static one => KindRegistry.NameOf(one.GetType()), static one => SaveJson.Write<object>(one));
        _typeDict = _saveStringDict.Keys.ToDictionary(static name => name);
        return this;
    }

    /// <summary>
    /// Makes this the run that is played. All of it can be read, or nothing happens: half a run would be saved as half a run.
    /// </summary>
    public async Task<bool> TryDeserialize()
    {
        Saveable[] read;
        try { read = await Task.Run(ReadObjects); }
        catch (Exception error)
        {
            Log.Error($"[GameSave]Deserializing failed. ID: {id} \nPath: {FilePath} \nError: {error.Message} ");
            return false;
        }
        foreach (var saveable in read) objects[saveable.GetType()] = saveable;
        Instance = this;
        foreach (var saveable in read) Log.Guard(saveable, static one => one.OnPreLoad());
        foreach (var saveable in read) Log.Guard(saveable, static one => one.OnPostLoad());
        secondsPlayedExactly = secondsPlayed;
        GameInitializerManaged.OnUpdate += UpdateTime;
        return true;
    }

    /// <summary>
    /// Writes the run as it is at this moment; how long the disk takes does not hold up the game. Ends when it is safe, or when
    /// the player has decided to go on without that. The last save stays until the new one is complete.
    /// </summary>
    public async Task StageAndSaveAllLoadedInstances()
    {
        Log.Message("Started saving...");
        staged = null;
        do
        {
            try
            {
                staged ??= Capture();       // another try writes the same moment: by then the game may be in the middle of a day
                if (!await ManagedFileSystem.FileHandler.WriteFileAsync(ToSaveFile(id), staged.ToText)) continue;
                Log.Message("Finished saving.");
                return;
            }
            catch (Exception error) { Log.Exception(nameof(GameSave), error); }
        }
        while (await IsToTryAgain());
    }

    /// <summary>Saves where the run may be left as it is: not in the middle of a day, nor while a scene is loading.</summary>
    public static async Task TrySave()
    {
        if (SceneLoader.IsSavingScene && SceneLoader.LoadingState == SceneLoader.SceneLoadingState.SceneLoaded) await Instance!.StageAndSaveAllLoadedInstances();
        else Log.Message("[GameSave] Did not save.");
    }

    Saveable[] ReadObjects()
    {
        Saveable[] read = [.. _saveStringDict.Select(ReadObject)];
        foreach (var one in read) Snapshot.Of(one);         // the first time takes longest, and this is the better moment for it
        return read;
    }

    Saveable ReadObject(KeyValuePair<string, string> entry) =>
        SaveJson.Read(entry.Value, kinds.Value.Find(typeof(Saveable), _typeDict.GetValueOrDefault(entry.Key, entry.Key))) as Saveable
        ?? throw new InvalidDataException($"{entry.Key} is empty.");

    static Saveable Copy(Saveable saveable)
    {
        saveable.OnPreSave();
        var copy = Snapshot.Of(saveable);
        saveable.OnPostSave();
        return copy;
    }

    /// <summary>However many saves fail at once, the player answers one question.</summary>
    async Task<bool> IsToTryAgain()
    {
        Log.Error($"[GameSave] The run in slot {id} could not be saved.");
        question ??= SaveManager.ShowAlert("Error_Save", "Error_Try_Again", "Error_Go_On");
        int answer = await question;
        question = null;
        return answer == 0;
    }

    void UpdateTime()
    {
        if (Clock.Delta <= LongestFrame) secondsPlayedExactly += Clock.Delta;
    }
}
