/*
 * Draws a whole trial in the constructor, which alters an in-memory copy of the intact files, and
 * carries it out in Run, which writes that copy to a folder and starts the game there three times.
 * The first start plays on and saves; the other two, with and without the cloud, must both load
 * that save. Each broken expectation raises a HarmException with its outcome, so reaching the end
 * of Run means that only the question of whether the player was told remains.
 */
using System.Text;
using Engine;
using Framework;
using Game.Tests;

namespace Damage;

/// <summary>
/// Damages the cloud's copies of the runs and its manifest at random, partly after another machine has played on. The
/// game must start, play on and save as ever, and no run of this machine may be lost, whichever copy the player keeps.
/// </summary>
sealed class CloudTrial : ITrial
{
    const string Manifest = $"{IntactFiles.Cloud}/cloud_save_manifest";

    /// <summary>How long the other machine has played, in seconds.</summary>
    const int OtherMachinesTime = 1000;

    static readonly string[] hostileNames =
    [
        "", ".", "..", "/", "../outside.save", "Saves/../../outside.save", "Saves/ReleaseSave.save/", "Saves",
        "prefs.json", "Saves\\ReleaseSave.save", "Saves/ReleaseSave.save", "Saves/ReleaseSave2.save",
    ];

    /// <summary>
    /// These go into the JSON unquoted, so some have the wrong type, and 99999999999 exceeds a
    /// 32-bit integer.
    /// </summary>
    static readonly string[] hostileTimes = ["-1", "0", "2147483647", "1e9", "\"7\"", "null", "[]", "99999999999"];

    readonly IntactFiles intact;
    readonly Random random;
    /// <summary>
    /// The dictionary is a copy, but its arrays are shared with the intact files. Replace an entry;
    /// writing into its bytes would spoil the reference.
    /// </summary>
    readonly Dictionary<string, byte[]> files;
    readonly int slot;
    readonly ConflictChoice choice;

    public CloudTrial(IntactFiles intact, Random random)
    {
        this.intact = intact;
        this.random = random;
        files = new(intact.FilesWithCloud);
        slot = random.Next(1, SaveManager.SAVE_COUNT + 1);
        choice = (ConflictChoice)random.Next(2);

        bool hasOtherMachine = random.Next(3) > 0;
        // This comes before the damage: it parses the manifest and overwrites the slot's cloud
        // copy, so it would fail on a damaged manifest or undo damage to the copy.
        if (hasOtherMachine) PlayOnElsewhere();
        string damage = random.Next(10) switch
        {
            0 => "nothing",
            < 4 => Damage(Manifest),
            < 6 => WriteHostileManifest(),
            < 8 => Damage(GetCloudCopy(slot)),
            _ => DamageWithin(GetCloudCopy(slot)),
        };
        Description = $"playing slot {slot}, {choice}{(hasOtherMachine ? ", played on elsewhere" : "")}, {damage}";
    }

    public string Description { get; }

    public Outcome Run(string folder)
    {
        IntactFiles.WriteFolder(folder, files);

        string savedState;
        bool wasTold;
        using (var game = new GameRun(folder, slot, hasCloud: true, choice))
        {
            // Once the player has chosen the cloud's copy, a different run is legitimate, so only
            // the other case is compared.
            bool isIntact = game.HasChosenCloud || game.RunState == intact.RunStates[slot];
            HarmException.ThrowIf(!isIntact, Outcome.SilentLoss, "something else was loaded");

            bool areAllListed = SaveManager.Slots.All(SaveManager.HasSlotAvailableSave);
            HarmException.ThrowIf(!areAllListed, Outcome.SilentLoss, "a slot is missing");

            wasTold = game.WasPlayerTold || game.QuestionCount > 0;
            game.PlayOnAndSave();
            savedState = game.RunState;
        }

        // The runs of this machine, as they were before the cloud was asked.
        IntactFiles.CheckKept(folder, intact.Files.Where(static file => IsRun(file.Key)));
        foreach (bool hasCloud in (bool[])[true, false])
        {
            // Each game is disposed at the end of its pass, before the next one opens the same
            // folder.
            using var next = new GameRun(folder, slot, hasCloud);
            string difference = RunAccount.FindDifference(savedState, next.RunState);
            HarmException.ThrowIf(difference != "", Outcome.GoodCopyIgnored, $"another save was loaded: {difference}");
        }
        return wasTold ? Outcome.PlayerTold : Outcome.Unnoticed;
    }

    static bool IsRun(string name) => SaveManager.Slots.Any(slot => GameSave.ToSaveFile(slot) == name);

    /// <summary>
    /// The cloud keeps its files flat: "Saves/ReleaseSave.save" becomes "Saves_ReleaseSave_save" in
    /// the cloud's folder.
    /// </summary>
    static string GetCloudCopy(int slot) =>
        $"{IntactFiles.Cloud}/{GameSave.ToSaveFile(slot).Replace('/', '_').Replace('.', '_')}";

    /// <summary>Brings the cloud's copy of the slot, and the manifest, to where another machine would have.</summary>
    void PlayOnElsewhere()
    {
        string text = Encoding.UTF8.GetString(intact.Files[GameSave.ToSaveFile(slot)]);
        var save = SaveJson.Read<GameSave>(text)!;
        save.secondsPlayed += OtherMachinesTime;
        // Play time and edit time advance by the same 1000 seconds, so the copy is consistent in
        // itself.
        save.lastEdited = save.LastEdited.AddSeconds(OtherMachinesTime).ToBinary();
        SetCloudText(GetCloudCopy(slot), JsonChecksum.Append(save.ToText()));

        var manifest = SaveManifest.Parse(Encoding.UTF8.GetString(files[Manifest]))!;
        manifest.SetEntry(GameSave.ToSaveFile(slot), save.secondsPlayed);
        files[Manifest] = Encoding.UTF8.GetBytes(SaveJson.Write(manifest));
    }

    string WriteHostileManifest()
    {
        // Makes one to five entries, possibly with repeated names. The query is lazy and draws
        // anew whenever it is enumerated, so only the join below may do so.
        var entries = Enumerable.Range(0, random.Next(1, 6)).Select(_ =>
            $$"""{"fileName":{{SaveJson.Write(Pick(hostileNames))}},"secondsPlayed":{{Pick(hostileTimes)}}}""");
        string manifest = $$"""{"entries":[{{string.Join(',', entries)}}]}""";
        files[Manifest] = Encoding.UTF8.GetBytes(manifest);
        return $"the manifest {manifest}";
    }

    string Damage(string name)
    {
        var mutation = Pick(Mutation.OfAnyFile);
        // A mutation that returns null stands for a missing file.
        if (mutation.Apply(files[name], random) is { } damaged) files[name] = damaged;
        else files.Remove(name);
        return $"{mutation.Name} in {name}";
    }

    /// <summary>Damages the text of a run before it is compressed for the cloud.</summary>
    string DamageWithin(string name)
    {
        var mutation = Pick([.. Mutation.OfAnyFile, .. Mutation.OfSaves]);
        byte[] text = Encoding.UTF8.GetBytes(StringCompression.Decompress(Encoding.UTF8.GetString(files[name])));
        // The checksum is not renewed, null becomes an empty text, and bytes that are no valid
        // UTF-8 turn into replacement characters.
        SetCloudText(name, Encoding.UTF8.GetString(mutation.Apply(text, random) ?? []));
        return $"{mutation.Name} within {name}";
    }

    void SetCloudText(string name, string text) =>
        files[name] = Encoding.UTF8.GetBytes(StringCompression.Compress(text));

    T Pick<T>(T[] choices) => choices[random.Next(choices.Length)];
}
