namespace Engine;

/// <summary>Writes a file in such a way that a crash, or a cut of power, leaves the old text or the new one, never a mixture.</summary>
public static class WholeFile
{
    public static void Write(string path, string text)
    {
        string draft = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (var stream = new FileStream(draft, FileMode.Create))
        {
            using (var writer = new StreamWriter(stream, leaveOpen: true)) writer.Write(text);
            stream.Flush(flushToDisk: true);
        }
        File.Move(draft, path, overwrite: true);
    }
}
