using System.IO.Compression;
using System.Text;
using Engine;

namespace Game;

/// <summary>
/// Writes reports that could not be sent as archives into the folder "Reports" of the data folder, for the player to
/// pass on by themselves.
/// </summary>
public static class ReportArchive
{
    const string FolderName = "Reports";

    public static string Folder => Path.Combine(DataFolder.Path, FolderName);

    /// <summary>Writes a report and its attachments into a new ZIP file, and returns the path.</summary>
    public static string Write(CreateTaskRequest task, IEnumerable<TaskAttachment> attachments)
    {
        using var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            string text = $"{task.name}\n\n{task.description}\n"
                + $"*Priority:* {task.priority}\n*Tags:* {string.Join(", ", task.tags)}\n";
            AddFile(archive, "Report.txt", Encoding.UTF8.GetBytes(text));
            foreach (var attachment in attachments) AddFile(archive, attachment.FileName, attachment.Bytes);
        }

        string path = Path.Combine(Folder, TaskAttachment.CreateName() + ".zip");
        AtomicFile.Write(path, memory.ToArray());
        return path;
    }

    static void AddFile(ZipArchive archive, string name, byte[] bytes)
    {
        using var entry = archive.CreateEntry(name).Open();
        entry.Write(bytes);
    }
}
