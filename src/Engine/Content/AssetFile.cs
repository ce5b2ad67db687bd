using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>A JSON content file that holds one asset or a list of assets.</summary>
sealed class AssetFile(string name, string text)
{
    public List<Entry> Entries { get; } = [];
    public ContentError? SyntaxError { get; private set; }

    /// <summary>
    /// Finds the name, type name and JSON text of each asset in a content file. May run on any thread.
    /// </summary>
    public void Scan()
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        var json = new Utf8JsonReader(bytes, ContentJson.Options);
        try
        {
            while (json.Read())
            {
                if (json.TokenType == JsonTokenType.StartObject) Entries.Add(ScanEntry(ref json, bytes));
            }
        }
        catch (JsonException error)
        {
            string problem = error.Message.Split(" LineNumber:")[0];
            SyntaxError = new(problem, $"{name}({error.LineNumber + 1})");
        }
    }

    Entry ScanEntry(ref Utf8JsonReader json, byte[] bytes)
    {
        int start = (int)json.TokenStartIndex;
        ContentJson.TryPeekMember(json, "name", out string assetName);
        ContentJson.TryPeekMember(json, "kind", out string kind);
        json.Skip();

        string location = assetName == "" ? $"{name}({GetLineNumber(bytes, start)})" : $"{name}: {assetName}";
        return new(name, assetName, kind, location, bytes.AsMemory(start..(int)json.BytesConsumed));
    }

    static int GetLineNumber(byte[] bytes, int offset) => bytes.AsSpan(0, offset).Count((byte)'\n') + 1;

    /// <summary>The JSON object of one asset within a content file.</summary>
    /// <param name="File">The name of the content file.</param>
    /// <param name="Location">The file and the asset's name (or line, if it has no name), for error messages.</param>
    public sealed record Entry(
        string File, string Name, string Kind, string Location, ReadOnlyMemory<byte> Json)
    {
        /// <summary>
        /// The asset that was created for this JSON object, and the state of reading it. Null until the loader has
        /// created the asset, or if that failed.
        /// </summary>
        public AssetContext? Context { get; set; }

        /// <summary>What is wrong with the asset, or null.</summary>
        public ContentError? Error { get; private set; }

        /// <summary>Runs a step of loading the asset, unless one before it has failed.</summary>
        public void Try(Action step)
        {
            if (Error is not null) return;

            try
            {
                step();
            }
            catch (Exception error)
            {
                Error = ContentError.At(Location, error);
            }
        }
    }
}
