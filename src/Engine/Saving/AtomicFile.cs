using System.Text;

namespace Engine;

/// <summary>Writes a file in such a way that a crash, or a cut of power, leaves the old text or the new one, never a mixture.</summary>
public static class AtomicFile
{
    public static void Write(string path, string text)
    {
        string draft = path + ".new";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            using (var stream = new FileStream(draft, FileMode.Create))
            {
                stream.Write(Encoding.UTF8.GetBytes(text));
                stream.Flush(flushToDisk: true);
            }
            File.Move(draft, path, overwrite: true);
        }
        catch (IOException) when (File.Exists(draft))
        {
            File.Delete(draft);         // on a full disk it would keep the last of the room
            throw;
        }
    }
}
