using Engine;

namespace Framework;

/// <summary>
/// The save of one run: a header and one persistent object of each class. As a document it holds each object's JSON
/// text; once it has been loaded with <see cref="TryDeserialize"/> it holds the live objects as well.
/// </summary>
public sealed class GameSave : IRangeChecked
{
    /// <summary>Name of the saves folder inside the data folder.</summary>
    public const string SaveDirectory = "Saves";

    public const string Extension = ".save";

    /// <summary>A frame longer than this many seconds is no play time: the machine was asleep.</summary>
    const float MaxCountedFrameTime = 1;

    // The members of the document, in the order in which they are written.
    public int id = 1;                                              // the slot
    [FormerName("_saveDict")]
    public Dictionary<string, string> _saveStringDict = [];         // JSON text by object name
    public Dictionary<string, string> _typeDict = [];               // type name by object name
    public string gameVersion = "";
    public long lastEdited;                                         // a DateTime in its binary form
    public Date currentDate = Date.StartDate;
    public int secondsPlayed;
    public string startScene = SceneLoader.STOCKING_SCREEN_SCENE;

    readonly Dictionary<Type, Saveable> liveObjects = [];
    Saveable[] capturedObjects = [];        // in a snapshot: the copies that are still to be serialized
    double exactSecondsPlayed;
    GameSave? stagedSnapshot;               // the latest state that was to be saved
    Task<int>? retryQuestion;

    /// <summary>The save of the run that is being played, or null before one has been loaded.</summary>
    public static GameSave? Instance { get; set; }

    /// <summary>A save that the next start loads in place of those on the disk.</summary>
    [field: CarriedOver("it is handed to the next start")]
    public static GameSave? ReloadGameSave { get; set; }

    /// <summary>Raised before the run is copied for a save, while its objects may still change each other.</summary>
    public static event Action? OnBeforeWritingToFile;

    /// <summary>The full path of the file from which the save was read.</summary>
    public string FilePath { get; set; } = "UNKNOWN";

    /// <summary>Whether the run has never been saved.</summary>
    public bool IsNew => lastEdited == 0;

    public DateTime LastEdited => DateTime.FromBinary(lastEdited);
    public bool IsFromDemo => gameVersion.Contains("Demo", StringComparison.Ordinal);

    /// <summary>
    /// Whether a later version of the game has saved the run, and may have put something into it that this one would
    /// lose. Only the first two numbers of a version count, see docs/release.md.
    /// </summary>
    public bool IsFromLaterVersion
    {
        get
        {
            // What follows the numbers is a name, as in "0.2.0 NewDemo".
            bool isVersion = Version.TryParse(gameVersion.Split(' ')[0], out var version);
            var own = Version.Parse(GameDefinition.Current.Version);
            return isVersion && (version!.Major, version.Minor).CompareTo((own.Major, own.Minor)) > 0;
        }
    }

    bool IRangeChecked.IsInRange =>
        id is >= 1 and <= SaveManager.SAVE_COUNT && secondsPlayed >= 0 && startScene != "";

    /// <summary>Returns the name of a slot's save file, relative to the data folder.</summary>
    public static string ToSaveFile(int id) => $"{SaveDirectory}/ReleaseSave{(id == 1 ? "" : id)}{Extension}";

    /// <summary>Returns whether the loaded run has a live persistent object of a class.</summary>
    public bool Contains<T>() where T : Saveable => liveObjects.ContainsKey(typeof(T));

    /// <summary>Returns whether the save document holds the text of a persistent object of a class.</summary>
    public bool HasEntryFor<T>() where T : Saveable => _saveStringDict.Keys.Any(name => FindType(name) == typeof(T));

    /// <summary>
    /// Returns the run's persistent object of a class; a missing one is created and its load hooks run.
    /// </summary>
    public T GetOrAddSavable<T>() where T : Saveable, new()
    {
        if (liveObjects.TryGetValue(typeof(T), out var found)) return (T)found;

        var added = new T();
        liveObjects[typeof(T)] = added;
        added.OnPreLoad();
        added.OnPostLoad();
        return added;
    }

    /// <summary>
    /// Updates the save's header and returns a snapshot of the run as it is now. The snapshot can be serialized on a
    /// worker thread while the game goes on.
    /// </summary>
    public GameSave Capture()
    {
        OnBeforeWritingToFile.InvokeSafely(nameof(GameSave));

        // The newest copy is the one that gets loaded, so the time must advance even if the clock was set back.
        bool isClockAhead = DateTime.UtcNow > LastEdited.ToUniversalTime();
        lastEdited = (isClockAhead ? DateTime.Now : LastEdited.AddTicks(1)).ToBinary();
        return CopyObjects();
    }

    /// <summary>
    /// Returns the run as it is at this moment as indented JSON, for a look from outside. Unlike
    /// <see cref="Capture"/>, it may be called in the middle of a shop day and does not count as a save.
    /// </summary>
    public string AsJson() => CopyObjects().ToText();

    /// <summary>
    /// Returns the save document as indented JSON. For the run being played that is the state as it was loaded;
    /// call <see cref="Capture"/> first to get the present one.
    /// </summary>
    public string ToText() =>
        SaveJson.Write(capturedObjects.Length > 0 ? WithObjects(capturedObjects) : this, pretty: true);

    /// <summary>
    /// Replaces the object texts of the save document with those of the given objects, and returns it.
    /// </summary>
    public GameSave WithObjects(IEnumerable<Saveable> saveables)
    {
        _saveStringDict = saveables.ToDictionary(
            static saveable => SaveableTypes.GetName(saveable.GetType()),
            static saveable => SaveJson.Write<object>(saveable));
        _typeDict = _saveStringDict.Keys.ToDictionary(static name => name);
        return this;
    }

    /// <summary>
    /// Builds the persistent objects of the save and makes it the current run. Returns false and drops all of them if
    /// one cannot be read, is invalid or fails in a load hook, so that half a run is never played and saved.
    /// Those that were built are disposed, which undoes what their hooks did outside the run.
    /// </summary>
    /// <param name="isStrict">Also fails if an object's text has members that would be dropped.</param>
    public async Task<bool> TryDeserialize(bool isStrict = false)
    {
        var previous = Instance;
        try
        {
            var objects = await Task.Run(() => ReadObjects(isStrict));
            foreach (var saveable in objects) liveObjects[saveable.GetType()] = saveable;

            Instance = this;
            foreach (var saveable in objects) saveable.OnPreLoad();
            foreach (var saveable in objects) saveable.OnPostLoad();
        }
        catch (Exception error)
        {
            Log.Error($"[GameSave]Deserializing failed. ID: {id} \nPath: {FilePath} \nError: {error.Message} ");
            Dispose();
            Instance = previous;
            return false;
        }

        exactSecondsPlayed = secondsPlayed;
        GameInitializerManaged.OnUpdate += UpdateTime;
        return true;
    }

    /// <summary>
    /// Unloads the run: its persistent objects are told, in their <see cref="IDisposeOrder"/>, and dropped. The save
    /// document stays. An object that fails is logged and does not stop the others.
    /// </summary>
    public void Dispose()
    {
        var objects = liveObjects.Values.OrderByDescending(static one => (one as IDisposeOrder)?.GetOrder() ?? 0);
        foreach (var saveable in objects.ToArray()) Log.Guard(saveable, static one => one.OnPreDispose());

        GameInitializerManaged.OnUpdate -= UpdateTime;
        liveObjects.Clear();
        if (Instance == this) Instance = null;
    }

    /// <summary>
    /// Saves the run as it is now, writing on a worker thread. A failure is shown to the player, who can try again if
    /// the disk was at fault. The task completes when the save is on the disk or the player has gone on without it.
    /// Nothing is saved while there are <see cref="ContentMistakes"/>.
    /// </summary>
    public async Task StageAndSaveAllLoadedInstances()
    {
        if (ContentMistakes.Found.Count > 0)
        {
            Log.Warning("The run is not saved, because there are mistakes in the content.");
            return;
        }

        Log.Message("Started saving...");
        stagedSnapshot = null;

        // Kept in one async method: compiling a second one would add a millisecond to the frame of the first save.
        do
        {
            try
            {
                // A retry writes the same snapshot: by then the game may be in the middle of a day.
                stagedSnapshot ??= Capture();
                if (await ManagedFileSystem.FileHandler.WriteFileAsync(ToSaveFile(id), stagedSnapshot.ToFileText))
                {
                    Log.Message("Finished saving.");
                    return;
                }
            }
            catch (Exception error)
            {
                // The store reports disk errors in its result, so this is a bug that a retry would only repeat.
                Log.Exception(nameof(GameSave), error);
                await SaveAlerts.Ask(Text.Key("Error_Save_Bug"), Text.Key("Error_Go_On"));
                return;
            }
        }
        while (await AskToRetry());
    }

    /// <summary>Returns a snapshot's document with its checksum. Throws if the next start would refuse it.</summary>
    string ToFileText()
    {
        SaveValidator.Validate(this);
        foreach (var saveable in capturedObjects) SaveValidator.Validate(saveable);

        string text = JsonChecksum.Append(ToText());
        _saveStringDict = [];           // the snapshot is kept, and a retry would write them again
        return text;
    }

    /// <summary>Asks the player whether to retry a failed save. Saves that fail together share one question.</summary>
    async Task<bool> AskToRetry()
    {
        Log.Error($"[GameSave] The run in slot {id} could not be saved.");
        retryQuestion ??= SaveAlerts.Ask(Text.Key("Error_Save"), Text.Key("Error_Try_Again"), Text.Key("Error_Go_On"));
        int answer = await retryQuestion;
        retryQuestion = null;
        return answer == 0;
    }

    GameSave CopyObjects()
    {
        gameVersion = GameDefinition.Current.Version;
        currentDate = Date.Today;
        secondsPlayed = (int)exactSecondsPlayed;

        var snapshot = Snapshot.Of(this);
        snapshot.capturedObjects = [.. liveObjects.Values.Select(CaptureObject)];
        return snapshot;
    }

    Saveable[] ReadObjects(bool isStrict)
    {
        GameDefinition.Current.Upgrade(this);
        Saveable[] objects = [.. _saveStringDict.Select(entry => ReadObject(entry.Key, entry.Value, isStrict))];

        // The first snapshot of a class is the slow one. Here, on a worker thread, it costs no frame.
        Snapshot.Of(this);
        Snapshot.Of(objects);
        return objects;
    }

    Saveable ReadObject(string name, string text, bool isStrict)
    {
        var type = FindType(name) ?? throw new InvalidDataException($"Type of {name} could not be found!");
        object saveable = SaveJson.Read(text, type, isStrict) ?? throw new InvalidDataException($"{name} is null.");
        SaveValidator.Validate(saveable);
        return (Saveable)saveable;
    }

    Type? FindType(string objectName) =>
        SaveableTypes.Find(_typeDict.GetValueOrDefault(objectName, objectName)) ?? SaveableTypes.Find(objectName);

    static Saveable CaptureObject(Saveable saveable)
    {
        saveable.OnPreSave();
        var copy = Snapshot.Of(saveable);
        saveable.OnPostSave();
        return copy;
    }

    void UpdateTime()
    {
        if (Clock.Delta <= MaxCountedFrameTime) exactSecondsPlayed += Clock.Delta;
    }
}
