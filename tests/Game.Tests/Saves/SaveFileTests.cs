/*
 * Checks the text side of saving, mostly without files on disk. A fixed document is read into a
 * GameSave, whose TryDeserialize fills the shared GameState and OccurrenceManager; Capture then
 * gathers that state again and must yield the same text. Further tests cover older occurrence
 * records keyed by name, the log of a single object, the file name of a slot and the compression
 * of texts. Because the state is static, assertions go through GameState and
 * OccurrenceManager.Instance instead of the save that was read.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public class SaveFileTests : GameTest
{
    /// <summary>
    /// The exact format of a save document. Changing it affects every save that players already have.
    /// </summary>
    const string Document = """
        {
          "id": 2,
          "_saveStringDict": {
            "keyData": [
              "Gameplay.GameState",
              "Framework.Save.OccurrenceManager"
            ],
            "valueData": [
              "{\"intDictionary\":{\"keyData\":[\"BookSoldTotal\"],\"valueData\":[3]},\"stringDictionary\":{\"keyData\":[],\"valueData\":[]},\"currentDate\":{\"day\":0,\"season\":1,\"year\":0},\"seed\":7,\"selectedLocation\":\"\"}",
              "{\"occurenceDictionary\":{\"keyData\":[],\"valueData\":[]},\"occurenceHashDictionary\":{\"keyData\":[781547],\"valueData\":[{\"date\":28,\"realWorldticks\":133486382450000000,\"persistent\":true,\"occurenceCount\":1}]}}"
            ]
          },
          "_typeDict": {
            "keyData": [
              "Gameplay.GameState",
              "Framework.Save.OccurrenceManager"
            ],
            "valueData": [
              "Gameplay.GameState",
              "Framework.Save.OccurrenceManager"
            ]
          },
          "gameVersion": "0.1.0",
          "lastEdited": 638397614450000000,
          "currentDate": {
            "day": 0,
            "season": 1,
            "year": 0
          },
          "secondsPlayed": 59,
          "startScene": "Map"
        }
        """;

    [Fact]
    public async Task A_run_is_written_as_it_was_read()
    {
        // Reading only builds the GameSave; TryDeserialize is the step that puts its objects into
        // the running state, so the two checks after it show that the values 3 and 781547 got
        // there.
        var save = SaveJson.Read<GameSave>(Document)!;
        Assert.True(await save.TryDeserialize());
        Assert.Equal(3, GameState.GetInt(GameState.BooksSoldTotalName));
        Assert.True(OccurrenceManager.Instance.HasOccured(781547));

        // Capture stamps the present time and the running version. Both are checked first and then
        // set back to the values of the document, or the comparison of the whole text could not
        // succeed.
        var snapshot = save.Capture();
        Assert.True(DateTime.Now - snapshot.LastEdited < TimeSpan.FromMinutes(1));
        Assert.Equal(GameDefinition.Current.Version, snapshot.gameVersion);
        (snapshot.lastEdited, snapshot.gameVersion) = (638397614450000000, "0.1.0");
        Assert.Equal(Document, snapshot.ToText());
    }

    [Fact]
    public async Task Occurrences_saved_by_name_are_migrated_to_their_hashes()
    {
        var save = new GameSave();
        save._saveStringDict["Framework.Save.OccurrenceManager"] = """
            {"occurenceDictionary": {"keyData": ["abc", "old", "passing"],
                                     "valueData": [{"date": 5}, {"date": 6}, {"date": 7, "persistent": false}]},
             "occurenceHashDictionary": {"keyData": [781547], "valueData": [{"date": 28}]}}
            """;
        Assert.True(await save.TryDeserialize());
        // "abc" hashes to 781547, which already has an entry, so its date 28 wins over 5. "old"
        // has no such entry and keeps 6, while "passing" is not persistent, is dropped and counts
        // as 0.
        var dates = new[] { "abc", "old", "passing" }.Select(
            name => OccurrenceManager.Instance.TryGetOccurence(name.ToHash(), out var found) ? found.date : 0);
        Assert.Equal([28, 6, 0], dates);
    }

    [Fact]
    public void A_developer_can_log_what_would_be_saved_of_an_object()
    {
        var happenings = new OccurrenceManager();
        happenings.SetOccured(781547);
        happenings.SetOccuredNonPersistent(23);

        string log = CaptureLog(happenings.LogToString);
        // The bracket right after 781547 matters: it shows that the occurrence 23, which is not
        // persistent, is left out.
        Assert.Contains("\"occurenceHashDictionary\":{\"keyData\":[781547],", log);
    }

    [Theory]
    [InlineData(1, "Saves/ReleaseSave.save")]
    [InlineData(3, "Saves/ReleaseSave3.save")]
    public void Each_slot_has_its_file(int id, string file) => Assert.Equal(file, GameSave.ToSaveFile(id));

    [Theory]
    [InlineData("")]
    [InlineData("Bücher 本")]
    public void Compressed_texts_are_restored_and_plain_ones_pass_unchanged(string text)
    {
        Assert.StartsWith("COMPRESSED: ", StringCompression.Compress(text), StringComparison.Ordinal);
        Assert.Equal(text, StringCompression.Decompress(StringCompression.Compress(text)));
        // The marker is matched by case, so a text that begins with it in small letters is plain
        // and comes back whole.
        Assert.Equal($"compressed: {text}", StringCompression.Decompress($"compressed: {text}"));
    }
}
