using System.IO.Compression;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using Framework;

namespace Damage;

/// <summary>One kind of damage to a file.</summary>
/// <param name="Apply">Returns the damaged content, or null for a file that is gone.</param>
sealed record Mutation(string Name, Func<byte[], Random, byte[]?> Apply)
{
    static readonly Lazy<byte[]> compressionBomb = new(CreateCompressionBomb);

    static readonly string[] absurdValues =
    [
        "", "-1", "0", "99999", "1e39", "NaN", "-Infinity", "null", "[]", "2147483648",
        """{\"x\":99999,\"y\":1}""", """{\"x\":1,\"y\":99999}""", """{\"x\":-5,\"y\":0}""",
        """{\"r\":1e30,\"g\":-1,\"b\":\"NaN\",\"a\":0}""",
    ];

    /// <summary>
    /// Whether the damage must spare one copy, because nobody could notice it in both the main copy and the backup.
    /// </summary>
    public bool HitsOneCopyOnly { get; init; }

    /// <summary>Whether the mutated file is an intact save that the game cannot use but has to keep.</summary>
    public bool MustBeKept { get; init; }

    /// <summary>Whether the mutated file may hold a valid run, which the game is then allowed to play.</summary>
    public bool MayPassAsSound { get; init; }

    /// <summary>Whether the damage shows in the file's structure, so that no checksum is needed to notice it.</summary>
    public bool BreaksStructure { get; init; }

    /// <summary>The kinds of damage that disks, transfers and editors do to any file.</summary>
    public static Mutation[] OfAnyFile { get; } =
    [
        new("one bit flipped", static (bytes, random) => FlipBits(bytes, random, 1)),
        new("several bits flipped", static (bytes, random) => FlipBits(bytes, random, random.Next(2, 9))),
        new("cut short", static (bytes, random) => bytes[..random.Next(bytes.Length)]) { BreaksStructure = true },
        new("a range removed", static (bytes, random) => ReplaceRange(bytes, random, static _ => [])),
        new("a range doubled", static (bytes, random) => ReplaceRange(bytes, random, static old => [.. old, .. old])),
        new("a range zeroed",
            static (bytes, random) => ReplaceRange(bytes, random, static old => new byte[old.Length])),
        new("a range of noise",
            static (bytes, random) => ReplaceRange(bytes, random, old => Noise(old.Length, random))),
        new("noise appended", static (bytes, random) => [.. bytes, .. Noise(random.Next(1, 50), random)]),
        new("emptied", static (_, _) => []) { BreaksStructure = true },
        new("deleted", static (_, _) => null) { HitsOneCopyOnly = true },
        new("nested without end", static (_, _) => Encoding.UTF8.GetBytes(new string('[', 100_000))),
        new("a compression bomb", static (_, _) => compressionBomb.Value) { BreaksStructure = true },
        new("compressed, one bit flipped", static (bytes, random) => FlipBits(Compress(bytes), random, 1)),
        OfText("a digit changed", ChangeDigit),
        OfText("a letter of a name changed",
            static (text, random) => ReplaceOne(text, @"[a-z](?=\w*\\?"":)", "q", random))
            with { BreaksStructure = true },
        OfText("a line removed", static (text, random) => ReplaceOne(text, @"(?m)^.*\S.*\n", "", random)),
        OfText("a value nulled",
            static (text, random) => ReplaceOne(text, @"(?<=:) ?(-?\d+|\{[^{}]*\})", "null", random)),
        OfText("the checksum changed", static (text, random) => ReplaceOne(text, @"\t", " ", random)),
        OfText("a digit changed, the checksum cut",
            static (text, random) => ChangeDigit(text, random)[..^random.Next(1, 30)]),
        OfText("a digit changed, the checksum gone", static (text, random) => ChangeDigit(text, random).TrimEnd())
            with { HitsOneCopyOnly = true },
    ];

    /// <summary>Mutations that put bad content under a correct checksum, as a bug or a later version would.</summary>
    public static Mutation[] OfSaves { get; } =
    [
        Resealed("an impossible season", @"(?<=season\\?"": ?)\d", "-1", "4", "2147483647"),
        Resealed("an impossible day or year", @"(?<=(day|year)\\?"": ?)\d+", "-1", "2147483647"),
        Resealed("an impossible time", @"(?<=lastEdited"": )-?\d+", $"{long.MaxValue}", $"{DateTime.MaxValue.Ticks}"),
        Resealed("an impossible slot", @"(?<=""id"": )\d", "0", "-1", "4"),
        Resealed("a null object", @"(?<=(Dictionary|currentDate|money)\\"":)\{[^{}]*\}", "null"),
        Resealed("a null in a dictionary", @"(?<=valueData\\"":\[)(\{[^{}]*\}|\\""[^""]*"")", "null"),
        Resealed("a null in the header", @"(?<=(gameVersion|startScene)"": )""[^""]*""", "null"),
        Resealed("an extreme number", @"(?<=[:\[,] ?)-?\d+", "-2147483648", "-1", "0", "9999", "2147483647")
            with { MayPassAsSound = true },
        OfText("no game state", static (text, _) => Rewrite(text, static save =>
        {
            save._saveStringDict.Remove("Gameplay.GameState");
            save._typeDict.Remove("Gameplay.GameState");
        })),
        OfText("from a later version", static (text, _) => Rewrite(text, static save =>
        {
            const string Inventory = "Gameplay.InventorySystem.Inventory";
            save.gameVersion = "9.0.0";
            save._saveStringDict[Inventory] = """{"pearls":3,""" + save._saveStringDict[Inventory][1..];
        })) with { MustBeKept = true },
    ];

    /// <summary>Returns a mutation that gives one setting an absurd value under a correct checksum.</summary>
    public static Mutation OfSetting(SettingID id, Random random)
    {
        string value = absurdValues[random.Next(absurdValues.Length)];
        return Resealed($"{id} at '{value}'", $@"(?<=""id"":{(int)id},""savedValue"":"")(\\.|[^""\\])*", value);
    }

    /// <summary>Returns a mutation that replaces a file with another intact one.</summary>
    public static Mutation ReplacedBy(string name, byte[] other) => new(name, (_, _) => other);

    static Mutation OfText(string name, Func<string, Random, string> change) =>
        new(name, (bytes, random) => Encoding.UTF8.GetBytes(change(Encoding.UTF8.GetString(bytes), random)));

    static Mutation Resealed(string name, string pattern, params string[] values) => OfText(name, (text, random) =>
        JsonChecksum.Append(ReplaceOne(text, pattern, values[random.Next(values.Length)], random)));

    static string Rewrite(string text, Action<GameSave> change)
    {
        var save = SaveJson.Read<GameSave>(text)!;
        change(save);
        return JsonChecksum.Append(save.ToText());
    }

    static string ChangeDigit(string text, Random random)
    {
        string digit = $"{random.Next(10)}";
        return ReplaceOne(text, $@"(?!{digit})\d", digit, random);
    }

    /// <summary>Replaces a random match of a pattern. A text without any match stays as it is.</summary>
    static string ReplaceOne(string text, string pattern, string replacement, Random random)
    {
        var matches = Regex.Matches(text, pattern);
        if (matches.Count == 0) return text;

        var match = matches[random.Next(matches.Count)];
        return text.Remove(match.Index, match.Length).Insert(match.Index, replacement);
    }

    static byte[] FlipBits(byte[] original, Random random, int count)
    {
        byte[] bytes = [.. original];
        for (int i = 0; i < count; i++) bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(8));
        return bytes;
    }

    static byte[] ReplaceRange(byte[] bytes, Random random, Func<byte[], byte[]> replace)
    {
        int start = random.Next(bytes.Length);
        int end = Math.Min(bytes.Length, start + random.Next(1, 2 << random.Next(9)));
        return [.. bytes[..start], .. replace(bytes[start..end]), .. bytes[end..]];
    }

    static byte[] Noise(int length, Random random)
    {
        byte[] bytes = new byte[length];
        random.NextBytes(bytes);
        return bytes;
    }

    static byte[] Compress(byte[] bytes) =>
        Encoding.UTF8.GetBytes(StringCompression.Compress(Encoding.UTF8.GetString(bytes)));

    /// <summary>Returns a compressed body of about 1.5 MB that expands to 1.1 GB.</summary>
    static byte[] CreateCompressionBomb()
    {
        using var member = new MemoryStream();
        using (var gzip = new GZipStream(member, CompressionLevel.SmallestSize))
        {
            gzip.Write(new byte[11_000_000]);
        }

        // GZip streams may be concatenated.
        byte[] stream = [.. Enumerable.Repeat(member.ToArray(), 100).SelectMany(static bytes => bytes)];
        return Encoding.UTF8.GetBytes("COMPRESSED: " + Convert.ToBase64String(stream));
    }
}
