using Engine;

namespace Framework;

/// <summary>One save file found at start-up (main, backup or archived), with the verdict on how sound it is.</summary>
sealed class SaveCopy
{
    const int NoSlot = 0;

    /// <summary>Save times from this date on count as damage, since no later save could rank above them.</summary>
    static readonly DateTime implausibleTime = new(9000, 1, 1);

    /// <summary>Parses and checks the header of a save file. Never throws: a bad file gives an unusable copy.</summary>
    public SaveCopy(StoredFile file)
    {
        FilePath = file.Path;
        Slot = SaveManager.Slots.FirstOrDefault(slot => IsNamedAfter(slot, file.Path), NoSlot);
        Integrity = JsonChecksum.Verify(file.Text);
        ContentHash = JsonChecksum.Hash(file.Text);

        try
        {
            var save = Parse(file.Text);
            Slot = save.id;

            // The first demo was another game, so its saves are not offered.
            bool isFromFirstDemo = save.IsFromDemo && !save.gameVersion.Contains("NewDemo", StringComparison.Ordinal);
            if (!isFromFirstDemo) Save = save;
        }
        catch (Exception error)
        {
            Log.Warning($"[SaveManager] Found broken save at {FilePath}\n Error: {error.Message}");
            Reject();
        }
    }

    public string FilePath { get; }

    /// <summary>The slot that the save file belongs to, or 0 if neither its name nor its content tells.</summary>
    public int Slot { get; }

    /// <summary>The parsed save document, or null if it cannot be played.</summary>
    public GameSave? Save { get; private set; }

    public Integrity Integrity { get; set; }

    /// <summary>A hash of the save document, equal for files with the same content.</summary>
    public ulong ContentHash { get; }

    /// <summary>
    /// The universal time at which the file says it was saved, or the earliest time if that is unknown.
    /// </summary>
    public DateTime SavedAt { get; private set; }

    /// <summary>Whether the save file can be played and shows no sign of damage.</summary>
    public bool IsSound => Save is not null && Integrity != Integrity.Damaged;

    public bool IsFromLaterVersion => Save is { IsFromLaterVersion: true };
    public bool IsArchived => SaveArchive.IsArchiveOf(Slot, FilePath);

    /// <summary>Returns whether a path has the name of a slot's main file, backup or archived copies.</summary>
    public static bool IsNamedAfter(int slot, string path) =>
        Path.GetFileName(path) == Path.GetFileName(GameSave.ToSaveFile(slot)) || SaveArchive.IsArchiveOf(slot, path);

    /// <summary>Marks the save file as one that cannot be played.</summary>
    public void Reject()
    {
        Save = null;
        Integrity = Integrity.Damaged;
    }

    GameSave Parse(string text)
    {
        var save = SaveJson.Read<GameSave>(text) ?? throw new InvalidDataException("The document is null.");
        save.FilePath = FilePath;

        // The run of another slot under this slot's name must not compete with either slot's own copies.
        if (Slot != NoSlot && save.id != Slot)
        {
            Integrity = Integrity.Damaged;
            save.id = Slot;
        }

        if (!IsPlausibleTime(save.lastEdited))
        {
            Integrity = Integrity.Damaged;
            save.lastEdited = 0;
        }
        if (save.lastEdited != 0) SavedAt = save.LastEdited.ToUniversalTime();

        SaveValidator.Validate(save);
        if (!save.HasEntryFor<GameState>()) throw new InvalidDataException("The document holds no game state.");

        if (Integrity == Integrity.Unverified && !IsComplete(save, text)) Integrity = Integrity.Damaged;
        return save;
    }

    /// <summary>Returns whether a save document has no unknown member and holds every object that it lists.</summary>
    static bool IsComplete(GameSave save, string text) =>
        SaveJson.TryRead<GameSave>(text, out _, isStrict: true)
        && save._typeDict.Keys.All(save._saveStringDict.ContainsKey);

    static bool IsPlausibleTime(long binary)
    {
        try
        {
            return DateTime.FromBinary(binary) < implausibleTime;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }
}
