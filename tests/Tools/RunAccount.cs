using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Describes all that a run holds, so that two runs can be compared.</summary>
public static class RunAccount
{
    /// <summary>The premade saves of an early run and of two late ones, one for each slot.</summary>
    static readonly string[] premadeRuns = ["FirstMorning", "Everything", "EveOfTheEnding"];

    /// <summary>Puts an early run into the first slot of a data folder, and late ones into the others.</summary>
    public static void InstallPremadeRuns(string folder)
    {
        foreach (var (i, name) in premadeRuns.Index())
        {
            var save = PremadeSave.Read(name);
            save.id = i + 1;
            AtomicFile.Write(Path.Combine(folder, GameSave.ToSaveFile(save.id)), JsonChecksum.Append(save.ToText()));
        }
    }

    /// <summary>
    /// Returns all that the run being played would save now, with one object a line. Left out are the playing time and
    /// how often things have been seen.
    /// </summary>
    public static string Describe()
    {
        var document = SaveJson.Read<GameSave>(GameSave.Instance!.AsJson())!;
        document._saveStringDict[KindRegistry.NameOf(typeof(OccurrenceManager))] = DescribeHistory();
        var objects = document._saveStringDict.OrderBy(static one => one.Key, StringComparer.Ordinal);
        return string.Join('\n', objects.Select(static one => $"{one.Key}: {one.Value}"));
    }

    /// <summary>Returns where two descriptions begin to differ, or an empty text if they are the same.</summary>
    public static string FindDifference(string expected, string actual)
    {
        const int Context = 60;
        int start = expected.AsSpan().CommonPrefixLength(actual);
        return expected == actual ? "" : $"'{GetExcerpt(expected)}' became '{GetExcerpt(actual)}'";

        string GetExcerpt(string text) =>
            text[Math.Max(0, start - Context)..Math.Min(text.Length, start + Context)].ReplaceLineEndings(" ");
    }

    /// <summary>
    /// Lists what has happened and on which days, without the weather, which is recorded anew in every scene.
    /// </summary>
    static string DescribeHistory()
    {
        var weather = CMSManager.GetAtomsOfType<WeatherConfig>()
            .Select(static weather => weather.GetOccuredHash(WeatherConfig.OC_OCCURED))
            .ToHashSet();
        return string.Join(' ', OccurrenceManager.Instance.occurenceHashDictionary
            .Where(happening => !weather.Contains(happening.Key))
            .OrderBy(static happening => happening.Key)
            .Select(static happening => $"{happening.Key}@{happening.Value.date}"));
    }
}
