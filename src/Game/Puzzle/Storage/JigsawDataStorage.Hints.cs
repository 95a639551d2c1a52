using System.Globalization;

namespace QuietPieces.Game.Puzzle;

// A hint is paid at the click, but its pieces fly for a moment, and then the file takes another one. So they are named beside the player's
// count of hints, in the same store, until the game is left: whenever it is cut off, the price and the pieces have one fate.
public sealed partial class JigsawDataStorage
{
    private readonly HashSet<int> _hinted = [];

    /// <summary>They are home from now on, whatever happens to the game. To be said before they are paid.</summary>
    public void KeepHinted(IEnumerable<int> pieces)
    {
        if (_isDropped || _progressBean is null) return;
        _hinted.UnionWith(pieces);
        QelPreferences.SetString(_hintedKey, string.Join(' ', _hinted));
    }

    private static string HintedKey(JigsawPictureMeta picture) => $"Jigsaw_Hinted_Pieces_{picture.PictureMeta.GetID()}_{picture.Difficult}";

    private void TakeHinted(JigsawProgressBean bean)
    {
        foreach (string word in QelPreferences.GetString(_hintedKey).Split(' '))
        {
            if (!int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out int id) || id >= _pieceCount) continue;
            _hinted.Add(id);
            bean.FinishedIDs.Add(id);
            bean.NotFinishedPens.Remove(id);
        }
    }

    /// <summary>Once the file has them.</summary>
    private void ForgetHinted()
    {
        if (_hinted.Count == 0 || _progressWritten is null || IsRefused(_progressWritten) || !_hinted.IsSubsetOf(_progressBean!.FinishedIDs)) return;
        _hinted.Clear();
        QelPreferences.DeleteKey(_hintedKey);
    }
}
