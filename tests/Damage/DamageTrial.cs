using System.Text;
using Framework;
using Game.Tests;

namespace Damage;

/// <summary>
/// Damages some copies of one save, of the settings or of the preferences at random, starts the game on them, plays on
/// and saves, and checks what was loaded, what the player was told, what is left on the disk and what the next start
/// finds.
/// </summary>
sealed class DamageTrial : ITrial
{
    const string PreferencesName = "prefs.json";

    readonly IntactFiles intact;
    readonly Random random;
    readonly Dictionary<string, byte[]> files;
    readonly int slot;
    readonly bool hasChecksums;
    readonly bool startsTwice;

    string[] replaceableFiles = [];     // the main copy and the backup of what was damaged
    bool hasIntactCopy = true;
    bool hasIntactArchive;
    Mutation? appliedMutation;
    SettingID? absurdSetting;

    public DamageTrial(IntactFiles intact, Random random)
    {
        this.intact = intact;
        this.random = random;
        files = new(intact.Files);
        slot = random.Next(1, SaveManager.SAVE_COUNT + 1);
        hasChecksums = random.Next(5) > 0;
        startsTwice = random.Next(8) == 0;

        if (random.Next(4) == 0) RemoveArchive();
        if (!hasChecksums) RemoveChecksums();

        string damage = random.Next(100) switch
        {
            < 72 => DamageSave(),
            < 90 => DamageCopies(intact.SettingsName, [], Pick(Mutation.OfAnyFile)),
            < 97 => GiveAbsurdSetting(),
            _ => DamageFiles([PreferencesName], Pick(Mutation.OfAnyFile)),
        };
        Description = $"playing slot {slot}{(hasChecksums ? "" : " without checksums")}, {damage}";
    }

    public string Description { get; }

    public Outcome Run(string folder)
    {
        IntactFiles.WriteFolder(folder, files);

        // A start that only passes by must not make the damage look intact to the next one.
        bool wasTold = false;
        if (startsTwice)
        {
            using var earlier = new GameRun(folder, SaveManager.MostRecent);
            wasTold = earlier.WasPlayerTold && replaceableFiles.Contains(intact.SettingsName);
        }

        bool isIntact, isWrittenState, needsLaterVersion;
        string savedState;
        using (var game = new GameRun(folder, slot))
        {
            wasTold |= game.WasPlayerTold;
            needsLaterVersion = SaveManager.NeedsLaterVersion(slot);
            bool isNewRun = SaveInitialization.reloadedFromFreshSave;
            bool isAcceptable = appliedMutation is { MayPassAsSound: true } && !isNewRun;
            bool isRunIntact = game.RunState == intact.RunStates[slot] || isAcceptable;
            isWrittenState = isRunIntact || intact.WrittenStates.Contains(game.RunState);
            isIntact = isRunIntact && game.Settings.Except(intact.Settings).All(setting => MayChange(setting.Key));

            bool areOthersListed = SaveManager.Slots.Where(id => id != slot).All(SaveManager.HasSlotAvailableSave);
            HarmException.ThrowIf(!areOthersListed, Outcome.SilentLoss, "another slot is missing");
            game.PlayOnAndSave();
            savedState = game.RunState;
        }

        HarmException.ThrowIf(!isIntact && !wasTold, Outcome.SilentLoss, "something else was loaded");

        // Without checksums, only damage to the structure tells which of two copies is the intact one.
        bool isDetectable = hasChecksums || appliedMutation is { BreaksStructure: true };
        bool isIgnored = !isIntact && hasIntactCopy || !isWrittenState && hasIntactArchive;
        HarmException.ThrowIf(isIgnored && isDetectable, Outcome.GoodCopyIgnored, "something else was loaded");

        IntactFiles.CheckKept(folder, files.Where(file => MustBeKept(file.Key, isIntact)));
        if (needsLaterVersion) CheckUntouched(folder);
        else CheckNextStart(folder, savedState);
        return wasTold ? Outcome.PlayerTold : Outcome.Unnoticed;
    }

    /// <summary>Throws unless the run of a later version is where it was, although the player has played on.</summary>
    void CheckUntouched(string folder)
    {
        foreach (string name in replaceableFiles)
        {
            bool isUntouched = File.ReadAllBytes(Path.Combine(folder, name)).AsSpan().SequenceEqual(files[name]);
            HarmException.ThrowIf(!isUntouched, Outcome.GoodCopyOverwritten, $"{name} has been replaced");
        }
    }

    /// <summary>Throws unless the next start loads the new save, without a warning about the old damage.</summary>
    void CheckNextStart(string folder, string savedState)
    {
        using var next = new GameRun(folder, slot);
        string difference = RunAccount.FindDifference(savedState, next.RunState);
        HarmException.ThrowIf(difference != "", Outcome.GoodCopyIgnored, $"another save was loaded: {difference}");
        HarmException.ThrowIf(next.WasPlayerTold, Outcome.BlockedStart, "the warning outlasts the new save");
    }

    /// <summary>Returns whether a setting is the absurd one, or the resolution beside an absurd window mode.</summary>
    bool MayChange(SettingID id) =>
        id == absurdSetting || id == SettingID.Resolution && absurdSetting == SettingID.FullscreenMode;

    bool MustBeKept(string name, bool wasLoadedIntact)
    {
        if (replaceableFiles.Contains(name))
        {
            bool isDamaged = files[name] != intact.Files[name];
            return !wasLoadedIntact || appliedMutation!.MustBeKept && isDamaged;
        }

        // Playing on replaces the slot's own files and the settings.
        bool isOwnFile = name.EndsWith(GameSave.ToSaveFile(slot), StringComparison.Ordinal);
        return !isOwnFile && name.EndsWith(GameSave.Extension, StringComparison.Ordinal);
    }

    string DamageSave()
    {
        byte[] older = intact.Files[intact.ArchiveOf(slot)[0]];
        byte[] foreign = intact.Files[GameSave.ToSaveFile(slot % SaveManager.SAVE_COUNT + 1)];
        Mutation[] mutations =
        [
            .. Mutation.OfAnyFile,
            .. Mutation.OfSaves,
            Mutation.ReplacedBy("an older save put back", older) with { HitsOneCopyOnly = true },
            Mutation.ReplacedBy("the run of another slot", foreign),
        ];
        return DamageCopies(GameSave.ToSaveFile(slot), intact.ArchiveOf(slot), Pick(mutations));
    }

    /// <summary>Damages the main copy of a file, its backup, both, or both and its archived copies.</summary>
    string DamageCopies(string main, string[] archived, Mutation mutation)
    {
        string backup = $"Backup/{main}";
        string[][] choices = [[main], [main], [backup], [main, backup], [main, backup, .. archived]];
        if (mutation.HitsOneCopyOnly || !hasChecksums) choices = choices[..3];

        string[] names = Pick(choices);
        replaceableFiles = [main, backup];
        hasIntactCopy = names.Length == 1;
        hasIntactArchive = archived.Except(names).Any(files.ContainsKey);
        appliedMutation = mutation;
        return DamageFiles(names, mutation);
    }

    string GiveAbsurdSetting()
    {
        absurdSetting = random.Next(4) == 0 ? SettingID.Resolution : Pick(intact.Settings.Keys.ToArray());
        var mutation = Mutation.OfSetting(absurdSetting.Value, random);
        return DamageFiles([intact.SettingsName, $"Backup/{intact.SettingsName}"], mutation);
    }

    string DamageFiles(string[] names, Mutation mutation)
    {
        foreach (string name in names.Where(files.ContainsKey))
        {
            if (mutation.Apply(files[name], random) is { } damaged) files[name] = damaged;
            else files.Remove(name);
        }
        return $"{mutation.Name} in {string.Join(" and ", names)}";
    }

    void RemoveArchive()
    {
        foreach (string name in SaveManager.Slots.SelectMany(intact.ArchiveOf)) files.Remove(name);
    }

    /// <summary>Turns all files into those of a version that wrote no checksums.</summary>
    void RemoveChecksums()
    {
        foreach (string name in files.Keys.ToArray())
        {
            files[name] = Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(files[name]).TrimEnd());
        }
    }

    T Pick<T>(T[] choices) => choices[random.Next(choices.Length)];
}
