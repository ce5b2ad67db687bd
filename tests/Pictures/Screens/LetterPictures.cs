using Framework;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of all letters and clues as they come, of the journal's pages about them early and late in the
/// story, and of a gifted box of books.
/// </summary>
static class LetterPictures
{
    const int EarlyLetters = 5, EarlyClues = 2;

    public static void Render(Album album)
    {
        var game = album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f).ConfirmPopUps();
        var letters = CMSManager.GetAtomsOfType<Letter>().ToList();
        var clues = CMSManager.GetAtomsOfType<Clue>().ToList();

        ReceiveAll(letters[..EarlyLetters], clues[..EarlyClues]);
        TakeJournal("Early");
        ReceiveAll(letters[EarlyLetters..], clues[EarlyClues..]);
        TakeJournal("Late");

        CMSManager.Get<PurchasableBookBooster>("offer_LostProperty").GiftInstance();
        album.Take("Gift", after: 4);

        void ReceiveAll(List<Letter> newLetters, List<Clue> newClues)
        {
            foreach (var letter in newLetters)
            {
                letter.Receive();
                album.Take($"Letter-{letter.name}", after: 1);
                game.ConfirmPopUps();
                Date.Today.Add(9);
            }

            foreach (var clue in newClues)
            {
                clue.Receive();
                album.Take($"Clue-{clue.name}", after: 1);
                game.ConfirmPopUps();
            }
        }

        void TakeJournal(string name)
        {
            UIManager.GetScreen<JournalUIManager>().Open();
            foreach (string page in (string[])["page_Letters", "page_MissingPage"])
            {
                UIManager.GetScreen<JournalUIManager>().SetCurrentPage(page);
                album.Take($"{page}-{name}", after: 1.5f);
            }
            UIManager.GetScreen<JournalUIManager>().Close();
        }
    }
}
