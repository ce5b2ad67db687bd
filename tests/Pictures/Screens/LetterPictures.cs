namespace Game.Tests;

/// <summary>Takes screenshots of all letters and clues: as they come, and in the journal.</summary>
static class LetterPictures
{
    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f).ConfirmPopUps();
        foreach (var letter in CMSManager.GetAtomsOfType<Letter>())
        {
            letter.Receive();
            album.Take($"Letter-{letter.name}", after: 1);
            game.ConfirmPopUps();
        }

        foreach (var clue in CMSManager.GetAtomsOfType<Clue>())
        {
            clue.Receive();
            album.Take($"Clue-{clue.name}", after: 1);
            game.ConfirmPopUps();
        }

        UIManager.journalUIManager.Open();
        foreach (string page in (string[])["page_Letters", "page_MissingPage"])
        {
            UIManager.journalUIManager.SetCurrentPage(page);
            album.Take($"Journal-{page}", after: 1.5f);
        }
    }
}
